/*
 * Checks what a change of day does to an event's windows: when the event is over, its details and
 * the formation opened from them are closed, otherwise both stay. The second test lets the day
 * change while the details are still being filled.
 */
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Activities;

public sealed class EventTests
{
    [Fact]
    public void An_event_that_is_over_is_left_with_the_day_and_another_goes_on()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // From the events open now the search below picks one that has stages but is not among
        // them. Its data is then put together by hand, as the list of open events does not offer
        // it.
        List<ZActivityData> open = game.Run(() => ZUtility.GetActivities(Design.StageSubType.Activity));
        (long over, Design.Activity row) = ZentorDocument.Instance!.Activity.First(activity =>
            activity.Value.ActivityType?.StageEnable != null && !open.Exists(one => one.DesignID == activity.Key));
        Google.Protobuf.Collections.RepeatedField<long> always = ZentorDocument.Instance.GameConfigs.ResidentActivity;
        var closed = new ZActivityData { DesignID = over, Design = row };
        // Three cases run in turn: an open event stays, a closed one is left, and the same closed
        // one stays once its ID is among the resident activities.
        foreach ((ZActivityData shown, bool isAlwaysOpen, bool stays) in
            new[] { (open[0], false, true), (closed, false, false), (closed, true, true) })
        {
            if (isAlwaysOpen)
                always.Add(over);
            UIActivityDetailWindow window = game.Run(() => UIActivityWindow.OpenDetails(shown))!;
            game.Do(window.ShowFormation);
            game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_FORMATION)));
            // Another window lies over the formation when the day begins. The result is read only
            // after that one is closed, so leaving the event has to work with a window in the way.
            game.Open<UIFormationAutoWindow>();
            game.BeginDay();
            game.Wait(1);
            game.Run(() => game.Windows.CloseWindow(nameof(UIFormationAutoWindow)));
            game.Wait(1);
            Assert.Equal((stays, stays),
                (game.Windows.IsWindowOpened(window.WindowName), game.Windows.IsWindowOpened(ZDefine.WINDOW_FORMATION)));
        }

        always.Remove(over); // the next test reads the same document
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_day_may_begin_while_an_event_is_being_opened()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ZActivityData shown = game.Run(() => ZUtility.GetActivities(Design.StageSubType.Activity))[0];
        // Init is started but its task is only handed back afterwards, so DAY_CHANGED arrives
        // before the opening of the window is complete. The window must still open and nothing may
        // be logged.
        game.Run(() => game.Windows.OpenWindow<UIActivityDetailWindow>(ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE, window =>
        {
            Task filling = window.Init(shown);
            new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent();
            return filling;
        }));
        game.Wait(1);
        Assert.True(game.Windows.IsWindowOpened(ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE));
        Assert.Empty(game.Errors);
    }
}
