using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Windows;

// How the way on opens before the player's eyes after a win.
public sealed partial class UICampaignWindow
{
    /// <summary>Where the player touched the screen when a way had opened for long enough.</summary>
    private Vector2? _impatience;

    /// <summary>
    /// Ends every set-up: leads along the stages that have just opened, breaks the locks of difficulties, chooses the stage,
    /// and only then lets difficulties be chosen. Guides, windows and purchases wait for the locks that it holds.
    /// </summary>
    /// <param name="selected">The stage chosen before.</param>
    /// <param name="setUp">The map may have been set up anew while this one waited for its turn.</param>
    private async Task PlayUnlockEffect(UIStageItem selected, int setUp)
    {
        using ZMonitor.Lockable guide = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_PLAY_GUIDE, Destroyed);
        if (setUp != _setUp)
            return;
        bool opened = false;
        try
        {
            if (SaveManager.GetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE))
            {
                SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE, false);
                List<UIStageItem> way = FindOpenedWay(selected);
                if (opened = way.Count > 1)
                    await PlayWay(way);
                selected = way[^1];
            }

            using (await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_LOBBY_INIT, Disabled))
            using (await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Disabled))
                foreach (UISystemLocker locker in _difficultyLockers)
                    locker.TryPlayUnlock().Forget();
            await Wait.Frames(3, Disabled);
        }
        finally
        {
            if (setUp == _setUp && IsRunning && selected.Exists())
            {
                if (opened || !_tapped)
                    StageItemOnClick(selected);
                _initSelectedInfo = true;
                TakeTouch();
            }
        }

        await TellOfTheEnd();
        new ZentorStageItemUnlockedEvent().SendEvent();
    }

    /// <summary>Once, when there is no next chapter to go to: the last story, which lies on no stop of the map, and a word about what is left to do.</summary>
    private async Task TellOfTheEnd()
    {
        const string Told = "Campaign.End.Told";
        if (Chapter < GameTools.GetConfiguration<GameConfiguration>()!.chapterFirstStageID.Length || SaveManager.GetBool(Told) || !GuideManager.HasInstance()
            || !_stageItems.TrueForAll(item => ZUtility.GetStageStatus(item.StageID_Normal).Pass))
            return;
        SaveManager.SetBool(Told, true);
        if (ZContentManager.Assets.GetChapter(Chapter).CinemaIds is [.., var end] && !ZUtility.GetStageStatus(end).Pass)
            await GuideErrors.Pass(Storyteller.Tell(end));
        await GuideErrors.Pass(GuideManager.Instance!.Run("campaign-flown"));
    }

    /// <summary>From the stage that was won to the last one that opened with it. Harder flights pass by the stories told already.</summary>
    private List<UIStageItem> FindOpenedWay(UIStageItem won)
    {
        List<UIStageItem> way = [won];
        if (!won.IsCleared)
            return way;
        while (way[^1].NextStage is { IsUnlocked: true } next)
        {
            way.Add(next);
            if (_selectedDifficulty == 1 || ZUtility.GetStage(next.GetCurrentStgaeID()).DialogueID.Length == 0)
                break;
        }

        return way;
    }

    private async Task PlayWay(List<UIStageItem> way)
    {
        for (int i = 0; i < way.Count; i++)
            way[i].PrepareToAnimate(prepareIcon: i > 0);
        SaveManager.SetInt64(GetStageSaveKey(), way[^1].GetCurrentStgaeID());
        using ZMonitor.Lockable lobby = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_LOBBY_INIT, Disabled);
        using ZMonitor.Lockable effect = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Disabled);
        try
        {
            await ShowUntilTouched(async () =>
            {
                for (int i = 1; i < way.Count; i++)
                    await OpenWay(way[i - 1], way[i]);
            });
        }
        finally
        {
            foreach (UIStageItem item in way)
                if (item.Exists())
                    item.RefreshRoute();
        }
    }

    private async Task OpenWay(UIStageItem from, UIStageItem to)
    {
        await FocusOnStage(from, ZDefine.UI_PRE_UNLOCK_ANIMATION_NAME);
        await FocusOnStage(to, ZDefine.UI_UNLOCK_ANIMATION_NAME);
    }

    /// <summary>Whoever touched a button to go on meant the button, not only the end of the show.</summary>
    private void TakeTouch()
    {
        if (_impatience is { } place && !ClickableMask.IsShown)
            Pointers.ClickAt(place);
        _impatience = null;
    }

    /// <summary>No tap reaches the map meanwhile, but whoever is in a hurry needn't watch.</summary>
    private async Task ShowUntilTouched(Func<Task> show)
    {
        bool touched = false;
        void OnAnyDown(PointerEvent pointer) => (touched, _impatience) = (true, pointer.Position);
        ZLobbyModule.Instance?.SetBlockMask(true);
        Pointers.AnyDown += OnAnyDown;
        try
        {
            await await Task.WhenAny(show(), Wait.Until(() => touched, Disabled));
        }
        finally
        {
            Pointers.AnyDown -= OnAnyDown;
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    private async Task FocusOnStage(UIStageItem item)
    {
        _chapterMap!.FocusOnStageItem(item);
        await Wait.While(_chapterMap.IsFocusAnimating, Disabled);
    }

    private async Task FocusOnStage(UIStageItem item, string effectKey)
    {
        await FocusOnStage(item);
        await item.PlayEffect(effectKey);
    }
}
