using Zentor.Battle;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Month;

/// <summary>
/// Plays by rules against the real servers: collects all rewards, sends idle aircraft on
/// errands, trains its pilots, buys the next aircraft, upgrades the cheapest part, and flies
/// the easiest new stage, or else the best paid one. It returns to a lost stage with better parts.
/// </summary>
/// <param name="pass">Moves the servers' time on while it flies.</param>
/// <param name="luck">Seed of its battles.</param>
internal sealed partial class MonthPlayer(ServerLine line, AllDataSheet design, FlownFlights flights, Action<TimeSpan> pass, int luck)
{
    /// <summary>Seconds for one flight with formation, result and loading.</summary>
    public const int SecondsPerFlight = 110;

    private const int PlacesInFleet = 5;
    private const double GoodParts = 3.5; // good enough to put coins aside, unless a flight was lost
    private const double Enough = 0.85; // of the might that a stage asks for: below it the fleet's window shows red
    private const int BetterBy = 4; // levels of parts, all aircraft together, before it tries a lost flight again

    private static readonly EAirplaneEquipmentType[] _parts = [.. Enumerable.Range(0, 6).Select(part => (EAirplaneEquipmentType)part)];

    private readonly HashSet<long> _won = [];
    private readonly long[] _campaign = [.. BattleData.Campaign(design).OrderBy(stage => design.Stages[stage].DefaultPower)];
    private readonly Dictionary<long, int> _lostWith = []; // the levels of its parts then
    private bool _wantsParts;

    /// <summary>Since it was emptied last.</summary>
    public List<string> Bought { get; } = [];

    public int Flights { get; private set; }

    public int Lost { get; private set; }

    /// <summary>A line for each flight of the campaign that was new or tried again. Since it was emptied last.</summary>
    public List<string> Diary { get; } = [];

    /// <summary>The fleet of each of these flights.</summary>
    public List<RealFleet> Tried { get; } = [];

    /// <summary>The stage of the campaign that it flew last.</summary>
    public long LastStage { get; private set; }

    /// <summary>Level of the season's pass.</summary>
    public int PassLevel => Account.SeasonLV;

    /// <param name="difficulty">1 to 3.</param>
    public int Won(int difficulty) => _won.Count(stage => stage / 100 % 100 == difficulty);

    public double Parts => Fleet().Take(3).SelectMany(aircraft => _parts.Select(part => aircraft.LevelOf(part))).Average();

    public IReadOnlyList<AirplaneEntity> Aircraft =>
        [.. line.All<AirplaneEntity>(Account.AirplaneBackpack).Where(aircraft => aircraft.Template != 0)];

    private Account Account => line.Account;

    private NetHeader Header => line.Header;

    public void Visit(int seconds)
    {
        Collect();
        VisitHarbour();
        Train();
        Spend();
        for (int left = seconds; left >= SecondsPerFlight && Fly(); left -= SecondsPerFlight)
        {
            pass(TimeSpan.FromSeconds(SecondsPerFlight));
            Spend();
        }

        HearStories();
        SendOnErrands();
        Collect(); // what the flights have earned: tomorrow there are new tasks
        CollectPass();
    }

    /// <summary>Aircraft that it wants and can't pay yet.</summary>
    public string Wish() =>
        string.Join(", ", ForSale().Select(offer => $"{NameOf(offer.ID)} for {offer.Price} {(offer.ForStones ? "duskstone" : "coins")}"));

    private void Collect()
    {
        line.Ask<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(Header, Account.SerialNumber));
        foreach (sACC_LB_REWARD_INFO board in
            line.Ask<NetLeaderboardGetRewardList, NetLeaderboardGetRewardListAck>(new(Header)).reward_info_list ?? [])
        {
            line.Try<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(new(Header, board.type, board.LB_ID));
        }

