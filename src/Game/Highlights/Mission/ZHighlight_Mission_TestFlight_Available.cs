/*
 * Works out the server time from which a test flight is available and has it worked out again when
 * one of the two account fields behind it changes.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>A test flight is available. The servers update their number only when they are asked for it.</summary>
public sealed class ZHighlight_Mission_TestFlight_Available : ZHighlight
{
    private const string Node = "Mission.TestFlight.Available";

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_TRYOUT;

    protected override Task OnRegister()
    {
        Group("Mission", "Mission.TestFlight");
        // Without an account the time is never reached, and with flights already listed it has
        // long passed. Otherwise a start of 1000 and a reset time of 600 give 1600; a reset time
        // of 0 is raised to 1.
        CountFrom(Node, "Mission.TestFlight", () => ZClient.Account switch
        {
            null => long.MaxValue,
            { TryoutIDs.Count: > 0 } => 0,
            { } account => account.TryoutStartTs + Math.Max(ZentorDocument.Instance!.GameConfigs.StageTryoutResetTime, 1),
        });
        ListenToAccount(nameof(Account.TryoutIDs), () => Notify(Node));
        ListenToAccount(nameof(Account.TryoutStartTs), () => Notify(Node));
        return Task.CompletedTask;
    }
}
