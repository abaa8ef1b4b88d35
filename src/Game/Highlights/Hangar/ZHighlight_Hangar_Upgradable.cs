/*
 * Registers badges for the aircraft in _checkingAircraftData: per part, per level, and for the
 * part and level being viewed. The checkers read fields that the event handlers set, so a handler
 * sets its fields first and then has StatusChanged notify all keys. IsAnyUpgradable covers raised
 * levels and free slots, CanRaise only the levels. Selecting an aircraft also starts the timer
 * that repeats the notification.
 */
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Highlights;

/// <summary>
/// What the player can do for the selected aircraft: upgrade a part, fit an upgraded one, or fill a slot. Upgrades end by the clock, so
/// this is checked every few seconds while an aircraft is selected.
/// </summary>
public sealed class ZHighlight_Hangar_Upgradable : ZHighlight
{
    public const string NODE_KEY_HANGAR_UPGRADE_TYPE = "Hangar.Upgrade.{0}";
    public const string NODE_KEY_HANGAR_UPGRADE_CD_COMPLETE = "Hangar.Upgrade.CD.Complete.{0}";

    private const int CheckSeconds = 3;
    private const int First = UIHangarAircraftUpgradeWindow.EQUIP_MIN_LEVEL, Last = UIHangarAircraftUpgradeWindow.EQUIP_MAX_LEVEL;

    private readonly List<string> _keys = [];
    private Timer? _refreshTimer = Timer.Manager.CreateTimer();
    private Kind _curViewingType;
    private int _curViewingLevel;
    private long _aircraftEntityID;
    private ZAircraftData? _checkingAircraftData;

    protected override Task OnRegister()
    {
        Group("Hangar.Upgrade");
        foreach (Kind part in ZAircraftData.Parts)
            Add(Key(NODE_KEY_HANGAR_UPGRADE_TYPE, (int)part), "Hangar.Upgrade", () => IsAnyUpgradable(part, First, Last));
        for (int i = First; i <= Last; i++)
        {
            // The lambda needs its own copy: a captured i would be shared by all rounds and stand
            // past Last when the checkers run.
            int level = i;
            Add(Key(NODE_KEY_HANGAR_UPGRADE_CD_COMPLETE, level), "", () => IsWorkDone(level));
        }

        // At the first level the range runs from First to First - 1, which is empty and gives
        // false.
        Add("Hangar.Upgrade.LeftArrow", "", () => IsAnyUpgradable(_curViewingType, First, _curViewingLevel - 1));
        Add("Hangar.Upgrade.RightArrow", "", () => IsAnyUpgradable(_curViewingType, _curViewingLevel + 1, Last));
        Add("Hangar.Upgrade.Item", "", () => _curViewingLevel == Last && IsAnyUpgradable(_curViewingType, Last, Last));

        // The same without the slots: an arrow means a higher level, and a plus means a module that fits.
        Group("Hangar.Raise");
        foreach (Kind part in ZAircraftData.Parts)
            Add(Key("Hangar.Raise.{0}", (int)part), "Hangar.Raise", () => CanRaise(part, First, Last));
        Add("Hangar.Raise.LeftArrow", "", () => CanRaise(_curViewingType, First, _curViewingLevel - 1));
        Add("Hangar.Raise.RightArrow", "", () => CanRaise(_curViewingType, _curViewingLevel + 1, Last));
        // True when a slot can be filled but no part can be raised, so it excludes the raise
        // badges.
        Add("Hangar.OnlyFit", "", () => !ZAircraftData.Parts.Any(part => CanRaise(part, First, Last))
            && ZAircraftData.Parts.Any(part => IsAnyUpgradable(part, First, Last)));

        Listen(EGameEvent.RESOURCE_CHANGED, StatusChanged);
        // Looks the aircraft up again under the same ID, so that the checkers don't work with the
        // data from before the fitting.
        Listen(EGameEvent.AIRCRAFT_SLOT_IN, () => Look(_aircraftEntityID));
        Listen<ZentorEventHangarAircraftSelectedArgs>(EGameEvent.HANGAR_AIRCRAFT_SELECTED, args =>
        {
            // Must come before CheckLater, which decides by the data that Look fetches.
            Look(args.AircraftEntityID);
            CheckLater();
        });
        Listen<ZentorEventHangarUpgradeViewingChangedArgs>(EGameEvent.HANGAR_UPGRADE_VIEWING_CHANGED, args =>
        {
            _curViewingType = (Kind)args.ViewingType;
            _curViewingLevel = args.ViewingLevel;
            StatusChanged();
        });
        return Task.CompletedTask;
    }

