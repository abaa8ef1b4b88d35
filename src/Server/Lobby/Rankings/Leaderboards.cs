using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Leaderboards by term: a local one, and for some also one of the whole world. The other entries are invented rivals. They
/// follow from board and term, so they stay the same.
/// </summary>
public sealed class Leaderboards(AllDataSheet design, Activities activities, Rivals rivals, Trades trades, GameClock clock)
{
    /// <summary>Winners that are remembered of the last term.</summary>
    private const int Remembered = 10;

    /// <summary>Places in the hall of fame.</summary>
    private const int Photographs = 30;

    /// <summary>Range of term numbers for each board, so that the winners of two boards get different numbers.</summary>
    private const long TermsEach = 1_000_000;

    /// <summary>
    /// For the local board and that of the world: number of rivals (with the player as many as the last reward has places), and
    /// the highest score of a term, as a sum of all flights and for the best single flight: about what a player reaches after two months.
    /// </summary>
    private static readonly (int Players, int Sum, int Best) _neighbours = (299, 150_000, 9400), _world = (999, 420_000, 10_800);

    private static readonly ELeaderboardType[] _types =
        [ELeaderboardType.Leaderboard_Personal_Local, ELeaderboardType.Leaderboard_Personal_Global];

    /// <param name="Rival">Null for the player.</param>
    public sealed record Entry(int Rank, int Score, Rivals.Rival? Rival);

    /// <param name="Listed">The best entries.</param>
    /// <param name="Own">Null without a score.</param>
    /// <param name="Players">Number of all players, listed or not.</param>
    public sealed record Board(Entry[] Listed, Entry? Own, int Players);

    /// <summary>Places that a board shows.</summary>
    private int Listed => (int)Math.Max(design.GameConfigs?.LeaderboardNumber ?? 0, 1);

    public bool Exists(long board, ELeaderboardType type) =>
        design.LeaderboardSetting.TryGetValue(board, out LeaderboardSetting? setting)
        && (type == ELeaderboardType.Leaderboard_Personal_Local || setting.AreaBoard);

    public void Report(Player player, long stage, int reputation)
    {
        foreach ((long id, LeaderboardSetting board) in design.LeaderboardSetting)
        {
            if (!Counts(board, stage))
                continue;
            (long term, _, _) = Term(board);
            if (player.Records[Record.ScoreTerm, id] != term)
                Close(player, id, term);
            long score = player.Records[Record.Score, id];
            player.Records[Record.Score, id] = IsBest(board) ? Math.Max(score, reputation) : score + reputation;
        }
    }

    public long SecondsLeft(long board) => Term(design.LeaderboardSetting[board]).Ends - clock.Now;

    public Board Current(Player player, long board, ELeaderboardType type)
    {
        (long term, _, double passed) = Term(design.LeaderboardSetting[board]);
        return Rank(board, type, term, passed, player.Records[Record.ScoreTerm, board] == term ? player.Records[Record.Score, board] : 0);
    }

    /// <summary>Place on the endless run's board with the longest term; 0 when not listed.</summary>
    /// <param name="rival">Null for the player.</param>
    public int EndlessPlace(Player player, Rivals.Rival? rival = null)
    {
        long id = design.LeaderboardSetting.Where(board => board.Value.Value?.Subtype == StageSubType.Unlimited)
            .Select(board => board.Key).DefaultIfEmpty().Max();
        if (id == 0)
            return 0;
        Board board = Current(player, id, ELeaderboardType.Leaderboard_Personal_Local);
        return (rival is null ? board.Own : board.Listed.FirstOrDefault(entry => entry.Rival?.Number == rival.Number))?.Rank ?? 0;
    }

    /// <summary>The best of the term before.</summary>
    public Entry[] Previous(Player player, long board, ELeaderboardType type)
    {
        long term = Term(design.LeaderboardSetting[board]).Term - 1;
        return [.. Rank(board, type, term, 1, ScoreOf(player, board, term)).Listed.Take(Remembered)];
    }

    /// <summary>
    /// The winners of the terms that are over, the oldest first, and how many there were.
    /// The count begins shortly before a player's first visit.
    /// </summary>
    public (Entry[] Winners, int Count) HallOfFame(Player player, long board, ELeaderboardType type)
    {
        LeaderboardSetting setting = design.LeaderboardSetting[board];
        if (!setting.HOF)
            return ([], 0);
        long now = Term(setting).Term, before = Math.Max(1, setting.Term) - 1;
        if (player.Records[Record.ScoreSeen, board] is var seen && (seen == 0 || (seen > now && !clock.IsLost))) // the clock was ahead
            player.Records[Record.ScoreSeen, board] = now;
        int count = (int)Math.Max(0, now - player.Records[Record.ScoreSeen, board] + before);
        return ([.. Enumerable.Range(0, count).TakeLast(Photographs).Select(i => Winner(player, board, type, now - count + i))], count);
    }

    /// <summary>Boards whose last term has a reward that the player hasn't fetched.</summary>
    public IEnumerable<(long Board, ELeaderboardType Type)> Due(Player player) =>
        from board in design.LeaderboardSetting.Keys
        from type in _types
        where DuePlace(player, board, type) is not null
        select (board, type);

