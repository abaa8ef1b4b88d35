/*
 * Checks in which order GameEventManager runs its callbacks, how they are removed, what a failing
 * one does and when queued events arrive. Each test adds the manager to the services of its own
 * World, where the static calls look for it. The callbacks A and B write their letter into _heard,
 * and Send returns the letters of one event, so "ABA" tells both who ran and in what order. That
 * works because an event that isn't queued is delivered before SendEvent returns.
 */
namespace Zentor.Game.Tests;

public sealed class GameEventManagerTests : IDisposable
{
    private readonly World _world = new();
    private readonly List<string> _heard = [];

    public GameEventManagerTests() => _world.Services.Add<GameEventManager>();

    public void Dispose() => _world.Dispose();

    private void A(GameEventArgs args) => _heard.Add("A");

    private void B(GameEventArgs args) => _heard.Add("B");

    /// <summary>
    /// Without arguments it sends the event that RESOURCE_CHANGED callbacks hear.
    /// </summary>
    private string Send(GameEventArgs? args = null)
    {
        _heard.Clear();
        (args ?? new ZentorEventResourceChangedArgs()).SendEvent();
        return string.Concat(_heard);
    }

    [Fact]
    public void Callbacks_run_in_order_and_go_one_by_one()
    {
        var registrar = new object();
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, A, registrar);
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, B);
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, A, registrar);
        Assert.Equal("ABA", Send());
        // Takes away one registration, the later of the two: "ABA" becomes "AB", not "B" or "BA".
        GameEventManager.UnregisterEvent(EGameEvent.RESOURCE_CHANGED, A);
        Assert.Equal("AB", Send());
        GameEventManager.UnregisterEvent(registrar); // one of the two is gone already
        Assert.Equal("B", Send());
        Assert.Equal("", Send(new ZentorEventArgs(EGameEvent.NONE)));
    }

    [Fact]
    public void One_callback_that_fails_costs_neither_the_others_nor_the_sender()
    {
        static void Fail(GameEventArgs args) => throw new InvalidOperationException("broken on purpose");
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, Fail);
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, A);
        Assert.Equal("A", Send());
        // The one error has to name the class that the failing callback belongs to.
        Assert.Contains(nameof(GameEventManagerTests), Assert.Single(_world.Errors));
    }

    [Fact]
    public void Changes_during_an_event_wait_for_the_next()
    {
        // Runs first and changes the list in the middle of an event. That event still goes by the
        // old list, so A is heard and B isn't; the next one reaches B alone.
        void Change(GameEventArgs args)
        {
            GameEventManager.UnregisterEvent(EGameEvent.RESOURCE_CHANGED, A);
            GameEventManager.UnregisterEvent(EGameEvent.RESOURCE_CHANGED, Change);
            GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, B);
        }

        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, Change);
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, A);
        Assert.Equal("A", Send());
        Assert.Equal("B", Send());
    }

    [Fact]
    public void Queued_events_come_once_with_the_next_update()
    {
        // Queues a new event while a queued one is delivered. It has to wait for the next update,
        // or the queue would never run empty.
        void Again(GameEventArgs args)
        {
            _heard.Add(((ZentorEventArgs)args).Data);
            GameEventManager.SendEvent(new ZentorEventArgs(EGameEvent.DAY_CHANGED, "again"), useQueue: true);
        }

        GameEventManager.RegisterEvent(EGameEvent.DAY_CHANGED, Again);
        GameEventManager.SendEvent(new ZentorEventArgs(EGameEvent.DAY_CHANGED, "1"), useQueue: true);
        GameEventManager.SendEvent(new ZentorEventArgs(EGameEvent.DAY_CHANGED, "2"), useQueue: true);
        _world.Step(2);
        Assert.Empty(_heard); // the bus isn't up yet
        _world.Step();
        Assert.Equal(["1", "2"], _heard);
        _world.Step();
        // Each of the two events has queued one more, and these come a single step later.
        Assert.Equal(["1", "2", "again", "again"], _heard);
    }

    [Fact]
    public void Without_a_bus_nothing_happens()
    {
        _world.Services.DestroyNow();
        Assert.Equal("", Send());
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, A);
        // One error for the event and one for the registration, and neither call throws.
        Assert.Equal(["Quorvane.Event.GameEventManager not found", "Quorvane.Event.GameEventManager not found"], _world.Errors);
    }
}
