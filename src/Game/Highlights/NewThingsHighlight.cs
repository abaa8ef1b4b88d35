namespace Zentor.Game.Highlights;

/// <summary>
/// Base of badges for new items of the player: on the way to their window until that is opened, and on each item until the window is
/// closed.
/// </summary>
/// <param name="record">Name of the record of seen items. The record for the single items has "_Item" added.</param>
/// <param name="each">Key of an item's node, with {0} for its number.</param>
/// <param name="way">Keys of the nodes from the root to the one that counts all new items.</param>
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
        ListenToWindow(window, opened: SeeAll, closed: () =>
        {
            SeeAll(); // an aircraft may have been bought there
            _onThing.See(Owned(), each);
        });
        return Task.CompletedTask;
    }

    protected abstract List<long> Owned();

    /// <summary>Number that the badge on the way shows for these new items.</summary>
    protected virtual int MarksFor(int things) => Math.Min(things, 1);

    /// <summary>Call it when the player may have got another item.</summary>
    protected void MarkNew()
    {
        CountEach(each, _onThing, Owned());
        Notify(way[^1]);
    }

    private void SeeAll()
    {
        _onWay.See(Owned());
        Notify(way[^1]);
    }
}
