using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Boards of scores by term. On one machine the player meets invented rivals: their names and scores follow from board, term
/// and place, so that everybody sees the same ones each time.
/// </summary>
public sealed class Leaderboards(AllDataSheet design, Activities activities, Trades trades, GameClock clock)
{
    private const int Rivals = 49;

    public sealed record Entry(int Rank, int Score, string Name, int Helmet, int Commission, Player? Player);

    public bool Exists(long board) => design.LeaderboardSetting.ContainsKey(board);

    public void Report(Player player, long stage, int reputation)
    {
        foreach ((long id, LeaderboardSetting board) in design.LeaderboardSetting)
        {
            if (!Counts(board, stage))
                continue;
            (long term, _) = Term(board);
            if (player.Records[Record.ScoreTerm, id] != term)
                Close(player, id, term);
            long score = player.Records[Record.Score, id];
            player.Records[Record.Score, id] = board.ScoreRule?.CatCase == ScoreRule.CatOneofCase.Maximum ? Math.Max(score, reputation) : score + reputation;
        }
    }

    public int ScoreOf(Player player, long board) =>
        player.Records[Record.ScoreTerm, board] == Term(design.LeaderboardSetting[board]).Term ? (int)Math.Min(player.Records[Record.Score, board], int.MaxValue) : 0;

    public long SecondsLeft(long board) => Term(design.LeaderboardSetting[board]).Ends - clock.Now;

    /// <summary>Best first. The player stands in it once he has a score.</summary>
    public Entry[] Current(Player player, long board)
    {
        (long term, _) = Term(design.LeaderboardSetting[board]);
        return Rank(board, term, player, ScoreOf(player, board));
    }

    public Entry[] Previous(Player player, long board)
    {
        (long term, _) = Term(design.LeaderboardSetting[board]);
        bool wasHere = player.Records[Record.LastScoreTerm, board] == term - 1;
        if (player.Records[Record.ScoreTerm, board] == term - 1)
            return Rank(board, term - 1, player, (int)player.Records[Record.Score, board]);
        return Rank(board, term - 1, player, wasHere ? (int)player.Records[Record.LastScore, board] : 0);
    }

    /// <summary>Boards whose last term brought a place that has not been rewarded.</summary>
    public IEnumerable<long> Due(Player player) => design.LeaderboardSetting.Keys.Where(board => DuePlace(player, board) is not null);

    public (Entry Place, long Reward)? DuePlace(Player player, long board)
    {
        if (design.LeaderboardSetting.GetValueOrDefault(board) is not { } setting || player.Records[Record.ScoreRewarded, board] >= Term(setting).Term - 1)
            return null;
        Entry[] last = Previous(player, board);
        if (last.FirstOrDefault(entry => entry.Player == player) is not { } place)
            return null;
        long reward = setting.LeaderboardRewardID.FirstOrDefault(id => design.LeaderboardReward.GetValueOrDefault(id) is { } row && IsWithin(row.RangeType, place.Rank, last.Length));
        return reward == 0 ? null : (place, reward);
    }

    public RewardItem[] TakeReward(Player player, long board, long reward)
    {
        player.Records[Record.ScoreRewarded, board] = Term(design.LeaderboardSetting[board]).Term - 1;
        return trades.Give(player, design.LeaderboardReward[reward].RewardID);
    }

    private static bool IsWithin(RangeType? range, int rank, int players) => range?.CatCase switch
    {
        RangeType.CatOneofCase.Ranking => rank <= range.Ranking,
        RangeType.CatOneofCase.RP => rank <= players * range.RP.P,
        _ => false,
    };

    private static void Close(Player player, long board, long term)
    {
        player.Records[Record.LastScore, board] = player.Records[Record.Score, board];
        player.Records[Record.LastScoreTerm, board] = player.Records[Record.ScoreTerm, board];
        player.Records[Record.Score, board] = 0;
        player.Records[Record.ScoreTerm, board] = term;
    }

    private bool Counts(LeaderboardSetting board, long stage) => board.Value?.CatCase switch
    {
        LeaderboardValue.CatOneofCase.TotalReputation => true,
        LeaderboardValue.CatOneofCase.List => board.Value.List.ID.Contains(stage),
        LeaderboardValue.CatOneofCase.Subtype => design.Stages.GetValueOrDefault(stage)?.SubType == board.Value.Subtype,
        _ => false,
    };

    /// <summary>Terms are counted from 1970 in days, weeks or months; a board of an event has one.</summary>
    private (long Term, long Ends) Term(LeaderboardSetting board)
    {
        DateTimeOffset now = DateTimeOffset.FromUnixTimeSeconds(clock.Now);
        switch (board.Period?.CatCase)
        {
            case LeaderboardPeriod.CatOneofCase.Day:
                return (clock.Day, clock.Tomorrow);
            case LeaderboardPeriod.CatOneofCase.Week:
                int day = ((int)clock.WeekDay + 6) % 7; // weeks begin on a Monday
                return ((clock.Day - day) / 7, clock.Tomorrow + (6 - day) * GameClock.DaySeconds);
            case LeaderboardPeriod.CatOneofCase.Month:
                return (now.Year * 12L + now.Month, new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, TimeSpan.Zero).AddMonths(1).ToUnixTimeSeconds());
            default:
                (long id, _, int left) = activities.Open().FirstOrDefault(activity => activity.Row.ActivityType?.LeaderboardEnable?.ID.Any(listed => design.LeaderboardSetting.GetValueOrDefault(listed) == board) == true);
                return (id, clock.Now + (id == 0 ? 0 : left));
        }
    }

    private Entry[] Rank(long board, long term, Player player, int score)
    {
        var random = new Random(HashCode(board, term));
        int count = (int)Math.Clamp(design.GameConfigs?.LeaderboardNumber ?? Rivals, 1, Rivals);
        var entries = new List<Entry>();
        for (int i = 0; i < count; i++)
            entries.Add(new Entry(0, (int)(20_000 / (1 + i * 0.35) * (0.9 + random.NextDouble() * 0.2)), RivalName(random), 0, 1 + random.Next(5), null));
        if (score > 0)
            entries.Add(new Entry(0, score, player.Account.PlayerName, (int)player.Account.ImageIndex, (int)player.Account.Commission, player));
        return [.. entries.OrderByDescending(entry => entry.Score).Select((entry, i) => entry with { Rank = i + 1 })];
    }

    private string RivalName(Random random) =>
        design.StringTable.GetValueOrDefault(random.Next(ZDefine.TABLE_PLAYER_RANDOM_NAME_START_INDEX, ZDefine.TABLE_PLAYER_RANDOM_NAME_END_INDEX + 1))?.EnUs ?? "Pilot";

    /// <summary>The same in every run, unlike the framework's.</summary>
    private static int HashCode(long board, long term) => unchecked((int)(board * 31 + term * 7919));
}
