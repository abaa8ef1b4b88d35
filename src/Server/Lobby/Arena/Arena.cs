using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// The arena's terms, which come round for ever. Each day the player's group is ranked by the points of its races, and the places
/// decide about tomorrow's rank. The last day of a term is for resting.
/// </summary>
public sealed class Arena(AllDataSheet design, Activities activities, Rivals rivals, GameClock clock)
{
    /// <summary>Seconds at the beginning of a day in which no races are flown: the judges count the day before.</summary>
    private const int TeaTime = 5 * 60;

    /// <summary>Usual reputation of a race, for the scores of invented rivals.</summary>
    private const int Reputation = 1250;

    /// <summary>
    /// How much the rivals in the player's group fly on their own, compared with
    /// others. Most of their score comes from races against the player.
    /// </summary>
    private const double GroupKeenness = 0.4;

    /// <summary>
    /// Races of a day in which a rival scores against the player: more than anybody can fly. Each one is counted anew whenever somebody
    /// looks at the group.
    /// </summary>
    private const int MostMet = 1000;

    /// <summary>Numbers for the chests of a day.</summary>
    private const int ChestsEach = 100;

    /// <param name="Row">The terms take turns with the rows, from the one on that the event names.</param>
    /// <param name="Began">The number of its first day.</param>
    /// <param name="Day">From 1.</param>
    public sealed record Term(long Id, PVPSetting Row, long Began, int Day, int SecondsLeft)
    {
        public bool IsRestDay => SecondsLeft <= GameClock.DaySeconds && Day > 1;
    }

    /// <param name="Rival">Null for the player.</param>
    public sealed record Place(int Rank, int Score, Rivals.Rival? Rival);

    /// <summary>The result of a finished day.</summary>
    /// <param name="Term">Id of the row of the day's term.</param>
    /// <param name="Rise">Ranks that the player rises: 2, 1 or 0.</param>
    /// <param name="MasterPlace">Place in the world; 0 below the top rank.</param>
    public sealed record Outcome(long Term, int RankFrom, int RankTo, int Rise, int MasterPlace);

    /// <summary>Null when the design has no arena.</summary>
    public Term? Current()
    {
        if (design.PVPSetting.Count == 0)
            return null;
        foreach ((_, Activity row, int left) in activities.Open())
        {
            if (row.ActivityType is not { PVPEnable: not 0 } kind)
                continue;
            long[] settings = [.. design.PVPSetting.Keys.Order()];
            Terms.Term? run = design.TermOf(row, clock.Now);
            long turn = Math.Max(0, Array.IndexOf(settings, kind.PVPEnable)) + (run?.Number ?? 0);
            long id = settings[(turn % settings.Length + settings.Length) % settings.Length];
            long began = clock.DayOf(run?.Began ?? row.StartDateTime?.ToUnixSeconds() ?? 0);
            return new Term(id, design.PVPSetting[id], began, (int)(clock.Day - began + 1), left);
        }

        return null;
    }

    /// <summary>Whether the player can fly now, or why not.</summary>
    public RESULT State(Player player) =>
        !IsOpenTo(player) ? RESULT.ERROR_PVP_TABLE_LOCKED
        : Current() is not { } term ? RESULT.ERROR_PVP_ID_NOT_FOUND
        : term.IsRestDay ? RESULT.ERROR_PVP_REST_DAY
        : TeaTimeLeft(term) > 0 ? RESULT.ERROR_PVP_TEA_TIME
        : RESULT.SUCCEED;

    /// <summary>Seconds until races are open. 0 on the first day of a term, which has no day before it to count.</summary>
    public long TeaTimeLeft(Term term) => term.Day == 1 ? 0 : Math.Max(0, TeaTime - SecondsToday);

