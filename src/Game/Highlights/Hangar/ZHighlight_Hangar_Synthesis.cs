/*
 * Compares the owned pieces of each blueprint with the amount in _requiredInfoTable. OnRegister
 * fills that table by building AircraftOnSale with HasBlueprint as its filter, then makes one node
 * per aircraft and one per category. A node for the button follows the selected aircraft. Each
 * change of an item entity notifies all these keys.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>Aircraft that can be built, because the player has enough pieces of their blueprints.</summary>
public sealed class ZHighlight_Hangar_Synthesis : ZHighlight
{
    /// <summary>Key of a node: {0} is a category's name or an aircraft's design id.</summary>
    public const string NODE_KEY_HANGAR_SYNTHESIS_ID = "Hangar.Synthesis.{0}";

    private const string Button = "Hangar.Synthesis.Button";

    private readonly record struct RequiredInfo(long ItemID, long Amount);

    private readonly Dictionary<long, RequiredInfo> _requiredInfoTable = [];
    private long _selectedAircraftDesignID;

    protected override Task OnRegister()
    {
        Group("Hangar", "Hangar.Synthesis");
        Count(Button, "", () => CheckCanDoSynthesis(_selectedAircraftDesignID));
        // The constructor runs the filter at once, for the series and again for the tiers, so the
        // table is complete before the loop below reads its keys. The second run only overwrites
        // equal entries.
        var built = new AircraftOnSale(HasBlueprint);
        List<string> keys = [Button];
        foreach (long aircraft in _requiredInfoTable.Keys)
        {
            keys.Add(Key(NODE_KEY_HANGAR_SYNTHESIS_ID, aircraft));
            Count(keys[^1], "", () => CheckCanDoSynthesis(aircraft));
        }

        foreach ((string name, List<long> aircraft) in built.Categories)
        {
            keys.Add(Key(NODE_KEY_HANGAR_SYNTHESIS_ID, name));
            // One buildable aircraft is enough to mark the category.
            Count(keys[^1], "Hangar.Synthesis", () => aircraft.Exists(CheckCanDoSynthesis));
        }

        Listen<ZentorEventHangarPurchaseAircraftSelectedArgs>(EGameEvent.HANGAR_PURCHASE_AIRCRAFT_SELECTED, args =>
        {
            _selectedAircraftDesignID = args.AircraftDesignID;
            Notify(Button);
        });
        NotifyAt(EGameEvent.ITEM_ENTITY_CHANGED, [.. keys]);
        return Task.CompletedTask;
    }

    /// <summary>
    /// An aircraft without an entry can't be built. If 50 pieces are required, 49 give false and 50
    /// give true.
    /// </summary>
    private bool CheckCanDoSynthesis(long aircraftDesignID) =>
        _requiredInfoTable.TryGetValue(aircraftDesignID, out RequiredInfo required)
        && ZItemManager.Instance.GetOwnedItemCount(required.ItemID) >= required.Amount;

    private bool HasBlueprint(long aircraftDesignID, Airplane row)
    {
        if (row.DesignDiagramID.Count == 0)
            return false;
        long blueprint = row.DesignDiagramID[0];
        // The amount is the value of the first cost entry. A missing item, a missing cost or an
        // empty one gives 0, which is logged and keeps the aircraft out of the table and the
        // categories.
        long pieces = ZentorDocument.Instance!.Items.TryGetValue(blueprint, out Item? item)
            && ZUtility.GetGiveCostData(item.SynthesisID)?.Item is { Count: > 0 } cost ? cost.GetAt(0).Value : 0;
        if (pieces > 0)
            _requiredInfoTable[aircraftDesignID] = new RequiredInfo(blueprint, pieces);
        else
            Log.Error($"Unexpected synthesis data of aircraft design ID {aircraftDesignID}");
        return pieces > 0;
    }
}
