/*
 * Raises one part of an aircraft by a level, either now or after a timer. A part has a level and
 * an end time, and the end time decides the way: if one is set, the request finishes that upgrade,
 * otherwise it pays for a new one or starts its timer. Finish is the only place where the level
 * rises, so a timer that has run out changes nothing until the client asks again.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Upgrades an aircraft's part: for coins after a wait, at once for the other price; stones end a running wait.</summary>
public sealed class AirplaneEquipUpgradeHandler(AllDataSheet design, Parts parts, Trades trades, Deeds deeds, GameClock clock)
    : IPlayerHandler<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>
{
    /// <summary>
    /// Marks a part without a timer. A past end time is something else: that upgrade is paid for
    /// and waits to be finished.
    /// </summary>
    private const int NoEnd = -1;

    public RESULT Handle(Player player, NetAirplaneEquipUpgrade request, ref NetAirplaneEquipUpgradeAck ack)
    {
        if (request.EquipType is < 0 or >= EAirplaneEquipmentType.EAirplaneEquipmentTypeMax
            || request.UpgradeMode is not (EEquipUpMode.Pay or EEquipUpMode.CD))
        {
            return RESULT.ERROR_INVALID_PARAM;
        }

        if (player.Find<AirplaneEntity>(request.AirplaneID) is not { } aircraft)
            return RESULT.ERROR_INVALID_ENTITY;
        IList<EquipmentLV> track = parts.RowOf(aircraft).TrackOf(request.EquipType);
        int level = aircraft.LevelOf(request.EquipType), end = aircraft.EndOf(request.EquipType);
        if (level >= track.Count)
            return RESULT.ERROR_MAX_LEVEL;
        // Levels count from 1, and a row holds the price of leaving its level: level 1 reads
        // track[0]. With 5 rows, level 5 is the last and was refused above.
        EquipmentLV present = track[level - 1];
        // Only the paying mode may cut a running timer short.
        if (request.UpgradeMode == EEquipUpMode.CD && end > clock.Now)
            return RESULT.ERROR_STILL_CD;

        if (!parts.IsNextOpen(aircraft, present))
            return RESULT.ERROR_NO_UNLOCK;

        if (end != NoEnd) // it runs, or waits to be taken over
        {
            // With 61 left and a SecondStone of 60, 2 stones are due, as a started unit counts in
            // full. After the end it's 0 and the level is free, since the coins were taken at the
            // start.
            var stones = new Dictionary<long, int>
            {
                [ZDefine.ITEM_STONE] = (int)Math.Ceiling(Math.Max(0, end - clock.Now) / (double)design.GameConfigs.SecondStone),
            };
            return Finish(player, aircraft, request.EquipType, stones);
        }

        // A UR of 0 means that this level can't be bought at once.
        if (request.UpgradeMode == EEquipUpMode.Pay)
            return present.UR == 0 ? RESULT.ERROR_UNAVAILABLE : Finish(player, aircraft, request.EquipType, trades.CostOf(present.UR));

        if (present.CDU is not { } timed)
            return RESULT.ERROR_UNAVAILABLE;
        Dictionary<long, int>? cost = trades.CostOf(timed.GiveID);
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        trades.Pay(player, cost!);
        // The level stays as it is here; only the timer starts.
        aircraft.SetEnd(request.EquipType, (int)Math.Min(clock.Now + timed.Time, int.MaxValue)); // from 2038 on it's done at once
        return RESULT.SUCCEED;
    }

    /// <summary>
    /// Both ways to a higher level end here. Nothing changes if the player can't pay.
    /// </summary>
    private RESULT Finish(Player player, AirplaneEntity aircraft, EAirplaneEquipmentType part, Dictionary<long, int>? cost)
    {
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        trades.Pay(player, cost!);
        aircraft.SetLevel(part, aircraft.LevelOf(part) + 1);
        // Without this the next request would take the old end time for a finished wait and raise
        // the level for nothing.
        aircraft.SetEnd(part, NoEnd);
        deeds.Add(player, MissisonConditionType.MairplaneUpgrade, 1);
        Airplane row = parts.RowOf(aircraft);
        // The new level is already set, so the upgrade that completes the last part counts.
        if (Enumerable.Range(0, AirplaneParts.Kinds).Cast<EAirplaneEquipmentType>()
            .All(kind => aircraft.LevelOf(kind) >= row.TrackOf(kind).Count))
        {
            deeds.Add(player, UnlockType.CatOneofCase.FullyUpgraded, 1);
        }

        return RESULT.SUCCEED;
    }
}
