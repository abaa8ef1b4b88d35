using Zentor.Game.Client;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    private const int LastTutorialStep = 9999;

    /// <summary>The player has learned to fly; the whole game is open.</summary>
    public static bool IsGuideFinished() => ZClient.Account?.Tutorial_Steps > LastTutorialStep;
}
