using Zentor.Core;
using Zentor.Game.App;

namespace Zentor.Game.Rules;

// Restarts the game.
public static partial class ZUtility
{
    /// <summary>Restarts the game. Always use this. The restart runs after the current step of the module manager.</summary>
    public static void RestartGame()
    {
        new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent(); // sent first, so that handlers can still read the game data
        GameData.Clear();
        ResetCache();
        ModuleManager.Instance?.Restart();
    }
}
