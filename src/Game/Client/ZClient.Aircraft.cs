/*
 * Sends the lobby requests that concern aircraft, their components and their skins. Simple trades
 * go through Trade, which takes the analytics snapshot, sends the request and raises the events.
 * Methods that log more, or choose the analytics source by case, spell out the same steps:
 * snapshot, request, events, then resource flow. A refused request raises no events here, and its
 * answer is still returned, so callers must check Succeed.
 */
using Zentor.Core;
using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using CurrencyUse = Zentor.Game.Platform.QVAnalytics.CurrencyUseSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;
using ResourceUse = Zentor.Game.Platform.QVAnalytics.ResourceUseSourceType;

namespace Zentor.Game.Client;

// The player's aircraft: bought, sold, taken apart, fitted out and painted.
public sealed partial class ZClient
{
    /// <param name="aircraftDesignID">Design id of the aircraft.</param>
    /// <param name="costItemType">1 for coins, 2 for stones.</param>
    public Task<NetAirplaneBuyAck> AirplaneBuy(long aircraftDesignID, int costItemType) => Trade(
        () => Lobby.AirplaneBuy(new NetAirplaneBuy(GetHeader(), aircraftDesignID, costItemType)),
        cuType: CurrencyUse.Purchase_Plane, rcType: ResourceCollect.Purchase,
        events: [new ZentorEventAircraftEntiyChangedArgs(), new ZentorEventAircraftPurchasedArgs()]);

    /// <summary>
    /// Sells the aircraft with these entity ids in a single request and returns the server's
    /// answer, which holds the total price.
    /// </summary>
    public async Task<NetAirplaneSellingAck> SellingAirplane(long[] _AirplaneEntityIDList)
    {
        // Only for the log. Each id gets a leading space: 12 and 15 give " 12 15".
        string ids = string.Concat(_AirplaneEntityIDList.Select(id => $" {id}"));
        if (_AirplaneEntityIDList.Length == 0)
        {
            Log(LogLevel.Error, $"SellingAirplane , AccountID: {_AccountID}, no Entity error");
            // An empty list isn't sent. The caller gets an answer of the usual type that carries
            // an error code, so it needs no special case.
            return WireCodec<NetAirplaneSellingAck>.Empty(new NetResult(RESULT.ERROR_UNKNOWN, 0, "", 0));
        }

        Log($"SellingAirplane , AccountID: {_AccountID}, str_AirplaneEntityIDs: {ids}");
        // Must come before the request: LogResourceFlow logs the difference from this snapshot,
        // and afterwards the old amounts would be gone.
        QVAnalytics.MakeAccountSnapshot();
        // The header is built within the lambda, so each call of it gets a new one.
        NetAirplaneSellingAck ack = await Try(() => Lobby.SellingAirplane(new NetAirplaneSelling(GetHeader(), _AirplaneEntityIDList)));
        Log($"SellingAirplane: {ids}... {ack.TotalSellingPrice}");
        if (ack.Succeed())
        {
            // Resources are announced before the aircraft, the order that Trade keeps too.
            SendResourceEvents();
            new ZentorEventAircraftEntiyChangedArgs().SendEvent();
            // A sale counts twice: as currency gained and as a resource used up.
            QVAnalytics.LogResourceFlow(CurrencyCollect.Selling_Plane, ruType: ResourceUse.Sell);
        }

        return ack;
    }

    /// <summary>Takes aircraft apart for their parts.</summary>
    public async Task<NetAirplaneDecomposeAck> DecomposeAirplane(long[] _AirplaneEntityIDList)
    {
        string ids = string.Concat(_AirplaneEntityIDList.Select(id => $" {id}"));
        // As in SellingAirplane, an empty list is answered here with an error and without a
        // request.
        if (_AirplaneEntityIDList.Length == 0)
        {
            Log(LogLevel.Error, $"DecomposeAirplane , AccountID: {_AccountID}, no Entity error");
            return WireCodec<NetAirplaneDecomposeAck>.Empty(new NetResult(RESULT.ERROR_UNKNOWN, 0, "", 0));
        }

        Log($"DecomposeAirplane , AccountID: {_AccountID}, str_AirplaneEntityIDs: {ids}");
        QVAnalytics.MakeAccountSnapshot();
        NetAirplaneDecomposeAck ack =
            await Try(() => Lobby.DecomposeAirplane(new NetAirplaneDecompose(GetHeader(), _AirplaneEntityIDList)));
        Log($"DecomposeAirplane: {ids}");
        if (ack.Succeed())
        {
            // One entry per reward, as combined id and number, each on a line of its own.
            Log(string.Concat(ack.DecomposeReward.Select(reward => $" rewwarditem[{reward.cid.CombinedID}:{reward.num}] \n")));
            SendResourceEvents();
            new ZentorEventAircraftEntiyChangedArgs().SendEvent();
            // Logged from three sides: currency spent on dismantling, parts gained and aircraft
            // used up.
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Dismantle_Plane,
                rcType: ResourceCollect.Dismantle_Plane, ruType: ResourceUse.Dismantle);
        }

