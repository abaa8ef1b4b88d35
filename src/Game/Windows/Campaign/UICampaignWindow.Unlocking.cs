using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Windows;

// Shows how new stages open after a victory.
public sealed partial class UICampaignWindow
{
    /// <summary>Position of a touch that has skipped the animation.</summary>
    private Vector2? _impatience;

    /// <summary>Where the way leads that opens as soon as the lobby has told its news.</summary>
    private UIStageItem? _opening;

    /// <summary>
    /// Last step of each set-up: shows the newly opened stages, opens the locks of difficulties, selects the stage, and then enables the
    /// difficulties. Guides, windows and purchases wait for the locks that it holds.
    /// </summary>
    /// <param name="selected">The stage that was selected before.</param>
    /// <param name="setUp">Number of this set-up. It stops when there was a newer one while it waited.</param>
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
                opened = way.Count > 1;
                if (opened)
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
                if (opened || _tapped == null)
                    StageItemOnClick(selected);
                _difficultyItems[_selectedDifficulty - 1].Select(); // a tap on another one meanwhile has only highlighted it
                _initSelectedInfo = true;
                TakeTouch();
            }
        }

        await TellOfTheEnd();
        new ZentorStageItemUnlockedEvent().SendEvent();
    }

    /// <summary>
    /// At the end of the last chapter: plays the last story, which isn't on the map, and tells what is left to do. Only once.
    /// </summary>
    private async Task TellOfTheEnd()
    {
        const string Told = "Campaign.End.Told";
        if (Chapter < GameTools.GetConfiguration<GameConfiguration>()!.chapterFirstStageID.Length
            || SaveManager.GetBool(Told) || !GuideManager.HasInstance()
            || !_stageItems.TrueForAll(item => ZUtility.GetStageStatus(item.StageID_Normal).Pass))
        {
            return;
        }

        SaveManager.SetBool(Told, true);
        if (ZContentManager.Assets.GetChapter(Chapter).CinemaIds is [.., var end] && !ZUtility.GetStageStatus(end).Pass)
            await GuideErrors.Pass(Storyteller.Tell(end));
        await GuideErrors.Pass(GuideManager.Instance!.Run("campaign-flown"));
    }

    /// <summary>
    /// The stops from the stage that was won to the last one that has opened. Higher difficulties skip stories that were already seen.
    /// </summary>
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
        _opening = way[^1];
        using ZMonitor.Lockable lobby = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_LOBBY_INIT, Disabled);
        using ZMonitor.Lockable effect = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Disabled);
        _opening = null;
        try
        {
            await ShowUntilTouched(async skipped =>
            {
                for (int i = 1; i < way.Count; i++)
                    await OpenWay(way[i - 1], way[i], skipped);
            });
        }
        finally
        {
            foreach (UIStageItem item in way.Where(item => item.Exists()))
            {
                item.Refresh(selected: item == _selectedStageItem);
                item.RefreshRoute();
            }
        }
    }

    private async Task OpenWay(UIStageItem from, UIStageItem to, CancellationToken skipped)
    {
        await FocusOnStage(from, ZDefine.UI_PRE_UNLOCK_ANIMATION_NAME, skipped);
        await FocusOnStage(to, ZDefine.UI_UNLOCK_ANIMATION_NAME, skipped);
    }

    /// <summary>Passes the touch that has skipped the animation on to the button below it.</summary>
    private void TakeTouch()
    {
        if (_impatience is { } place && !ClickableMask.IsShown)
            Pointers.ClickAt(place);
        _impatience = null;
    }

    /// <summary>
    /// Plays an animation, with taps on the map blocked. A touch skips it: the rest must not move the map that the player has touched.
    /// </summary>
    private async Task ShowUntilTouched(Func<CancellationToken, Task> show)
    {
        bool touched = false;
        using var skip = new CancellationTokenSource();
        void OnAnyDown(PointerEvent pointer)
        {
            touched = true;
            if (!pointer.IsLeftover) // it isn't meant for what lies there
                _impatience = pointer.Position;
        }

        ZLobbyModule.Instance?.SetBlockMask(true);
        Pointers.AnyDown += OnAnyDown;
        try
        {
            await await Task.WhenAny(show(skip.Token), Wait.Until(() => touched, Disabled));
        }
        finally
        {
            skip.Cancel();
            Pointers.AnyDown -= OnAnyDown;
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    private async Task FocusOnStage(UIStageItem item)
    {
        _chapterMap!.FocusOnStageItem(item);
        await Wait.While(_chapterMap.IsFocusAnimating, Disabled);
    }

    private async Task FocusOnStage(UIStageItem item, string effectKey, CancellationToken skipped)
    {
        if (skipped.IsCancellationRequested)
            return;
        await FocusOnStage(item);
        if (skipped.IsCancellationRequested)
            return;
        using (skipped.Register(() => item.StopEffect(effectKey)))
            await item.PlayEffect(effectKey);
    }
}
