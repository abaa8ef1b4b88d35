/*
 * Handles the errands around the campaign that Visit and Fly call on. VisitHarbour runs once at
 * the start of a visit, and CollectPass again at its end for what the flights have earned. Events
 * gives Fly its candidates after the new campaign stages, and Race comes before all of them. Most
 * requests go through line.Try, whose refusal just ends a loop or is passed over, so the servers
 * decide what is possible.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Month;

/// <summary>Everything but the campaign: the season's missions, the shop, the bar, the events and the arena.</summary>
internal sealed partial class MonthPlayer
{
    /// <summary>
    /// Compared with the balance before each parcel, not after it: with 400 one more is bought, and
    /// the balance may then be lower.
    /// </summary>
    private const int Reserve = 400; // duskstone kept for the next aircraft
    private const int RacesADay = 5;

    /// <summary>
    /// The server's day of the last race, counted from the epoch. The 0 at the start matches no
    /// day, since Race gives up on 0 before it compares.
    /// </summary>
    private long _today;
    private int _racesToday;

    /// <summary>In the arena's races, since it was emptied last.</summary>
    public List<int> RacePlaces { get; } = [];

    public int ArenaRank => Account.PVPRank;

    private void VisitHarbour()
    {
        CollectPass();
        VisitShop();
        VisitBar();
    }

    private void CollectPass()
    {
        // Asked first, so that the season is looked up in the store after the servers have
        // answered.
        line.Try<NetSeasonInfo, NetSeasonInfoAck>(new(Header));
        if (line.Store.getCoreObject<Season>(Season.Category, Account.SeasonID) is not { } season)
            return;
        foreach (IReadOnlyList<CoreID>? missions in (IReadOnlyList<CoreID>?[])[season.DG, season.WG, season.SG])
        {
            long[] done = [.. line.All<MissionEntity>(missions).Where(IsDone).Select(mission => mission.SerialNumber)];
            if (done.Length > 0)
                line.Try<NetGetMissionReward, NetGetMissionRewardAck>(new(Header, done));
        }

        // The pass comes after the missions, so that whatever their rewards add to it is already
        // counted.
        long pass = design.SeasonSetting.GetValueOrDefault(season.Template)?.ElitePassID ?? 0;
        // Only a reply with exactly one pass matches. With TopIndex 7 and FreeRStep 5 there is
        // something to collect; with 7 and 7 there isn't.
        if (line.Ask<NetGetAccPassInfo, NetGetAccPassInfoAck>(new(Header, [pass])).PassList is [{ } track]
            && track.TopIndex > track.FreeRStep)
        {
            line.Try<NetObtainPassRewards, NetObtainPassRewardsAck>(new(Header, pass, 0, track.TopIndex));
        }

        // A mission without an event type or a design row is never done. Otherwise reaching the
        // number is enough: 3 of 3 counts.
        bool IsDone(MissionEntity mission) =>
            mission.EventType != 0 && design.SeasonMission.GetValueOrDefault(mission.Template) is { } row
            && mission.Value >= row.MissionNumber;
    }

    /// <summary>Takes free goods, uses tickets, and opens the best parcel when there is duskstone to spare.</summary>
    private void VisitShop()
    {
        foreach (SShop shop in line.Ask<NetGetShops, NetGetShopsAck>(new(Header, true, 0)).Shops ?? [])
            foreach (SShopItem offer in (shop.items ?? [])
                .Where(offer => offer.num > 0 && IsFree(design.ShopItem.GetValueOrDefault(offer.id)?.GiveID ?? 0)))
            {
                if (line.Try<NetBuyShopItem, NetBuyShopItemAck>(new(Header, shop.id, offer.id, 1)))
                    Bought.Add("a gift of the shop");
            }

        foreach (long parcel in design.Gacha.Keys)
            while (line.Try<NetGachapon, NetGachaponAck>(new(Header, parcel, EGachaType.EGachaType_Free)))
                Bought.Add("a free parcel");
        // The lowest id stands for the best parcel.
        long best = design.Gacha.Keys.Min();
        while (Account.Stone >= Reserve && line.Try<NetGachapon, NetGachaponAck>(new(Header, best, EGachaType.EGachaType_General)))
            Bought.Add("a parcel");
    }

    /// <summary>
    /// An unknown row isn't free, and neither is one with a single cost other than 0. A row with no
    /// costs at all is.
    /// </summary>
    private bool IsFree(long give) => design.Give.GetValueOrDefault(give) is { } row && row.GiveCostID.All(cost => cost == 0);

    /// <summary>Gives free drinks only, since coins are for parts. Pilots who haven't joined come first.</summary>
    private void VisitBar()
    {
        line.Try<NetBarFreeShotGet, NetBarFreeShotGetAck>(new(Header));
        long[] guests =
            line.Ask<NetBarWingmanList, NetBarWingmanListAck>(new(Header, EBarWingmanListType.BarWingmanListType_Get)).WingmanList ?? [];
        // Pilots not yet known count as 0 stars and so come first. The order is fixed when the
        // loop begins, though stars change during it.
        foreach (long guest in guests.OrderBy(guest => Known(guest)?.Star ?? 0))
        {
            bool stranger = (Known(guest)?.Star ?? 0) == 0;
            while (Account.BarFreeShot > 0
                && line.Try<NetBarGiveSTU, NetBarGiveSTUAck>(
                    new(Header, Known(guest)?.ID ?? new CoreID("Wingman", guest), new CoreID("Item", ZDefine.ITEM_BAR_FREE_SHOT))))
            {
                // Looks the pilot up again after each drink, because the drink may be what made
                // them join. Clearing the flag notes a pilot only once.
                if (stranger && Known(guest)?.Star > 0)
                {
                    Bought.Add("a pilot");
                    stranger = false;
                }
            }
        }

        WingmanEntity? Known(long pilot) =>
            line.All<WingmanEntity>(Account.WingmanBackpack).FirstOrDefault(known => known.Template == pilot);
    }

    /// <summary>The open events, best paid first.</summary>
    private IEnumerable<long> Events() =>
        (line.Ask<NetOpenActivities, NetOpenActivitiesAck>(new(Header)).ActivityInfoList ?? [])
            .SelectMany(activity =>
                design.Activity.GetValueOrDefault(activity.ActivityID)?.ActivityType?.StageEnable?.ID ?? (IEnumerable<long>)[])
            .Where(stage => design.Stages[stage].SubType != StageSubType.Unlimited)
            .OrderByDescending(stage => stage);

    /// <summary>One race, if there is one left that it wants today. The place follows from the rivals' traces.</summary>
    private bool Race(AirplaneEntity[] fleet)
    {
        // Whole days of server time, or 0 if the request fails or no arena is open.
        long today = line.Ask<NetPVPInfo, NetPVPInfoAck>(new(Header))
            is { Result: { ResponseCode: RESULT.SUCCEED, ServerTS: var now }, PVP_id: not 0 }
            ? now / 86400
            : 0;
        if (today == 0 || (today == _today && _racesToday >= RacesADay))
            return false;
        // Counted before a course is found, so an attempt that finds none uses up one of the day's
        // races too. On a new day the count restarts at 1.
        _racesToday = today == _today ? _racesToday + 1 : 1;
        _today = today;
        NetPVPInfoAck arena = line.Ask<NetPVPInfo, NetPVPInfoAck>(new(Header));
        (long[] places, long[] pilots, Fleet kept) = Places(fleet);
        long[] courses = [.. design.Stages.Where(stage => stage.Value.SubType == StageSubType.Pvp).Select(stage => stage.Key)];
        // The team chosen for the first course flies whichever course is open. Choose also sends
        // it as the main fleet.
        RealFleet team = Choose(courses[0]);
        // The arena's fleet is sent before entering, with the equipment and skills that the main
        // fleet had.
        line.Try<NetPVPFleetChange, NetPVPFleetChangeAck>(new(Header,
            [new FleetPVP_t(fleet[0].SerialNumber, kept.LeaderEquipment, kept.LeaderS1, kept.LeaderS2,
                places, pilots, team.Might, 0, new long[places.Length], new long[places.Length])]));
        foreach (long course in courses)
        {
            NetPVPStageEnterAck start = line.Ask<NetPVPStageEnter, NetPVPStageEnterAck>(new(Header, course, arena.PVP_id, 0, []));
            if (start.Result.ResponseCode != RESULT.SUCCEED)
                continue; // not today's course
            // Flights grows after each race, so the next one gets another seed and isn't answered
            // from the remembered flights.
            FlownFlights.Flown flown = flights.Fly(course, team, luck + Flights);
            // Two faster rivals give place 3. A rival with an equal time isn't ahead, and one
            // whose trace can't be read doesn't count. After a lost flight every readable rival is
            // ahead.
            int place = 1 + (start.OpponentList ?? []).Count(rival => FlownFlights.IsFaster(rival.GameData, flown));
            RacePlaces.Add(place);
            Flights++;
            line.Try<NetPVPStageResult, NetPVPStageResultAck>(new(Header with { JsonData = flown.Header }, course, 0,
                flown.Reputation, flown.Grade1, flown.Grade2, flown.Grade3, flown.Kills, flown.Mileage, place, flown.Trace));
            for (int chest = 0; chest < 3; chest++)
                line.Try<NetPVPStarReward, NetPVPStarRewardAck>(new(Header, chest));
            line.Try<NetPVPDailyReward, NetPVPDailyRewardAck>(new(Header));
            // One race for each call: true makes Visit charge the time of a flight, while false
            // lets Fly look for a stage.
            return true;
        }

        return false;
    }
}