    /// <summary>Takes the player into the running term, and closes the day and the term that are over.</summary>
    public void Enter(Player player)
    {
        if (!IsOpenTo(player) || (clock.IsLost && player.Account.PVPJoin != 0))
            return;
        Account account = player.Account;
        Records records = player.Records;
        Term? term = Current();
        if (account.PVPJoin != 0 && records[Record.ArenaDay] != clock.Day)
            CloseDay(player);
        if (account.PVPJoin != 0 && (term is null || !GameClock.IsSameTerm(records[Record.ArenaTerm], term.Began)))
            Leave(player);
        if (term is not null && account.PVPJoin == 0)
        {
            account.PVPJoin = term.Id;
            account.PVPRank = 1;
            account.PVPReceiveRank = 0;
            records[Record.ArenaTerm] = term.Began;
            records[Record.ArenaRaces] = 0;
        }

        if (account.PVPStarRefresh == clock.Tomorrow)
            return;
        records[Record.ArenaDay] = clock.Day;
        account.PVPStarRefresh = clock.Tomorrow;
    }

    public PVPRankSetting? RankOf(PVPSetting term, int rank) =>
        design.PVPRankSetting.GetValueOrDefault(term.RankID.ElementAtOrDefault(Math.Max(rank, 1) - 1));

    /// <summary>The course of the present period.</summary>
    public long StageOf(Player player, Term term)
    {
        if (RankOf(term.Row, player.Account.PVPRank) is not { StageID.Count: > 0 } rank)
            return 0;
        long period = (term.Day - 1) / Math.Max(1, design.GameConfigs.PVPStageChange);
        return rank.StageID[(int)(period % rank.StageID.Count)];
    }

    /// <summary>Books a race for the day on which it began: that day stays open until the player comes back to the arena.</summary>
    /// <param name="reputation">The place decides how much of it counts.</param>
    public void Book(Player player, int place, int reputation)
    {
        player.Account.PVPStar += design.GameConfigs.ArenaStarsOf(place);
        player.Records[Record.ArenaScore] += design.GameConfigs.ArenaPointsOf(place, reputation);
        player.Records[Record.ArenaRaces]++;
        player.Account.PVPGroup = OwnPlace(Group(player));
    }

    /// <summary>Notes the rivals of a race. They score for it, even if the player doesn't finish.</summary>
    public static void Meet(Player player, IEnumerable<SPVPGameData> field)
    {
        foreach (SPVPGameData rival in field)
            player.Records[Record.ArenaMet, rival.AccID] = Math.Min(player.Records[Record.ArenaMet, rival.AccID] + 1, MostMet);
    }

    /// <summary>The player's group, best first. Empty before the player's first race of a term.</summary>
    public Place[] Group(Player player) => Group(player, player.Records[Record.ArenaDay] == clock.Day ? DayPassed : 1);

    /// <summary>
    /// The best players of the world. A player of the top rank who flew today is included, however far below. On the day of rest nobody
    /// flies, and the results of the day before stay.
    /// </summary>
    public Place[] Masters(Player player, Term term) => term.IsRestDay
        ? Masters(player, term.Row, clock.Day - 1, 1, player.Records[Record.ArenaRestScore])
        : Masters(player, term.Row, player.Records[Record.ArenaDay],
            player.Records[Record.ArenaDay] == clock.Day ? DayPassed : 1, MasterScoreOf(player, term.Row));

    public static int OwnPlace(Place[] places) => places.FirstOrDefault(place => place.Rival is null)?.Rank ?? 0;

    /// <summary>
    /// A rival's place in the player's group or among the best of the world. For rivals in other groups it is made up.
    /// </summary>
    public int PlaceOf(Player player, Rivals.Rival rival) =>
        Group(player).Concat(Current() is { } term ? Masters(player, term) : [])
                .FirstOrDefault(place => place.Rival?.Number == rival.Number)?.Rank
        ?? 1 + Rivals.ChanceOf(rival.Number, clock.Day).Next((int)Math.Max(design.GameConfigs.PVPGroupNum, 1));

