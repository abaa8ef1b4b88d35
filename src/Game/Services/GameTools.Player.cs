using Zentor.Game.Client;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    private const int LastTutorialStep = 9999;

    /// <summary>The player has learned to fly; the whole game is open.</summary>
    public static bool IsGuideFinished() => ZClient.Account?.Tutorial_Steps > LastTutorialStep;

    /// <summary>Energy grows back while nobody looks: what the account holds is the figure of its last change.</summary>
    /// <param name="remainedSecond">Until the energy is full; 0 or less when it is.</param>
    /// <param name="ownedAP">Now.</param>
    /// <param name="recoverUnit">Seconds for each point; 0 when none comes back.</param>
    public static int APCountDown(out int remainedSecond, out int ownedAP, out int recoverUnit)
    {
        remainedSecond = ownedAP = recoverUnit = 0;
        if (ZClient.Account is not { } account)
            return 0;
        recoverUnit = (int)(ZentorDocument.Instance?.GameConfigs.ActionPointRecoverUnit ?? 0);
        int elapsed = (int)ZClient.Instance!.ServerTime - account.ActionPointRefreshDate, most = account.MaximumActionPoint, points = account.ActionPoint;
        ownedAP = points >= most || recoverUnit == 0 ? points : Math.Min(most, points + elapsed / recoverUnit);
        remainedSecond = recoverUnit * (most - points) - elapsed;
        return remainedSecond;
    }

    /// <summary>Energy points at this moment.</summary>
    public static int GetCurrentAP()
    {
        APCountDown(out _, out int owned, out _);
        return owned;
    }
}
