using System.Globalization;
using System.Text;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Chooses the rivals of a race and a recorded flight for each, which only clients can read.
/// There are flights of other players, older ones of the player under a rival's name, and for
/// the remaining rivals those in the folder Traces, flown with aircraft of all strengths.
/// </summary>
public sealed class Races(StateFile file, Players players)
{
    /// <summary>All rivals of a race travel in one answer.</summary>
    private const int AnswerSize = 55_000;

    /// <summary>Most bytes of a recorded flight.</summary>
    private const int Largest = AnswerSize / 8;

    /// <summary>Recorded flights that are kept of each player on each course.</summary>
    private const int Kept = 3;

    /// <summary>Most real players in one race; the others come from the group.</summary>
    private const int Guests = 3;

    /// <summary>Rivals in a race that are stronger than the player, real ones among them, if the group has that many.</summary>
    private const int Stronger = 3;

    /// <summary>
    /// Pilots in one race, the player among them, that may wear the same helmet, if there are other rivals of similar might.
    /// </summary>
    private const int Alike = 2;

    /// <summary>Recorded flights out of which each rival gets one.</summary>
    private const int Choice = 4;

    private readonly Dictionary<long, (long Might, string Trace)[]> _traces = [];

    public void Keep(long account, long stage, string trace)
    {
        if (trace.Length == 0 || Encoding.UTF8.GetByteCount(trace) > Largest) // in bytes: anybody may send any letters
            return;
        file.Execute("INSERT INTO Races(Account, Stage, Trace) VALUES($0, $1, $2)", account, stage, trace);
        file.Execute("DELETE FROM Races WHERE Account = $0 AND Stage = $1 AND Id NOT IN (SELECT Id FROM Races WHERE Account = $0 AND Stage = $1 ORDER BY Id DESC LIMIT $2)", account, stage, Kept);
    }

    /// <param name="might">Might of the player's fleet; most rivals are about as strong.</param>
    public SPVPGameData[] Field(Player player, long stage, long might, Rivals.Rival[] group, int count)
    {
        var field = new List<SPVPGameData>();
        int ahead = 0;
        // The index alone chooses them: there may be thousands of flights, and everybody waits. Earlier versions have kept larger ones.
        foreach ((long id, string trace) in file.Query("""
            SELECT Account, Trace FROM Races WHERE length(CAST(Trace AS BLOB)) <= $2 AND Id IN
                (SELECT min(Id) FROM Races WHERE Stage = $0 AND Account <> $1 GROUP BY Account ORDER BY random() LIMIT $3)
            """, row => (row.GetInt64(0), row.GetString(1)), stage, player.Id, Largest, Math.Min(Guests, count)))
        {
            if (players.Find(id) is { Account: { } account } guest)
            {
                field.Add(new SPVPGameData(id, account.PlayerName, account.ImageIndex, account.Commission, trace));
                ahead += guest.All<FleetPVP>(account.FleetPVP).FirstOrDefault() is { } fleet && MightOf(fleet) > might ? 1 : 0;
            }
        }

        Rivals.Rival[] byMight = [.. group.OrderByDescending(rival => rival.Might)];
        int left = Math.Min(count - field.Count, byMight.Length);
        int from = Math.Clamp(byMight.Count(rival => rival.Might > might) - Math.Max(Stronger - ahead, 0), 0, byMight.Length - left);
        // Never the last one, which the player still remembers.
        var own = file.Value("""
            SELECT Trace FROM Races WHERE Stage = $0 AND Account = $1
                AND Id < (SELECT max(Id) FROM Races WHERE Stage = $0 AND Account = $1) ORDER BY random()
            """, stage, player.Id) as string;
        var traces = TracesOf(stage).ToList();
        foreach (Rivals.Rival rival in Nearest(byMight, from, left,
            [player.Account.ImageIndex, .. field.Select(guest => guest.ImageIndex)]))
        {
            bool fliesAsPlayer = own is not null && rival.Might <= might;
            field.Add(new SPVPGameData(rival.Number, rival.Name, rival.Helmet,
                rival.Commission, fliesAsPlayer ? own! : Take(traces, rival.Might)));
            own = fliesAsPlayer ? null : own;
        }

        SPVPGameData[] mixed = [.. field];
        Random.Shared.Shuffle(mixed);
        return mixed;
    }

    public static long MightOf(FleetPVP fleet) => fleet.LPower + Errands.Numbers(fleet.PowerList).Sum(power => (long)power);

    /// <summary>
    /// Takes rivals from a place on. A rival whose helmet too many others wear is replaced by the next one on either side.
    /// </summary>
    /// <param name="worn">Helmets of the player and of real rivals.</param>
    private static IEnumerable<Rivals.Rival> Nearest(Rivals.Rival[] byMight, int from, int count, long[] worn) => byMight
        .Select((rival, i) => (Rival: rival, Far: Math.Max(Math.Max(from - i, i - (from + count - 1)), 0)))
        .GroupBy(one => one.Rival.Helmet)
        .SelectMany(same => same.OrderBy(one => one.Far)
            .Select((one, turn) => (one.Rival, one.Far, IsOneTooMany: turn + worn.Count(helmet => helmet == same.Key) >= Alike)))
        .OrderBy(one => one.IsOneTooMany).ThenBy(one => one.Far).Take(count).Select(one => one.Rival);

    /// <summary>
    /// Takes one of the few flights with the nearest might, so that no two races are the same and none is used twice. Empty when the list
    /// is: the client then makes up a flight.
    /// </summary>
    private static string Take(List<(long Might, string Trace)> traces, long might)
    {
        if (traces.Count == 0)
            return "";
        (long, string Trace)[] nearest = [.. traces.OrderBy(trace => Math.Abs(trace.Might - might)).Take(Choice)];
        (long, string Trace) taken = nearest[Random.Shared.Next(nearest.Length)];
        traces.Remove(taken);
        return taken.Trace;
    }

    private (long Might, string Trace)[] TracesOf(long stage)
    {
        if (_traces.TryGetValue(stage, out (long, string)[]? known))
            return known;
        using Stream? source = typeof(Races).Assembly.GetManifestResourceStream($"Traces/{stage}.txt");
        if (source is null)
            return _traces[stage] = [];
        using var reader = new StreamReader(source);
        return _traces[stage] =
        [
            .. from line in reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
               let space = line.IndexOf(' ')
               select (long.Parse(line[..space], CultureInfo.InvariantCulture), line[(space + 1)..]),
        ];
    }
}
