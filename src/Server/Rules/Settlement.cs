/*
 * Refills energy with one point for each full recovery unit on the clock since the last refresh,
 * up to the maximum.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>What happens to a player by itself as time goes by. Asked before each request.</summary>
public sealed class Settlement(AllDataSheet design, GameClock clock)
{
    public void Settle(Player player)
    {
        Energy(player.Account);
    }

    private void Energy(Account account)
    {
        int unit = (int)(design.GameConfigs?.ActionPointRecoverUnit ?? 0);
        long passed = clock.Now - account.ActionPointRefreshDate;
        if (unit <= 0 || passed < unit)
            return;
        // Energy already above the maximum is left as it is.
        if (account.ActionPoint < account.MaximumActionPoint)
            account.ActionPoint = (int)Math.Min(account.MaximumActionPoint, account.ActionPoint + passed / unit);
        // Moves on by whole units only: with a unit of 300, 700 passed give 2 points and the other
        // 100 still count next time.
        account.ActionPointRefreshDate += (int)(passed / unit * unit);
    }
}
