/*
 * Walks through the shelves and bundles of the shop like a player, with a stock of each item large
 * enough to pay. For each offer the label is read first, then it is scrolled into reach, tapped
 * and bought. Buy compares the stock before and after and holds the difference against the label,
 * the free mark and the info bar. The stock is carried from one purchase to the next, so the order
 * of purchases matters and nothing else may change it.
 */
using System.Numerics;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Mall;

/// <summary>Buys one of everything in the shop and holds it against its label.</summary>
public sealed class GoodsTests : IDisposable
{
    /// <summary>
    /// Key of the text that marks an offer without a price.
    /// </summary>
    private const long Free = 800800105;

    private readonly HeadlessGame _game = new();
    /// <summary>
    /// Stock after the latest purchase. Buy takes it as the state before the next one and then
    /// replaces it.
    /// </summary>
    private Dictionary<long, int> _owned;

    public GoodsTests()
    {
        _game.SignIn(MovedClock.On(DayOfWeek.Saturday)); // the market is open, too
        long player = ZClient.Account!.ID.ID;
        _game.Servers.Patron.Practise(player);
        foreach (long item in ZentorDocument.Instance!.Items.Keys)
            _game.Servers.Patron.Give(player, item, 10_000);
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        _game.EnterLobby();
        Tap(_game.Find("PageBar/Row/Shop"));
        _owned = Owned();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void All_that_is_sold_is_what_its_label_says_for_the_price_on_it()
    {
        Tap(_game.Find("ShelfTab/btn"));
        BuyShelves();
        Tap(_game.Find("BundleTab/btn"));
        foreach (UIMallActivityItem bundle in Shown<UIMallActivityItem>())
        {
            ScrollTo(bundle);
            Tap(bundle.Object);
            // A tapped bundle opens either a grid of offers, each bought on its own, or a window
            // with a single offer, whose texts together are the label.
            if (Shown<UIMallSixGridSubItem>().Length > 0)
                BuyShelves();
            else if (_game.Windows.TopWindow is UIMallActivityContentWindow content)
                Buy(Texts(content));
            // Uncovers the list of bundles for the next tap, but leaves the shop itself open.
            if (_game.Windows.TopWindow is { } open and not UIMallWindow)
                _game.Close(open);
        }

        Assert.Empty(_game.Errors);
    }

    /// <summary>Buys all that lies there. No two deals may be the same: then a tap would have met the neighbour.</summary>
    private void BuyShelves() => Assert.Distinct(Shown<UIMallSixGridSubItem>().Select(thing =>
    {
        // Read before the tap, because a purchase can change the texts. Assert.Distinct draws the
        // deals one by one, so the buying happens while it goes through the list.
        string[] label = Texts(thing);
        ScrollTo(thing);
        Tap(thing.Object);
        return Buy(label);
    }));

    /// <returns>What the player has more and less of.</returns>
    private string Buy(string[] label)
    {
        if (_game.Shows("Buy")) // what is free comes at once
            _game.TapText("Buy");
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)));
        _game.Close(_game.Windows.TopWindow!);
        Pass(); // the bar counts
        Dictionary<long, int> before = _owned;
        // All items are counted, not just the expected ones, so an item that was wrongly given or
        // taken shows up in the deal, too.
        _owned = Owned();
        (long Item, int Change)[] deal = [.. _owned.Select(now => (now.Key, now.Value - before[now.Key])).Where(thing => thing.Item2 != 0)];
        string said = $"\"{string.Join(", ", label)}\" was {string.Join(" ", deal)}";
        // The free mark and a price exclude each other: the mark must be there exactly when
        // nothing was taken.
        Assert.True(deal.All(IsSaid) && label.Contains(LocalizationManager.Get(Free)) == deal.All(thing => thing.Change > 0), said);
        // The last two texts of the bar are coins and stones, in this order.
        Assert.Equal([NumberTexts.Grouped[ZClient.Account!.Coin], NumberTexts.Grouped[ZClient.Account.Stone]],
            Texts(Scenes.FindComponent<UIPlayerInfoBar>()!)[^2..]);
        return string.Join(" ", deal);

        // A loss of 1500 needs "1,500" on the label. A gain needs the item's name and, for three
        // pieces, "3" or "x3"; a single piece needs no number.
        bool IsSaid((long Item, int Change) thing) => thing.Change < 0
            ? label.Contains(NumberTexts.Grouped[-thing.Change])
            : label.Contains(ZContentManager.Assets.GetItem(thing.Item).Name)
                && (thing.Change == 1 || label.Contains(NumberTexts.Grouped[thing.Change]) || label.Contains($"x{thing.Change}"));
    }

    private static Dictionary<long, int> Owned() =>
        ZentorDocument.Instance!.Items.Keys.ToDictionary(item => item, ZItemManager.Instance!.GetOwnedItemCount);

    private static string[] Texts(Component whole) => [.. whole.Object.AllBelow<UIText>(includeInactive: false).Select(text => text.Text)];

    private T[] Shown<T>() where T : Component => [.. _game.Windows.TopWindow!.Object.AllBelow<T>(includeInactive: false)];

    private void ScrollTo(Component thing)
    {
        UIScrollView? list = thing.Object.GetInParents<UIScrollView>();
        // Tries the present position first, then goes from 0.9 down in tenths, with a step after
        // each move so that the layout can follow. Without a scroll view there is nothing to move.
        for (float position = 1; list != null && !IsInReach() && position > 0; _game.Step())
            _game.Do(() => list.VerticalPosition = position -= 0.1f);

        bool IsInReach()
        {
            // Being inside the list is not enough: a click on the middle must reach this very
            // thing, not something that covers it.
            Vector3 middle = thing.Rect.ToWorld(new Vector3(thing.Rect.Area.Centre, 0));
            return Pointers.ReceiverOf<IPointerClick>(Interface.Hit(new Vector2(middle.X, middle.Y))?.Object) == thing.Object;
        }
    }

    private void Tap(SceneObject thing)
    {
        _game.Tap(thing.Rect);
        Pass();
        // Input may stay blocked by a request longer than the movements last, and a tap during
        // that time would be lost.
        _game.Run(() => Wait.While(() => _game.IsBlocked));
    }

    /// <summary>Lets movements end, in few frames.</summary>
    private void Pass()
    {
        // Eight steps of 0.1 make 0.8 seconds.
        for (int i = 0; i < 8; i++)
            _game.Step(0.1);
    }
}
