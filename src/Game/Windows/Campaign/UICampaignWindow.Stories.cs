using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Stages that are stories without a flight.
public sealed partial class UICampaignWindow
{
    /// <summary>The difficulty on which a story opens the next stage, whichever is chosen.</summary>
    private const int Normal = 1;

    /// <summary>Opens the list of the chapter's stories, to watch one again.</summary>
    [FromTemplate] private readonly UIButton _cinemaBtn = null!;

    [FromTemplate] private readonly UIImage _cinemaImage = null!;

    /// <summary>Plays the selected story, then shows the stages that it has opened.</summary>
    public async Task OnStoryClicked()
    {
        if (_selectedStageItem is not { } told || !CheckOpen() || !ZUtility.RequestUIInteractable())
            return;
        bool wasOpen = told.NextStage?.IsStageUnlocked(Normal) == true; // so that a stage that was already open isn't opened again
        if (!await Storyteller.Tell(told.StageID_Normal))
            return;
        await UpdateStageStatus();
        RefreshRewardInfo(); // marks the reward as claimed
        if (told.NextStage is not { } next)
        {
            foreach (UISystemLocker locker in _difficultyLockers)
                locker.TryPlayUnlock().Forget();
            return;
        }

        told.Refresh(selected: told == _selectedStageItem);
        using (await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Disabled))
            await ShowUntilTouched(skipped => wasOpen ? FocusOnStage(next) : OpenWay(told, next, skipped));
        if (!next.IsStageUnlocked(Normal))
            return;
        SaveManager.SetInt64(GetStageSaveKey(), next.StageID_Normal); // the map opens at this stage from now on, also after a restart
        if (_selectedStageItem == told)
            StageItemOnClick(next);
        TakeTouch();
        await TellOfTheEnd(); // the last flight may have been won before its letter was read
    }

    public async Task OnCinemaClicked() =>
        await UIWindowManager.Instance!.OpenWindow<UICinemaWindow>(window => window.Refresh(told: ShowProgress));

    private void ShowCinemaButton()
    {
        ZChapterContent chapter = ZContentManager.Assets.GetChapter(Chapter);
        _cinemaBtn.Object.SetActive(chapter.CinemaIds.Length > 0);
        if (chapter.CinemaIds.Length > 0)
            ZUtility.SetCachedSprite(_cinemaImage, chapter.CinemaImageAddr, setNativeSize: false).Forget();
    }
}
