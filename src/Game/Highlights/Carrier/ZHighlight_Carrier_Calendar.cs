using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>Today's reward of a login calendar lies there: somebody may have closed the sheet that offered it.</summary>
public sealed class ZHighlight_Carrier_Calendar : ZHighlight
{
    private const string Node = "Carrier.Calendar";

    protected override Task OnRegister()
    {
        Group("Carrier");
        Count(Node, "Carrier", () => UIDailyWindow.IsCurrentlyHasNewbieLoginReward() || UIDailyWindow.IsCurrentlyHasRepeatLoginReward());
        ListenToAccount(nameof(Account.LoginRewardReceived), () => Notify(Node));
        ListenToAccount(nameof(Account.LoginRewardReceived_newbie), () => Notify(Node));
        return Task.CompletedTask;
    }
}
