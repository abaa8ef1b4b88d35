using System.Globalization;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Rules;

// Which unlocked systems were already shown to the player. The server saves it.
public static partial class ZUtility
{
    private const long ClearStageHint = 810800009, EndTutorialHint = 800000093;

    /// <summary>Level that every player has at the end of the tutorial. Below it, the hint is to finish the tutorial.</summary>
    private const int TutorialLevel = 2;

    /// <param name="bitLong">SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW or …_ITEM. Also true when there is nothing to show.</param>
    public static bool SystemUnlockPlayed(long id, long bitLong) =>
        id < 1 || !Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || (PlayedOf(system) & system.PlayedBits(bitLong)) != 0;

    /// <summary>Saves on the server that the system was shown to the player.</summary>
    public static async Task SyncSystemUnlockInfo(long id, long bitLong)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system))
            return;
        // All flags are in one number, so two requests at once would lose one.
        using ZMonitor.Lockable entry = await ZMonitor.WaitEnter(system.PlayedKey);
        long played = PlayedOf(system), now = played | system.PlayedBits(bitLong);
        if (now != played)
            await ZClient.Instance!.SetPrefs(system.PlayedKey, now.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Name of the system; empty for none.</summary>
    public static string GetSystemUnlockString(long id) =>
        Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) && system.ShowOnIconID > 0
            ? LocalizationManager.Get(system.ShowOnIconID) : "";

    /// <summary>What the player has to do to unlock the system; empty when it isn't known.</summary>
    public static string GetSystemUnlockHint(long id)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || system.UnlockID < 1)
            return "";
        if (system.ServerCheck && !GameTools.IsGuideFinished() && (IsUnlockIDPassed(system.UnlockID)
            || ConditionOf(system.UnlockID) is { CatCase: UnlockType.CatOneofCase.PlayerLV, PlayerLV: <= TutorialLevel }))
        {
            return LocalizationManager.Get(EndTutorialHint); // before that the servers unlock nothing
        }

        return ConditionOf(system.UnlockID) is { CatCase: UnlockType.CatOneofCase.StageID } condition
            ? Format(ClearStageHint, ZContentManager.Assets.GetStage(condition.StageID).Name)
            : GetUnlockHint(system.UnlockID);
    }

    /// <summary>Opens the window for an unlocked system, also if it was already shown.</summary>
    /// <param name="waitFinish">True to wait until the player has closed it.</param>
    public static async Task TryPlaySystemUnlockWindow(long id, bool waitFinish)
    {
        if (!UISystemLocker.HasWindowInfo(id))
        {
            TryPlaySystemUnlockGuide(id).Forget();
            return;
        }

        Task? shown = null;
        UISystemUnlockedWindow? letter = await UIWindowManager.Instance!.OpenWindow<UISystemUnlockedWindow>(window =>
        {
            shown = window.WaitFinish();
            return window.Assign(id);
        });
        if (!waitFinish || letter == null)
            return;
        await shown!;
        letter.Destroyed.ThrowIfCancellationRequested(); // the lobby has ended, and its callers with it
    }

    /// <summary>Plays the guide of a system that has no window.</summary>
    public static async Task TryPlaySystemUnlockGuide(long id)
    {
        await GuideErrors.Pass(PlayUnlockGuide(id)); // an error in the guide doesn't stop the unlocking
        await SyncSystemUnlockInfo(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW);
        new ZentorSystemUnlockedEvent(EGameEvent.SYSTEM_UNLOCKED, id).SendEvent();
    }

    /// <summary>
    /// Plays the guide of a system that was just unlocked. It waits for other guides and news, for a window that the player has opened to
    /// be closed, and for the player's return from a flight.
    /// </summary>
    public static async Task PlayUnlockGuide(long id)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || system.UnlockGuide.Length == 0 || !GuideManager.HasInstance())
            return;
        ZMonitor.Lockable entry = ZMonitor.Null;
        var player = ZClient.Account;
        // Another guide may have started meanwhile.
        await Wait.Until(() => ZClient.Account != player || MayLead() && (entry = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_PLAY_GUIDE)));
        using ZMonitor.Lockable guide = entry;
        // It also plays by itself when the player finds the way alone.
        if (guide && !SaveManager.GetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + system.UnlockGuide))
            await GuideManager.Instance!.Run(system.UnlockGuide);

        static bool MayLead() =>
            ZLobbyModule.Instance is { IsBusy: false, CurrentPageIndex: >= 0 }
            && UIWindowManager.Instance is not { HasTopWindow: true } && !ClickableMask.IsShown
            && !ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT) && !ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
    }

    private static long PlayedOf(SystemUnlock system) =>
        Account.GetParsedPrefs()[system.PlayedKey] is JsonValue word
        && long.TryParse(word.ToString(), CultureInfo.InvariantCulture, out long played)
            ? played : 0;
}