    protected override void OnUnregister() => Timer.Manager.DestroyTimer(ref _refreshTimer);

    /// <summary>
    /// Registers through here so that the key gets into _keys; a node made with Count alone would
    /// be missed by StatusChanged.
    /// </summary>
    private void Add(string key, string parent, Func<bool> checker)
    {
        _keys.Add(key);
        Count(key, parent, checker);
    }

    private void Look(long aircraftEntityID)
    {
        _aircraftEntityID = aircraftEntityID;
        _checkingAircraftData = ZUtility.GetAircraftData(aircraftEntityID);
        StatusChanged();
    }

    private void StatusChanged() => _keys.ForEach(Notify);

    /// <summary>
    /// Without aircraft data all checkers give false, so there is nothing to repeat and the timer
    /// stops.
    /// </summary>
    private void CheckLater()
    {
        if (_checkingAircraftData == null)
            _refreshTimer?.StopTimer();
        else
            _refreshTimer?.StartTimer(CheckSeconds, repeat: true, (_, _) => StatusChanged());
    }

    private bool IsAnyUpgradable(Kind part, int from, int to)
    {
        // Besides answering for empty ranges, this guards the call below: Enumerable.Range throws
        // on a negative count, as from 5 to 3 would give -1.
        if (_checkingAircraftData is not { } aircraft || from > to)
            return false;
        if (CanRaise(part, from, to))
            return true;
        var slots = new AircraftSlots(aircraft);
        // The second argument is a count, not an end: levels 2 to 4 become Range(2, 3).
        return Enumerable.Range(from, to - from + 1).Any(level => slots.FreeAndFillable(part, level).Any());
    }

    /// <summary>True when the part's next level is one of these and can be reached now.</summary>
    private bool CanRaise(Kind part, int from, int to) =>
        _checkingAircraftData is { } aircraft && aircraft.GetEquipmentLevel(part) is var now
        && now + 1 >= from && now + 1 <= to && aircraft.IsEquipmentUnlocked(part, now + 1, out _) && CanPay(aircraft, part, now);

    /// <summary>Only upgrades for coins count: the badge must not lead players to spend stones.</summary>
    private static bool CanPay(ZAircraftData aircraft, Kind part, int now)
    {
        // Above 0, work on this part has already been started, so its readiness alone decides and
        // no price is checked.
        if (aircraft.GetEquipmentUpgradeCD(part) > 0)
            return aircraft.IsEquipmentReady(part);
        // The costs are read from the row of the level that the part has now, not of the one it
        // would reach.
        EquipmentLV? row = aircraft.GetEquipmentLvInfo(part, now);
        // Timed work is tried first; if it can't be paid, the cost below may still allow the
        // upgrade.
        if (row?.CDU is { } work && ZUtility.GetGiveCostData(work.GiveID)?.Item is { } timed
            && Owns(ZDefine.ITEM_COIN, timed.GetValueOrDefault(ZDefine.ITEM_COIN)))
        {
            return true;
        }

        // A cost that contains stones is refused in whichever entry they stand. Otherwise the
        // first entry must be covered.
        return row is { UR: not 0 } && ZUtility.GetGiveCostData(row.UR)?.Item is { Count: > 0 } paid
            && !paid.ContainsKey(ZDefine.ITEM_STONE) && Owns(paid.GetAt(0).Key, paid.GetAt(0).Value);
    }

    private static bool Owns(long item, long amount) => ZItemManager.Instance.GetOwnedItemCount(item) >= amount;

    /// <summary>
    /// Work always leads to the next level: with the viewed part at level 3 and its work ready,
    /// only the node of level 4 is marked.
    /// </summary>
    private bool IsWorkDone(int level) =>
        _checkingAircraftData is { } aircraft && aircraft.GetEquipmentLevel(_curViewingType) + 1 == level
        && aircraft.IsEquipmentReady(_curViewingType);
}
