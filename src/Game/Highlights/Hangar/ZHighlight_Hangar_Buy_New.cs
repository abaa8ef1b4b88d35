namespace Zentor.Game.Highlights;

/// <summary>
/// New aircraft in the store: on their categories until those are opened, on their cards until the player has scrolled past them.
/// </summary>
public sealed class ZHighlight_Hangar_Buy_New : ZHighlight
{
    /// <summary>Key of a node: {0} is a category's name or an aircraft's design id.</summary>
    public const string NODE_KEY_HANGAR_BUY_ID_NEW = "Hangar.Aircraft.Buy.{0}.New";

    private readonly SeenRecord _inCategory = new("AircraftBuyNew"), _onCard = new("AircraftBuyNew_Item");
    private readonly AircraftOnSale _sold = new();

    protected override Task OnRegister()
    {
        List<long> all = _sold.All;
        _inCategory.Begin(all);
        _onCard.Begin(all);
        Group("Hangar", "Hangar.Buy.New");
        CountEach(NODE_KEY_HANGAR_BUY_ID_NEW, _onCard, all);
        foreach ((string name, List<long> aircraft) in _sold.Categories)
            Count(Key(NODE_KEY_HANGAR_BUY_ID_NEW, name), "Hangar.Buy.New", () => _inCategory.FindNew(aircraft).Count);
        Listen<ZentorEventPurchasbleAircraftViewedArgs>(EGameEvent.PURCHASABLE_AIRCRAFT_VIEWED, OnEventPurchasableAircraftViewed);
        return Task.CompletedTask;
    }

    private void OnEventPurchasableAircraftViewed(ZentorEventPurchasbleAircraftViewedArgs args)
    {
        if (args.TitleName.Length == 0)
        {
            _onCard.See(args.ViewedAircraftDesignIDList, NODE_KEY_HANGAR_BUY_ID_NEW);
            return;
        }

        _inCategory.See(args.ViewedAircraftDesignIDList);
        foreach ((string name, _) in _sold.Categories) // each aircraft is in two categories
            Notify(Key(NODE_KEY_HANGAR_BUY_ID_NEW, name));
    }
}
