using Zentor.Game.Client;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    private const int LastTutorialStep = 9999;

    /// <summary>True when the player has finished the tutorial, and the whole game is open.</summary>
    public static bool IsGuideFinished() => ZClient.Account?.Tutorial_Steps > LastTutorialStep;

    /// <summary>
    /// Calculates the current energy. The account holds only the value of its last change, and energy grows back since then.
    /// </summary>
    /// <param name="remainedSecond">Seconds until the energy is full; 0 or less when it is.</param>
    /// <param name="ownedAP">Energy now.</param>
    /// <param name="recoverUnit">Seconds for each point; 0 when no energy grows back.</param>
    public static int APCountDown(out int remainedSecond, out int ownedAP, out int recoverUnit)
    {
        remainedSecond = ownedAP = recoverUnit = 0;
        if (ZClient.Account is not { } account)
            return 0;
        recoverUnit = (int)(ZentorDocument.Instance?.GameConfigs.ActionPointRecoverUnit ?? 0);
        int elapsed = (int)ZClient.Instance!.ServerTime - account.ActionPointRefreshDate,
            most = account.MaximumActionPoint, points = account.ActionPoint;
        ownedAP = points >= most || recoverUnit == 0 ? points : Math.Min(most, points + elapsed / recoverUnit);
        remainedSecond = recoverUnit * (most - points) - elapsed;
        return remainedSecond;
    }

    /// <summary>The player's current energy.</summary>
    public static int GetCurrentAP()
    {
        APCountDown(out _, out int owned, out _);
        return owned;
    }
}