        return ack;
    }

    /// <summary>Puts a component into an aircraft.</summary>
    public Task<NetAirplaneSlotInAck> AirplaneSlotIn(
        long _aircraftCoreID, long _itemCoreID, EAirplaneEquipmentType _EquipType, int _level) =>
        Trade(
            () => Lobby.AirplaneSlotIn(new NetAirplaneSlotIn(GetHeader(), _aircraftCoreID, _itemCoreID, _EquipType, _level)),
            ruType: ResourceUse.Equip, events: [new ZentorEventAircraftSlotInArgs()]);

    /// <summary>
    /// Takes a component out. It is named by part, level, rarity and index, whereas AirplaneSlotIn
    /// takes the item's id. Trade announces the changed resources; unlike slotting in, no event of
    /// its own follows. Analytics books the currency spent under the same source as dismantling an
    /// aircraft.
    /// </summary>
    public Task<NetAirplaneSlotOutAck> AirplaneSlotOut(
        long _aircraftCoreID, EAirplaneEquipmentType _EquipType, int _level, int _rarity, int _index) =>
        Trade(
            () => Lobby.AirplaneSlotOut(new NetAirplaneSlotOut(GetHeader(), _aircraftCoreID, _EquipType, _level, _rarity, _index)),
            cuType: CurrencyUse.Dismantle_Plane, rcType: ResourceCollect.Unequip);

    /// <param name="aircraftEntityID">The aircraft.</param>
    /// <param name="equipType">Which of its parts.</param>
    /// <param name="upMode">Whether the player waits for the upgrade or pays to finish it.</param>
    public async Task<NetAirplaneEquipUpgradeAck> AirplaneEquipUpgrade(
        long aircraftEntityID, EAirplaneEquipmentType equipType, EEquipUpMode upMode)
    {
        // The caller sets this key, for one request, when it pays to finish an upgrade that is already running.
        bool isSpeedUp = GameData.GetAndRemoveData(ZDefine.KEY_LOG_SPEEDUP_EQUIPMENT_UPGRADE, false);
        QVAnalytics.MakeAccountSnapshot();
        NetAirplaneEquipUpgradeAck ack = await Try(() => Lobby.AirplaneEquipUpgrade(
            new NetAirplaneEquipUpgrade(GetHeader(), aircraftEntityID, equipType, upMode)));
        // Only the resource events are sent here, so a view that shows the part's level can't rely
        // on an aircraft event from this method.
        if (ack.Succeed())
        {
            SendResourceEvents();
            // Three cases for analytics. With CD it is a plain upgrade, and isSpeedUp has no
            // effect, though its key was removed above. In another mode, isSpeedUp tells finishing
            // a running upgrade from paying for a new one, and a resource use is logged as well.
            if (upMode == EEquipUpMode.CD)
                QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Upgrade_Plane_Equipment);
            else
                QVAnalytics.LogResourceFlow(
                    cuType: isSpeedUp ? CurrencyUse.Upgrade_Plane_Equipment_Speedup : CurrencyUse.Upgrade_Plane_Equipment_Paid,
                    ruType: ResourceUse.Equip);
        }

        return ack;
    }

    /// <param name="airplaneSkinID">The skin's design id.</param>
    /// <param name="currencyType">1 for coins, 2 for stones.</param>
    public async Task<NetAirplaneSkinBuyAck> AirplaneSkinBuy(long airplaneSkinID, int currencyType)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetAirplaneSkinBuyAck ack =
            await Try(() => Lobby.AirplaneSkinBuy(new NetAirplaneSkinBuy(GetHeader(), airplaneSkinID, currencyType)));
        // The same steps as in Trade, with a log line before the events.
        if (ack.Succeed())
        {
            Log($"AirplaneSkinID: {airplaneSkinID}, CurrencyType: {currencyType}");
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Purchase_Skin, rcType: ResourceCollect.Purchase);
        }

        return ack;
    }

    /// <summary>
    /// Paints an aircraft, given by entity id, with a skin, given by design id. This method takes
    /// no snapshot, sends no events and logs no resource flow; a caller that shows the aircraft has
    /// to act on the answer itself.
    /// </summary>
    public async Task<NetAirplaneSkinPaintAck> AirplaneSkinPaint(long airEntityID, long airplaneSkinID)
    {
        NetAirplaneSkinPaintAck ack =
            await Try(() => Lobby.AirplaneSkinPaint(new NetAirplaneSkinPaint(GetHeader(), airEntityID, airplaneSkinID)));
        if (ack.Succeed())
            Log($"AirplaneEntityID: {airEntityID}, AirplaneSkinID: {airplaneSkinID}");
        return ack;
    }
}
