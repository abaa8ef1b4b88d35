using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>
/// Rewards of the calendars that wait: of a day that began while the player was here, or whose window didn't open by itself.
/// </summary>
public sealed class ZHighlight_Carrier_Calendar_Reward : ZHighlight
{
    private const string Calendar = "Carrier.Calendar", Node = "Carrier.Calendar.Reward";

    protected override Task OnRegister()
    {
        Group("Carrier", Calendar);
        Count(Node, Calendar, () => UIDailyWindow.IsCurrentlyHasNewbieLoginReward() || UIDailyWindow.IsCurrentlyHasRepeatLoginReward());
        foreach (string field in (string[])[nameof(Account.LoginRewardReceived), nameof(Account.LoginRewardReceived_newbie)])
            ListenToAccount(field, () => Notify(Node));
        NotifyAt(EGameEvent.DAY_CHANGED, Node);
        return Task.CompletedTask;
    }
}