        line.Try<NetPVPDailyReward, NetPVPDailyRewardAck>(new(Header));
        line.Try<NetPVPExpiredReward, NetPVPExpiredRewardAck>(new(Header));
        if (!line.Try<NetGetLoginReward, NetGetLoginRewardAck>(new(Header, true)))
            line.Try<NetGetLoginReward, NetGetLoginRewardAck>(new(Header, false));
        long[] letters = [.. line.Ask<NetMailList, NetMailListAck>(new(Header, Account.SerialNumber, 0, 100, true)).Mails
            .Select(letter => letter.MailID)];
        if (letters.Length > 0)
            line.Try<NetReceiveMail, NetReceiveMailAck>(new(Header, Account.SerialNumber, letters));
        foreach (AchievementEntity medal in line.All<AchievementEntity>(Account.Achievements).Where(medal => medal.HasReward).ToArray())
            line.Try<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>(new(Header, medal.SerialNumber));
        while (line.Try<NetCommissionUpgrade, NetCommissionUpgradeAck>(new(Header)))
            Bought.Add("a rank");
    }

    /// <summary>The stories between the stages, each once.</summary>
    private void HearStories()
    {
        long[] stories = [.. design.Stages.Where(stage => stage.Value.SubType == StageSubType.Story).Select(stage => stage.Key)];
        foreach (StageStatus story in line.Ask<NetStageStatus, NetStageStatusAck>(new(Header, stories, 0)).StageStatusList ?? [])
            if (story is { Unlock: 1, Pass: false })
                line.Try<NetStageResult, NetStageResultAck>(
                    new(Header, story.Stage_id, EFleetType.EFleetType_FleetMain, 0, 0, 0, 0, 0, 0, 0));
    }

    private void SendOnErrands()
    {
        foreach (sDispatchMissionInfo done in line.Ask<NetDispatchMission, NetDispatchMissionAck>(new(Header)).Infos ?? [])
            line.Try<NetDispatchReward, NetDispatchRewardAck>(new(Header, done.Mission_CID));
        var idle = new Queue<long>(Aircraft.Select(aircraft => aircraft.SerialNumber));
        var pilots = new Queue<long>(line.All<WingmanEntity>(Account.WingmanBackpack).Select(pilot => pilot.SerialNumber));
        foreach (sDispatchMissionInfo offer in line.Ask<NetDispatchMission, NetDispatchMissionAck>(new(Header)).Infos ?? [])
        {
            int places = offer.Labels.Length;
            if (places == 0 || places > idle.Count || places > pilots.Count)
                continue;
            long[] aircraft = [.. idle.Take(places)], crew = [.. pilots.Take(places)];
            if (!line.Try<NetAcceptDispatchMission, NetAcceptDispatchMissionAck>(new(Header, offer.Mission_CID, aircraft, crew)))
                continue;
            for (int i = 0; i < places; i++)
            {
                idle.Dequeue();
                pilots.Dequeue();
            }
        }
    }

    private void Spend()
    {
        foreach (ItemEntity blueprint in line.All<ItemEntity>(Account.ItemBackpack)
            .Where(item => design.Items.GetValueOrDefault(item.Template)?.Type == ItemType.DesignDiagram).ToArray())
        {
            long built = design.Airplanes.First(aircraft => aircraft.Value.DesignDiagramID.Contains(blueprint.Template)).Key;
            if (!Aircraft.Any(aircraft => aircraft.Template == built)
                && line.Try<NetSynthesis, NetSynthesisAck>(new(Header, blueprint.SerialNumber)))
            {
                Bought.Add(NameOf(built));
            }
        }

        foreach ((long id, long price, bool forStones) in ForSale().ToArray())
            if ((forStones ? Account.Stone : Account.Coin) >= price
                && line.Try<NetAirplaneBuy, NetAirplaneBuyAck>(new(Header, id, forStones ? 2 : 1)))
            {
                Bought.Add(NameOf(id));
            }

        if (Parts >= GoodParts && !_wantsParts && ForSale().Any(offer => !offer.ForStones))
            return; // saves up for the next aircraft
        foreach (AirplaneEntity aircraft in StrongestFirst().Where(CanGrow).Take(PlacesInFleet).ToArray())
            foreach (EAirplaneEquipmentType part in _parts.OrderBy(part => aircraft.LevelOf(part)))
            {
                // Begins an upgrade, or takes over a finished one.
                line.Try<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(new(Header, aircraft.SerialNumber, part, EEquipUpMode.CD));
            }

        bool CanGrow(AirplaneEntity aircraft) =>
            _parts.Any(part => aircraft.LevelOf(part) < design.Airplanes[aircraft.Template].TrackOf(part).Count);
    }

    private bool Fly()
    {
        AirplaneEntity[] all = [.. Fleet()];
        long best = 0;
        RealFleet? fleet = null;
        if (Race(all))
            return true;
        int levels = all.Sum(aircraft => _parts.Sum(part => aircraft.LevelOf(part)));
        _wantsParts = _lostWith.Count > 0;
        foreach (long stage in _campaign.Where(IsNew).Concat(Events()).Concat(_campaign.Reverse().Where(_won.Contains)))
        {
            if (line.Ask<NetStageStatus, NetStageStatusAck>(new(Header, [stage], 0)).StageStatusList is not [{ Unlock: 1 }])
                continue;
            fleet = Choose(stage);
            if (IsNew(stage) && fleet.Might < Enough * design.Stages[stage].DefaultPower)
            {
                _wantsParts = true;
                continue;
            }

            if (!IsNew(stage) && !flights.Fly(stage, fleet).Won)
                continue;
            best = stage;
            break;
        }

        if (best == 0 || fleet == null)
            return false;
        if (!line.Try<NetStageEnter, NetStageEnterAck>(new(Header, best, EFleetType.EFleetType_FleetMain, 0)))
            return false; // no energy left

        Flights++;
        LastStage = _campaign.Contains(best) ? best : LastStage;
        FlownFlights.Flown flown = flights.Fly(best, fleet, IsNew(best) ? luck + Flights : 1);
        if (_campaign.Contains(best) && !_won.Contains(best))
        {
            Tried.Add(fleet);
            Diary.Add(FormattableString.Invariant(
                $"{best} {(flown.Won ? "won" : "lost"),-4} flight {Flights}, parts {Parts:0.0}, might {fleet.Might}/{design.Stages[best].DefaultPower}, {flown.Left:0%} left after {flown.Frames / FixedTime.FramesPerSecond} s"));
        }

        if (!flown.Won)
        {
            Lost++;
            _lostWith[best] = levels;
            return true;
        }

        _lostWith.Remove(best);
        if (line.Try<NetStageResult, NetStageResultAck>(
            new(Header with { JsonData = flown.Header }, best, EFleetType.EFleetType_FleetMain, 0,
                flown.Reputation, flown.Grade1, flown.Grade2, flown.Grade3, flown.Kills, flown.Mileage)))
        {
            if (_campaign.Contains(best))
                _won.Add(best);
        }

        return true;

        bool IsNew(long stage) =>
            _campaign.Contains(stage) && !_won.Contains(stage)
            && levels >= _lostWith.GetValueOrDefault(stage) + (_lostWith.ContainsKey(stage) ? BetterBy : 0);
    }

    /// <summary>Sends the strongest fleet for a stage to the servers, with all that it can carry.</summary>
    private RealFleet Choose(long stage)
    {
        AirplaneEntity[] fleet = FleetFor(stage);
        (long[] places, long[] pilots, Fleet kept) = Places(fleet);
        long[] skills = [.. (Account.SkillBackpack ?? []).Select(skill => skill.ID).Take(2), 0, 0];
        long equipment = (Account.SpEquipBackpack ?? []).Select(own => own.ID).FirstOrDefault(kept.LeaderEquipment);
        if (!Try(equipment, skills[0], skills[1]))
            Try(kept.LeaderEquipment, kept.LeaderS1, kept.LeaderS2); // the places for skills open later
        return RealFleet.Of(Account, design, stage);

        bool Try(long equipment, long first, long second) => line.Try<NetFleetChange, NetFleetChangeAck>(
            new(Header, EFleetType.EFleetType_FleetMain, [new Fleet_t(fleet[0].SerialNumber, equipment, first, second, places, pilots)]));
    }

    /// <summary>The wingmen's and supports' aircraft, their pilots, and the fleet whose equipment is kept.</summary>
    private (long[] Aircraft, long[] Pilots, Fleet Kept) Places(AirplaneEntity[] fleet)
    {
        long[] pilots = [.. line.All<WingmanEntity>(Account.WingmanBackpack)
            .Where(pilot => pilot.Star > 0).Select(pilot => pilot.SerialNumber).Take(fleet.Length - 1)];
        long[] empty = new long[PlacesInFleet - 1 - pilots.Length];
        long[] aircraft = [.. fleet.Skip(1).Take(pilots.Length).Select(one => one.SerialNumber)]; // one without a pilot can't take off
        return ([.. aircraft, .. empty], [.. pilots, .. empty], line.All<Fleet>(Account.FleetMain).First());
    }

    private IEnumerable<AirplaneEntity> Fleet() => StrongestFirst().Take(PlacesInFleet);

    /// <summary>The strongest that may fly in a stage: a chapter admits none of a higher tier.</summary>
    private AirplaneEntity[] FleetFor(long stage) =>
        [.. StrongestFirst()
            .Where(aircraft => Game.Rules.ZUtility.GetAvailableTierByStage(stage).Contains(design.Airplanes[aircraft.Template].Tier))
            .Take(PlacesInFleet)];

    private IEnumerable<AirplaneEntity> StrongestFirst() =>
        Aircraft.OrderByDescending(aircraft => design.Airplanes[aircraft.Template].Star * 2 + _parts.Sum(part => aircraft.LevelOf(part)))
            .ThenBy(aircraft => aircraft.Template);

    /// <summary>The cheapest aircraft that it lacks, for coins and for duskstone.</summary>
    private IEnumerable<(long ID, long Price, bool ForStones)> ForSale()
    {
        HashSet<long> owned = [.. Aircraft.Select(aircraft => aircraft.Template)];
        return design.Airplanes.Where(row => !owned.Contains(row.Key) && (row.Value.Coin > 0 || row.Value.Stone > 0))
            .Select(row => (row.Key, Price: row.Value.Coin > 0 ? row.Value.Coin : row.Value.Stone, ForStones: row.Value.Coin == 0))
            .GroupBy(offer => offer.ForStones).Select(offers => offers.MinBy(offer => offer.Price));
    }

    private string NameOf(long aircraft) => design.StringTable[design.Airplanes[aircraft].NameID].EnUs;
}
