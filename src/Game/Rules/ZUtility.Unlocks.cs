using Zentor.Game.Client;

namespace Zentor.Game.Rules;

// What of the game the player has reached.
public static partial class ZUtility
{
    /// <param name="id">A row of the sheet SystemUnlock.</param>
    public static bool IsSystemUnlocked(long id) => id > 0 && ZClient.Account?.SystemUnlocks?.Any(system => system.ID == id) == true;
}
