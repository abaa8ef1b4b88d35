/*
 * Marks draws that are free and draws that are new, both from the cached list in
 * HighlightAnswers.Draws. For free draws, Refresh builds a group for each draw with one node for
 * each free way it has, and Add gives the node a count that also plans its next recount. For new
 * draws, two records of seen numbers serve the shop and the single draws. The list must be made
 * dirty before a recount that depends on how often the player has drawn.
 */
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

// Badges of draws.

/// <summary>Draws that are free now.</summary>
public sealed class ZHighlight_Shop_Gacha_Free : ZHighlight
{
    /// <summary>Node of one draw, with all its free ways.</summary>
    public const string NODE_KEY_SHOP_GACHAPON_ID_FREE = "Shop.Gachapon.{0}.Free";

    /// <summary>Nodes of a draw's free ways: a single draw, ten draws, and one for a film.</summary>
    public const string NODE_KEY_SHOP_GACHAPON_SINGLE_FREE = "Shop.Gachapon.{0}.Free1",
        NODE_KEY_SHOP_GACHAPON_MULTI_FREE = "Shop.Gachapon.{0}.Free10", NODE_KEY_SHOP_GACHAPON_AD = "Shop.Gachapon.{0}.AD";

    private const string Free = "Shop.Gachapon.Free";

    protected override async Task OnRegister()
    {
        Group("Shop.Free", Free);
        Listen<ZentorEventShopGachaponedArgs>(EGameEvent.SHOP_GACHAPONED, args =>
        {
            // The cached list still holds the state from before this draw, so it must go before
            // the nodes are counted.
            HighlightAnswers.Current.Draws.SetDirty();
            NotifyDraw(args.GachaDesignID);
        });
        Listen(EGameEvent.DAY_CHANGED, () =>
        {
            HighlightAnswers.Current.Draws.SetDirty(); // the free draws start again each day
            return Refresh();
        });
        await Refresh();
    }

    private static void NotifyDraw(long draw)
    {
        Notify(Key(NODE_KEY_SHOP_GACHAPON_SINGLE_FREE, draw));
        Notify(Key(NODE_KEY_SHOP_GACHAPON_MULTI_FREE, draw));
        Notify(Key(NODE_KEY_SHOP_GACHAPON_AD, draw));
    }

    private async Task Refresh()
    {
        foreach (ID2ID draw in await Ask(HighlightAnswers.Current.Draws.Check))
        {
            // A draw that the design data doesn't know has no free cycles to read, so it gets no
            // nodes.
            if (ZentorDocument.Instance!.Gacha.GetValueOrDefault(draw.ID1) is not { } row)
                continue;
            Group("Shop.Free", Free, Key(NODE_KEY_SHOP_GACHAPON_ID_FREE, draw.ID1));
            // A cycle that is null means that the draw has no such free way. Each of the three
            // ways reads its own pair of count and next time.
            if (row.FreeCycle != null)
                Add(Key(NODE_KEY_SHOP_GACHAPON_SINGLE_FREE, draw.ID1), draw.ID1, row.FreeCycle, state => (state.FreeCount, state.FreeCD));
            if (row.NFreeCycle != null)
                Add(Key(NODE_KEY_SHOP_GACHAPON_MULTI_FREE, draw.ID1), draw.ID1, row.NFreeCycle, state => (state.NFreeCount, state.NFreeCD));
            if (row.ADFreeCycle != null)
                Add(Key(NODE_KEY_SHOP_GACHAPON_AD, draw.ID1), draw.ID1, row.ADFreeCycle, state => (state.ADFreeCount, state.ADFreeCD));
        }
    }

    private void Add(string key, long draw, FreeGacha cycle, Func<GachaEntity, (int Drawn, long Next)> read) =>
        Count(key, Key(NODE_KEY_SHOP_GACHAPON_ID_FREE, draw), async () =>
        {
            // ID1 is the number of the draw, ID2 leads to the player's state for it. When the draw
            // is no longer listed, Find gives a default value with ID1 0.
            ID2ID known = Array.Find(await HighlightAnswers.Current.Draws.Check(), one => one.ID1 == draw);
            if (known.ID1 == 0)
                return 0;
            (int drawn, long next) = GachaEntity.Resolve(known.ID2) is { } state ? read(state) : default;
            // With one free draw, none used and the next time 300 seconds away, the count is 0 and
            // NotifyIn gets 300, so that the badge can appear when the wait is over. Without a
            // state, both values are 0 and the draw counts as unused and ready.
            long wait = next - ZDayChangedNotifier.GetCurrentServerTimeStamp();
            NotifyIn(key, wait);
            return drawn < cycle.Number && wait <= 0 ? 1 : 0;
        });
}

/// <summary>New draws: on the shop until their page is opened, on each draw until the page is left.</summary>
public sealed class ZHighlight_Shop_Gacha_New : ZHighlight
{
    public const string NODE_KEY_SHOP_GACHAPON_ID_NEW = "Shop.Gachapon.{0}.New";

    private const string Node = "Shop.Gachapon.New";

    private readonly SeenRecord _onShop = new("GachaNew"), _onDraw = new("GachaNew_Item");

    protected override async Task OnRegister()
    {
        Group("Shop", "Shop.Gachapon");
        // Shows how many draws are new, not just that there are some.
        Count(Node, "Shop.Gachapon", async () => _onShop.FindNew(await Draws()).Count);
        Listen<ZentorEventMallGachaViewedArgs>(EGameEvent.MALL_GACHA_VIEWED, args =>
        {
            // A view of the title clears only the mark on the shop; the other view clears the
            // marks on the draws themselves.
            if (args.IsTitle)
                _onShop.See(args.ViewedGachaIDList);
            else
                _onDraw.See(args.ViewedGachaIDList, NODE_KEY_SHOP_GACHAPON_ID_NEW);
            Notify(Node);
        });
        CountEach(NODE_KEY_SHOP_GACHAPON_ID_NEW, _onDraw, await Draws());
    }

    private async Task<List<long>> Draws()
    {
        // Both records start here, before FindNew or CountEach uses them, so on the very first run
        // the present draws don't count as new.
        List<long> draws = [.. (await Ask(HighlightAnswers.Current.Draws.Check)).Select(draw => draw.ID1)];
        _onShop.Begin(draws);
        _onDraw.Begin(draws);
        return draws;
    }
}
