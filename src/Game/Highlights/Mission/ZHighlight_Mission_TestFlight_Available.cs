using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>A test flight can be made. The servers count those that have come back only when somebody asks.</summary>
public sealed class ZHighlight_Mission_TestFlight_Available : ZHighlight
{
    private const string Node = "Mission.TestFlight.Available";

    public override long RequireSystemUnlockID => 41001000;

    protected override Task OnRegister()
    {
        Group("Mission", "Mission.TestFlight");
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
