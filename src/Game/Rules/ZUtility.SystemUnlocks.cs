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

// What the player was already told about parts of the game that opened. The server keeps it.
public static partial class ZUtility
{
    private const long ClearStageHint = 810800009, EndTutorialHint = 800000093;

    /// <summary>Nobody ends the tutorial below this level: until then its end is all that is missing.</summary>
    private const int TutorialLevel = 2;

    /// <param name="bitLong">SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW or …_ITEM. True too when there is nothing to tell.</param>
    public static bool SystemUnlockPlayed(long id, long bitLong) =>
        id < 1 || !Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || (PlayedOf(system) & system.PlayedBits(bitLong)) != 0;

    /// <summary>Lets the server remember that the player was told.</summary>
    public static async Task SyncSystemUnlockInfo(long id, long bitLong)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system))
            return;
        using ZMonitor.Lockable entry = await ZMonitor.WaitEnter(system.PlayedKey); // all parts share a number: two answers at once would forget one
        long played = PlayedOf(system), now = played | system.PlayedBits(bitLong);
        if (now != played)
            await ZClient.Instance!.SetPrefs(system.PlayedKey, now.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>What the part of the game is called; empty for none.</summary>
    public static string GetSystemUnlockString(long id) =>
        Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) && system.ShowOnIconID > 0 ? LocalizationManager.Get(system.ShowOnIconID) : "";

    /// <summary>What the player has to do so that the part opens. Empty when nobody can say.</summary>
    public static string GetSystemUnlockHint(long id)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || system.UnlockID < 1)
            return "";
        if (system.ServerCheck && !GameTools.IsGuideFinished() && (IsUnlockIDPassed(system.UnlockID) || ConditionOf(system.UnlockID) is { CatCase: UnlockType.CatOneofCase.PlayerLV, PlayerLV: <= TutorialLevel }))
            return LocalizationManager.Get(EndTutorialHint); // the servers open nothing before
        return ConditionOf(system.UnlockID) is { CatCase: UnlockType.CatOneofCase.StageID } condition
            ? Format(ClearStageHint, ZContentManager.Assets.GetStage(condition.StageID).Name)
            : GetUnlockHint(system.UnlockID);
    }

    /// <summary>Tells the player that a part of the game has opened, whether they were told before or not.</summary>
    /// <param name="waitFinish">Whether it ends only when the player has seen it.</param>
    public static async Task TryPlaySystemUnlockWindow(long id, bool waitFinish)
    {
        if (!UISystemLocker.HasWindowInfo(id))
        {
            TryPlaySystemUnlockGuide(id).Forget();
            return;
        }

        Task? shown = null;
        await UIWindowManager.Instance!.OpenWindow<UISystemUnlockedWindow>(window =>
        {
            shown = window.WaitFinish();
            return window.Assign(id);
        });
        if (waitFinish && shown != null)
            await shown;
    }

    /// <summary>For parts without a window of their own.</summary>
    public static async Task TryPlaySystemUnlockGuide(long id)
    {
        await GuideErrors.Pass(PlayUnlockGuide(id)); // the lock opens all the same
        await SyncSystemUnlockInfo(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW);
        new ZentorSystemUnlockedEvent(EGameEvent.SYSTEM_UNLOCKED, id).SendEvent();
    }

    /// <summary>
    /// Shows a part that has just opened. One at a time, not before all news has been told, and nobody is led away from a window
    /// that they have opened.
    /// </summary>
    public static async Task PlayUnlockGuide(long id)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || system.UnlockGuide.Length == 0 || !GuideManager.HasInstance())
            return;
        ZMonitor.Lockable entry = ZMonitor.Null;
        await Wait.Until(() => MayLead() && (entry = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_PLAY_GUIDE))); // others may lead meanwhile
        using ZMonitor.Lockable guide = entry;
        if (ZLobbyModule.Instance != null)
            await GuideManager.Instance!.Run(system.UnlockGuide);

        static bool MayLead() => ZLobbyModule.Instance is not { IsBusy: true } && UIWindowManager.Instance is not { HasTopWindow: true } && !ClickableMask.IsShown
            && !ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT) && !ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
    }

    private static long PlayedOf(SystemUnlock system) =>
        Account.GetParsedPrefs()[system.PlayedKey] is JsonValue word && long.TryParse(word.ToString(), CultureInfo.InvariantCulture, out long played) ? played : 0;
}