    /// <summary>The rivals in the player's group.</summary>
    public Rivals.Rival[] RivalsOf(Player player)
    {
        int rank = Math.Max(player.Account.PVPRank, 1), most = (int)Math.Max(design.GameConfigs.PVPGroupNum, 2) - 1;
        const int Spread = 2; // a few are stronger than the rank, a few weaker
        // A player who rose faster than his aircraft improved would always be last at the top.
        int middle = Math.Min(rank, rivals.Strongest - Spread);
        return rivals.Pick(Rivals.ChanceOf(player.Id, player.Records[Record.ArenaTerm], rank),
            most, i => middle + i % (2 * Spread + 1) - Spread);
    }

    /// <summary>The result of the last finished day; null when there is none or its reward was taken.</summary>
    public static Outcome? OutcomeOf(Player player) => player.Records[Record.ArenaRankFrom] == 0 ? null : new Outcome(
        player.Records[Record.ArenaOutcome], (int)player.Records[Record.ArenaRankFrom], (int)player.Records[Record.ArenaRankTo],
        (int)player.Records[Record.ArenaRise], (int)player.Records[Record.ArenaMaster]);

    /// <summary>Whether the day belongs to a finished term. Its reward then comes with the rest of that term's.</summary>
    public static bool IsOfPastTerm(Player player, Outcome day) => day.Term == player.Account.PVPExJoin;

    /// <summary>
    /// Removes the chests that the player left closed and returns them with their index. The caller gives the rewards.
    /// </summary>
    public static (int Chest, long Reward)[] TakeChests(Player player)
    {
        (long Id, long Reward)[] left = [.. player.Records.Of(Record.ArenaChest).OrderBy(chest => chest.Id)];
        foreach ((long id, _) in left)
            player.Records[Record.ArenaChest, id] = 0;
        return [.. left.Select(chest => ((int)(chest.Id % ChestsEach), chest.Reward))];
    }

    private long SecondsToday => GameClock.DaySeconds - (clock.Tomorrow - clock.Now);

    private double DayPassed => SecondsToday / (double)GameClock.DaySeconds;

    private bool IsOpenTo(Player player) =>
        !design.SystemUnlock.ContainsKey(ZDefine.SYSTEM_UNLOCK_ID_PVP)
        || player.Account.SystemUnlocks?.Any(open => open.ID == ZDefine.SYSTEM_UNLOCK_ID_PVP) == true;

    private void CloseDay(Player player)
    {
        Account account = player.Account;
        Records records = player.Records;
        bool isShownToday = records[Record.ArenaDay] == clock.Day - 1 && Current() is { IsRestDay: true }; // in the world ranking
        records[Record.ArenaRestScore] = 0;
        if (design.PVPSetting.GetValueOrDefault(account.PVPJoin) is { } term && records[Record.ArenaScore] > 0)
        {
            KeepChests(player, term);
            int place = OwnPlace(Group(player, 1));
            GameConfig config = design.GameConfigs;
            int rise = place <= config.PVPAdvance2LV ? 2 : place <= config.PVPAdvance2LV + config.PVPAdvance1LV ? 1 : 0;
            long masterScore = MasterScoreOf(player, term);
            records[Record.ArenaMaster] = OwnPlace(Masters(player, term, records[Record.ArenaDay], 1, masterScore));
            records[Record.ArenaRestScore] = isShownToday ? masterScore : 0;
            records[Record.ArenaOutcome] = account.PVPJoin;
            records[Record.ArenaRankFrom] = account.PVPRank;
            records[Record.ArenaRise] = rise;
            account.PVPRank = Math.Min(account.PVPRank + rise, Math.Max(term.RankID.Count, 1));
            records[Record.ArenaRankTo] = account.PVPRank;
        }

        records[Record.ArenaScore] = 0;
        foreach ((long rival, _) in isShownToday ? [] : records.Of(Record.ArenaMet).ToArray())
            records[Record.ArenaMet, rival] = 0;
        account.PVPStar = 0;
        account.PVPStarReceive = "";
        account.PVPGroup = 0;
    }

