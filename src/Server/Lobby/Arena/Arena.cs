using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// The arena's terms. Every day the player's group is ranked by the reputation won in its battles, and the places decide about
/// tomorrow's rank. On one machine the group is filled with invented rivals.
/// </summary>
public sealed class Arena(AllDataSheet design, Activities activities, GameClock clock)
{
    public sealed record Term(long Id, PVPSetting Row, long Day, int SecondsLeft);

    public sealed record Place(int Rank, int Score, string Name, long Helmet, long Commission, bool IsPlayer);

    /// <summary>What a finished day left behind. Bands: 2 ranks up, 1, or none.</summary>
    public sealed record Outcome(int RankFrom, int RankTo, int Rise, int MasterPlace);

    /// <summary>Null between two terms.</summary>
    public Term? Current()
    {
        foreach ((_, Activity activity, int left) in activities.Open())
        {
            if ((activity.ActivityType?.PVPEnable ?? 0) is not (not 0 and var value) || design.PVPSetting.Count == 0)
                continue;
            long id = design.PVPSetting.ContainsKey(value) ? value : design.PVPSetting.Keys.First();
            long began = activity.StartDateTime is { } start ? clock.DayOf(start.ToUnixSeconds()) : 0;
            return new Term(id, design.PVPSetting[id], clock.Day - began + 1, left);
        }

        return null;
    }

    /// <summary>Enters the player into the running term and closes days that are over.</summary>
    public void Enter(Player player)
    {
        Account account = player.Account;
        Term? term = Current();
        if (account.PVPJoin != 0 && player.Records[Record.ArenaDay] is not 0 and var day && day != clock.Day)
            CloseDay(player, day);
        if (account.PVPJoin != (term?.Id ?? 0) && account.PVPJoin != 0)
        {
            // The chests of a term that is over wait as one reward.
            (account.PVPExJoin, account.PVPExRank, account.PVPExReceiveRank) = ((int)account.PVPJoin, account.PVPRank, account.PVPReceiveRank);
            account.PVPJoin = 0;
        }

        if (term is not null && account.PVPJoin == 0)
        {
            account.PVPJoin = term.Id;
            account.PVPRank = 1;
            account.PVPStar = 0;
            account.PVPReceiveRank = 0;
            account.PVPStarReceive = "";
        }
    }

    public PVPRankSetting? RankOf(PVPSetting term, int rank) =>
        design.PVPRankSetting.GetValueOrDefault(term.RankID.ElementAtOrDefault(Math.Max(rank, 1) - 1));

    /// <summary>The stage of the present period.</summary>
    public long StageOf(Player player, Term term)
    {
        if (RankOf(term.Row, player.Account.PVPRank) is not { StageID.Count: > 0 } rank)
            return 0;
        long period = (term.Day - 1) / Math.Max(1, design.GameConfigs.PVPStageChange);
        return rank.StageID[(int)(period % rank.StageID.Count)];
    }

    public int ScoreToday(Player player) => player.Records[Record.ArenaDay] == clock.Day ? (int)player.Records[Record.ArenaScore] : 0;

    public void AddScore(Player player, int score)
    {
        player.Records[Record.ArenaScore] = ScoreToday(player) + score;
        player.Records[Record.ArenaDay] = clock.Day;
    }

    /// <summary>The player's group, best first. The rivals gather their points as the day goes by.</summary>
    public Place[] Group(Player player) =>
        Rank(player, player.Id, clock.Day, 1 - (clock.Tomorrow - clock.Now) / (double)GameClock.DaySeconds, ScoreToday(player), (int)Math.Max(design.GameConfigs.PVPGroupNum, 2) - 1);

    /// <summary>The best of the world. Players of the top rank stand among them.</summary>
    public Place[] Masters(Player player, Term term) =>
        Rank(player, 0, clock.Day, 1, IsTop(player, term.Row) ? ScoreToday(player) : 0, (int)Math.Max(design.GameConfigs.PVPGroupNum, 2));

    public Outcome? TakeOutcome(Player player)
    {
        Records records = player.Records;
        if (records[Record.ArenaRankFrom] == 0)
            return null;
        var outcome = new Outcome((int)records[Record.ArenaRankFrom], (int)records[Record.ArenaRankTo], (int)records[Record.ArenaRise], (int)records[Record.ArenaMaster]);
        records[Record.ArenaRankFrom] = 0;
        return outcome;
    }

    private static bool IsTop(Player player, PVPSetting term) => player.Account.PVPRank >= term.RankID.Count;

    private void CloseDay(Player player, long day)
    {
        Account account = player.Account;
        PVPSetting? term = design.PVPSetting.GetValueOrDefault(account.PVPJoin);
        GameConfig config = design.GameConfigs;
        int score = (int)player.Records[Record.ArenaScore];
        player.Records[Record.ArenaDay] = player.Records[Record.ArenaScore] = 0;
        if (term is null || score == 0)
            return;

        int place = Rank(player, player.Id, day, 1, score, (int)Math.Max(config.PVPGroupNum, 2) - 1).First(entry => entry.IsPlayer).Rank;
        int rise = place <= config.PVPAdvance2LV ? 2 : place <= config.PVPAdvance2LV + config.PVPAdvance1LV ? 1 : 0;
        int master = IsTop(player, term) ? Rank(player, 0, day, 1, score, (int)Math.Max(config.PVPGroupNum, 2)).First(entry => entry.IsPlayer).Rank : 0;
        player.Records[Record.ArenaRankFrom] = account.PVPRank;
        account.PVPRank = Math.Min(account.PVPRank + rise, Math.Max(term.RankID.Count, 1));
        player.Records[Record.ArenaRankTo] = account.PVPRank;
        player.Records[Record.ArenaRise] = rise;
        player.Records[Record.ArenaMaster] = master;
    }

    private Place[] Rank(Player player, long group, long day, double progress, int score, int rivals)
    {
        var random = new Random(unchecked((int)(group * 31 + day * 7919)));
        Account account = player.Account;
        GameConfig config = design.GameConfigs;
        var places = new List<Place>();
        for (int i = 0; i < rivals; i++)
        {
            int points = (int)(progress * 12_000 / (1 + i * 0.4) * (0.8 + random.NextDouble() * 0.4));
            // An invented player's name is the number of a row: each client shows it in its own language.
            string name = config.PVPGeneralAINameID is { Num: > 0 } names ? $"{names.StartID + random.NextInt64(names.Num)}" : "";
            places.Add(new Place(0, points, name, config.PVPAIHelmet.ElementAtOrDefault(random.Next(Math.Max(1, config.PVPAIHelmet.Count))), 1 + random.Next(5), false));
        }

        if (group != 0 || score > 0)
            places.Add(new Place(0, score, account.PlayerName, account.ImageIndex, account.Commission, true));
        return [.. places.OrderByDescending(place => place.Score).Select((place, i) => place with { Rank = i + 1 })];
    }
}
