using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Stages that are told instead of flown.
public sealed partial class UICampaignWindow
{
    /// <summary>To the chapter's stories, for those who want to hear one again.</summary>
    [FromTemplate] private readonly UIButton _cinemaBtn = null!;

    [FromTemplate] private readonly UIImage _cinemaImage = null!;

    /// <summary>Then the way leads on from there.</summary>
    public async Task OnStoryClicked()
    {
        if (_selectedStageItem is not { } told || !CheckOpen() || !ZUtility.RequestUIInteractable())
            return;
        bool wasOpen = told.NextStage is { IsUnlocked: true }; // no lock falls before what stood open
        if (!await Storyteller.Tell(told.StageID_Normal))
            return;
        await UpdateStageStatus();
        RefreshRewardInfo(); // a tick on what it paid
        if (told.NextStage is not { } next)
        {
            foreach (UISystemLocker locker in _difficultyLockers)
                locker.TryPlayUnlock().Forget();
            return;
        }

        told.Refresh(selected: true);
        using ZMonitor.Lockable effect = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Disabled);
        await ShowUntilTouched(() => wasOpen ? FocusOnStage(next) : OpenWay(told, next));
        if (!next.IsUnlocked)
            return;
        SaveManager.SetInt64(GetStageSaveKey(), next.StageID_Normal); // the map opens there, also after a restart
        if (_selectedStageItem == told)
            StageItemOnClick(next);
        TakeTouch();
    }

    public async Task OnCinemaClicked() =>
        await UIWindowManager.Instance!.OpenWindow<UICinemaWindow>(window => window.Refresh());

    private void ShowCinemaButton()
    {
        ZChapterContent chapter = ZContentManager.Assets.GetChapter(Chapter);
        _cinemaBtn.Object.SetActive(chapter.CinemaIds.Length > 0);
        if (chapter.CinemaIds.Length > 0)
            ZUtility.SetCachedSprite(_cinemaImage, chapter.CinemaImageAddr, setNativeSize: false).Forget();
    }
}