    /// <summary>Chests that were filled and not opened come with the next visit.</summary>
    private void KeepChests(Player player, PVPSetting term)
    {
        IList<StarRewardType> chests = RankOf(term, player.Account.PVPRank)?.StarReward ?? [];
        int[] taken = Errands.Numbers(player.Account.PVPStarReceive);
        for (int i = 0; i < chests.Count; i++)
            if (player.Account.PVPStar >= chests[i].Star && taken.ElementAtOrDefault(i) != 1)
                player.Records[Record.ArenaChest, player.Records[Record.ArenaDay] * ChestsEach + i] = chests[i].Reward;
    }

    /// <summary>Ends a term. Its results are kept until the player fetches the reward, if he flew any race.</summary>
    private static void Leave(Player player)
    {
        Account account = player.Account;
        if (player.Records[Record.ArenaRaces] > 0)
        {
            account.PVPExJoin = (int)account.PVPJoin;
            account.PVPExRank = account.PVPRank;
            account.PVPExReceiveRank = account.PVPReceiveRank;
        }

        account.PVPJoin = 0;
        account.PVPRank = 0;
        account.PVPReceiveRank = 0;
    }

    private Place[] Group(Player player, double passed) =>
        player.Records[Record.ArenaRaces] == 0 ? []
            : Sort(player, RivalsOf(player), player.Records[Record.ArenaDay], passed, GroupKeenness, player.Records[Record.ArenaScore]);

    /// <summary>The player's points of the day in the world ranking; 0 below the top rank.</summary>
    private static long MasterScoreOf(Player player, PVPSetting term) =>
        player.Account.PVPRank >= term.RankID.Count ? player.Records[Record.ArenaScore] : 0;

    /// <param name="ownScore">The player's points; who has none isn't listed.</param>
    private Place[] Masters(Player player, PVPSetting term, long day, double passed, long ownScore)
    {
        int count = (int)term.PVPMasterRewardID.Select(id => design.LeaderboardReward.GetValueOrDefault(id)?.RangeType?.Ranking ?? 0)
            .DefaultIfEmpty().Max();
        Rivals.Rival[] masters = rivals.Pick(Rivals.ChanceOf(player.Records[Record.ArenaTerm]), count, _ => rivals.Strongest);
        return Sort(player, masters, day, passed, keenness: 1, ownScore > 0 ? ownScore : null);
    }

    private Place[] Sort(Player player, Rivals.Rival[] others, long day, double passed, double keenness, long? ownScore)
    {
        IEnumerable<Place> places = others.Select((rival, i) => new Place(
            0,
            PointsOf(rival, day, passed, keenness * (1 - i / (double)others.Length), player.Records[Record.ArenaMet, rival.Number]),
            rival));
        if (ownScore is { } score)
        {
            var own = new Place(0, (int)score, null);
            // Without a race today nobody is first, also while all still have 0.
            places = score > 0 ? places.Prepend(own) : places.Append(own);
        }

        return [.. places.OrderByDescending(place => place.Score).Select((place, i) => place with { Rank = i + 1 })];
    }

    /// <summary>Rivals fly their races at all hours. The stronger they are, the more of them.</summary>
    /// <param name="keenness">From 0 to 1.</param>
    /// <param name="met">Races against the player, which come on top.</param>
    private int PointsOf(Rivals.Rival rival, long day, double passed, double keenness, long met)
    {
        Random chance = Rivals.ChanceOf(rival.Number, day);
        int races = (int)((rival.Strength + 2) * (0.2 + keenness) * (0.6 + 0.6 * chance.NextDouble())), points = 0;
        int players = (int)Math.Max(design.GameConfigs.PVPPlayerNum, 1);
        for (int i = 0; i < races + met; i++)
        {
            bool isFlown = chance.NextDouble() <= passed || i >= races;
            int race = design.GameConfigs.ArenaPointsOf(1 + chance.Next(players), (int)(Reputation * (0.9 + 0.1 * chance.NextDouble())));
            points += isFlown ? race : 0;
        }

        return points;
    }
}
