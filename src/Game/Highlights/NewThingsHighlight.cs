namespace Zentor.Game.Highlights;

/// <summary>What the player has got and not yet met: marked on the way to its window until that is opened, and thing by thing until it is closed.</summary>
/// <param name="record">Keeps what was seen on the way; with "_Item" behind it what was seen one by one.</param>
/// <param name="each">The node of one thing, with {0} where its number stands.</param>
/// <param name="way">The nodes from the root to the one that marks them all.</param>
public abstract class NewThingsHighlight(string record, string window, string each, params string[] way) : ZHighlight
{
    private readonly SeenRecord _onWay = new(record), _onThing = new(record + "_Item");

    protected override Task OnRegister()
    {
        List<long> owned = Owned();
        _onWay.Begin(owned);
        _onThing.Begin(owned);
        Group(way[..^1]);
        Count(way[^1], way[^2], () => MarksFor(_onWay.FindNew(Owned()).Count));
        CountEach(each, _onThing, owned);
        ListenToWindow(window,
            opened: () =>
            {
                _onWay.See(Owned());
                Notify(way[^1]);
            },
            closed: () => _onThing.See(Owned(), each));
        return Task.CompletedTask;
    }

    protected abstract List<long> Owned();

    /// <summary>How many marks so many new things make on the way.</summary>
    protected virtual int MarksFor(int things) => Math.Min(things, 1);

    /// <summary>The player may have got another one.</summary>
    protected void MarkNew()
    {
        CountEach(each, _onThing, Owned());
        Notify(way[^1]);
    }
}