    public (Entry Place, long Reward, long Term)? DuePlace(Player player, long board, ELeaderboardType type)
    {
        if (!Exists(board, type))
            return null;
        LeaderboardSetting setting = design.LeaderboardSetting[board];
        long now = Term(setting).Term, rewarded = player.Records[Record.ScoreRewarded, Key(board, type)];
        long term = player.Records[player.Records[Record.ScoreTerm, board] == now ? Record.LastScoreTerm : Record.ScoreTerm, board];
        // It began before a journey west, or while the clock was ahead, and isn't over.
        bool isAhead = term > now && setting.Period is not null;
        if (term == 0 || isAhead || rewarded == term || (rewarded > term && rewarded <= now)) // beyond now the clock was ahead
            return null;
        Board last = Rank(board, type, term, 1, ScoreOf(player, board, term));
        IList<long> rewards = type == ELeaderboardType.Leaderboard_Personal_Local ? setting.LeaderboardRewardID : setting.GlobalRewardID;
        long reward = last.Own is null ? 0 : RewardOf(last.Own, last.Players, rewards);
        return reward == 0 ? null : (last.Own!, reward, term);
    }

    /// <summary>0 for none, also when the rows contradict each other: the other boards still pay.</summary>
    private long RewardOf(Entry own, int players, IEnumerable<long> rewards)
    {
        try
        {
            return design.PlacesOf(rewards, players).RewardOf(own.Rank);
        }
        catch (InvalidDataException error)
        {
            Log.Error($"Leaderboard: {error.Message}");
            return 0;
        }
    }

    public RewardItem[] TakeReward(Player player, long board, ELeaderboardType type, long reward, long term)
    {
        player.Records[Record.ScoreRewarded, Key(board, type)] = term;
        return trades.Give(player, design.LeaderboardReward[reward].RewardID);
    }

    /// <summary>The world's board has the negative number.</summary>
    private static long Key(long board, ELeaderboardType type) => type == ELeaderboardType.Leaderboard_Personal_Local ? board : -board;

    private static bool IsBest(LeaderboardSetting board) => board.ScoreRule?.CatCase == ScoreRule.CatOneofCase.Maximum;

    private static long ScoreOf(Player player, long board, long term) =>
        player.Records[Record.ScoreTerm, board] == term ? player.Records[Record.Score, board]
        : player.Records[Record.LastScoreTerm, board] == term ? player.Records[Record.LastScore, board] : 0;

    private void Close(Player player, long board, long term)
    {
        Records records = player.Records;
        long last = records[Record.ScoreTerm, board], score = records[Record.Score, board];
        if (design.LeaderboardSetting[board].HOF)
            foreach (ELeaderboardType type in _types)
                if (Rank(board, type, last, 1, score).Own is { Rank: 1 })
                    records[Record.ScoreWon, Key(board, type) * TermsEach + last] = score;
        records[Record.LastScore, board] = score;
        records[Record.LastScoreTerm, board] = last;
        records[Record.Score, board] = 0;
        records[Record.ScoreTerm, board] = term;
    }

    private Entry Winner(Player player, long board, ELeaderboardType type, long term) =>
        player.Records[Record.ScoreWon, Key(board, type) * TermsEach + term] is > 0 and var won ? new Entry(1, Whole(won), null)
        : Rank(board, type, term, 1, ScoreOf(player, board, term)).Listed.FirstOrDefault() ?? new Entry(1, 0, null);

    private bool Counts(LeaderboardSetting board, long stage) => board.Value?.CatCase switch
    {
        LeaderboardValue.CatOneofCase.TotalReputation => true,
        LeaderboardValue.CatOneofCase.List => board.Value.List.ID.Contains(stage),
        LeaderboardValue.CatOneofCase.Subtype => design.Stages.GetValueOrDefault(stage)?.SubType == board.Value.Subtype,
        _ => false,
    };

    /// <summary>
    /// Terms are counted from 1970 in days, weeks or months; a board of an event has one. The last number is the part that has passed.
    /// </summary>
    private (long Term, long Ends, double Passed) Term(LeaderboardSetting board)
    {
        switch (board.Period?.CatCase)
        {
            case LeaderboardPeriod.CatOneofCase.Day:
                return (clock.Day, clock.Tomorrow, Passed(clock.Tomorrow, 1));
            case LeaderboardPeriod.CatOneofCase.Week:
                long week = clock.Tomorrow + (clock.Monday + 6 - clock.Day) * GameClock.DaySeconds;
                return (clock.Monday / 7, week, Passed(week, 7));
            case LeaderboardPeriod.CatOneofCase.Month:
                DateTimeOffset now = DateTimeOffset.FromUnixTimeSeconds(clock.Now);
                long month = new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, TimeSpan.Zero).AddMonths(1).ToUnixTimeSeconds();
                return (now.Year * 12L + now.Month, month, Passed(month, 31));
            default:
                (long id, _, int left) = activities.Open().FirstOrDefault(activity => Lists(activity.Row));
                return (id, clock.Now + (id == 0 ? 0 : left), 1);
        }

