using System.Globalization;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

// What the player was already told about parts of the game that opened. The server keeps it.
public static partial class ZUtility
{
    /// <param name="bitLong">SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW or …_ITEM. True too when there is nothing to tell.</param>
    public static bool SystemUnlockPlayed(long id, long bitLong) =>
        id < 1 || !Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) || (PlayedOf(system) & system.PlayedBits(bitLong)) != 0;

    /// <summary>Lets the server remember that the player was told.</summary>
    public static async Task SyncSystemUnlockInfo(long id, long bitLong)
    {
        if (!Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system))
            return;
        long played = PlayedOf(system), now = played | system.PlayedBits(bitLong);
        if (now != played)
            await ZClient.Instance!.SetPrefs(system.PlayedKey, now.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>What the part of the game is called; empty for none.</summary>
    public static string GetSystemUnlockString(long id) =>
        Sheets.SystemUnlock.TryGetValue(id, out SystemUnlock? system) && system.ShowOnIconID > 0 ? LocalizationManager.Get(system.ShowOnIconID) : "";

    private static long PlayedOf(SystemUnlock system) =>
        Account.GetParsedPrefs()[system.PlayedKey] is JsonValue word && long.TryParse(word.ToString(), CultureInfo.InvariantCulture, out long played) ? played : 0;
}
