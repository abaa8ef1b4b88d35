using Zentor.Core;
using Zentor.Game.App;

namespace Zentor.Game.Rules;

/// <summary>The game's rules, as windows, badges and requests ask for them.</summary>
public static partial class ZUtility
{
    /// <summary>The one way to restart the game. The restart is queued and runs after the present step.</summary>
    public static void RestartGame()
    {
        new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent(); // whoever listens can still read the hand-over values
        GameData.Clear();
        ResetCache();
        ModuleManager.Instance?.Restart();
    }
}