        bool Lists(Activity activity) =>
            activity.ActivityType?.LeaderboardEnable?.ID.Any(id => design.LeaderboardSetting.GetValueOrDefault(id) == board) == true;
    }

    private double Passed(long ends, int days) => Math.Clamp(1 - (ends - clock.Now) / (double)(days * GameClock.DaySeconds), 0, 1);

    private Board Rank(long board, ELeaderboardType type, long term, double passed, long score)
    {
        bool isWorld = type == ELeaderboardType.Leaderboard_Personal_Global;
        List<(int Score, Rivals.Rival? Rival)> others = IsBest(design.LeaderboardSetting[board])
            ? BestOf(board, isWorld, term, passed)
            : SumsOf(board, isWorld, term, passed);
        int listed = Math.Max(Math.Min(others.Count(other => other.Rival is not null), Listed), 1);
        IEnumerable<(int Score, Rivals.Rival? Rival)> entries = others.Where(other => other is { Score: > 0, Rival: not null });
        int place = entries.Count(other => other.Score > score) + 1;
        if (place > listed)
            place = others.Count(other => other.Score > score) + 1; // below the list those without a name count too
        Entry? own = score > 0 ? new Entry(place, Whole(score), null) : null;
        if (own?.Rank <= listed)
            entries = entries.Append((own.Score, null));
        Entry[] best = [.. entries.OrderByDescending(entry => entry.Score).ThenBy(entry => entry.Rival is not null)
            .Take(listed).Select((entry, i) => new Entry(i + 1, entry.Score, entry.Rival))];
        return new Board(best, own, others.Count + (own is null ? 0 : 1));
    }

    /// <summary>Scores of boards that add up all flights. Few players fly much, and sums grow during the term.</summary>
    private List<(int Score, Rivals.Rival? Rival)> SumsOf(long board, bool isWorld, long term, double passed)
    {
        (int players, int sum, _) = isWorld ? _world : _neighbours;
        Random chance = Rivals.ChanceOf(isWorld ? -board : board, term);
        Rivals.Rival[] named = Named(board, isWorld, term);
        return [.. Enumerable.Range(0, players)
            .Select(i => ((int)(sum * Math.Pow(1 - i / (double)players, 3) * passed * (0.97 + 0.03 * chance.NextDouble())),
                named.ElementAtOrDefault(i)))];
    }

    /// <summary>
    /// Scores of boards that count the best flight. Few fly far, and not every day. The boards of a day and of its week have the
    /// same rivals, and a week's score is the best of its days, so that no score of today is above that of the week.
    /// </summary>
    private List<(int Score, Rivals.Rival? Rival)> BestOf(long board, bool isWorld, long term, double passed)
    {
        LeaderboardSetting setting = design.LeaderboardSetting[board];
        long family = design.LeaderboardSetting.Where(other => IsBest(other.Value) && Equals(other.Value.Value, setting.Value))
            .Min(other => other.Key);
        long monday = clock.Monday;
        (long first, double days, long week) = setting.Period?.CatCase switch
        {
            LeaderboardPeriod.CatOneofCase.Day => (term, passed, term - ((term - monday) % 7 + 7) % 7),
            LeaderboardPeriod.CatOneofCase.Week => (monday + (term - monday / 7) * 7, passed * 7, monday + (term - monday / 7) * 7),
            _ => (term, passed, term),
        };

        (int players, _, int best) = isWorld ? _world : _neighbours;
        Rivals.Rival[] people = rivals.Pick(Rivals.ChanceOf(family, week), players, i => rivals.Strongest - i * rivals.Strongest / players);
        int[] farthest = new int[players];
        for (int day = 0; day < days; day++)
        {
            Random chance = Rivals.ChanceOf(family, first + day);
            for (int i = 0; i < players; i++)
            {
                double flown = day + 1.4 * chance.NextDouble(),
                    distance = best * Math.Pow(1 - i / (double)players, 1.6) * (0.85 + 0.15 * chance.NextDouble());
                if (flown <= Math.Min(days, day + 1))
                    farthest[i] = Math.Max(farthest[i], (int)distance);
            }
        }

        return [.. farthest.Select((score, i) => (score, people.ElementAtOrDefault(i)))];
    }

    /// <summary>
    /// The rivals with a name on the board, best first. The local board and that of the world use different halves: the world's
    /// best have higher scores than the local ones, so none may stand on both.
    /// </summary>
    private Rivals.Rival[] Named(long board, bool isWorld, long term)
    {
        Rivals.Rival[] people = rivals.Pick(Rivals.ChanceOf(board, term), 2 * Listed,
            i => rivals.Strongest - i % Listed * rivals.Strongest / Listed);
        int near = (people.Length + 1) / 2;
        return isWorld ? [.. people.Skip(near)] : [.. people.Take(near)];
    }

    private static int Whole(long score) => (int)Math.Min(score, int.MaxValue);
}
