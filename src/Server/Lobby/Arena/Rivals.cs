using Zentor.Design;

namespace Zentor.Server.Lobby;

/// <summary>
/// Invented pilots for the places that real players leave free. All about a pilot follows from his number, so he is the same in a
/// list, a race and a profile.
/// </summary>
public sealed class Rivals(AllDataSheet design)
{
    /// <summary>Far above all accounts. Then come the strengths, each with a number for every name.</summary>
    private const long First = 1L << 40;

    private const int NumbersEach = 10_000;

    /// <summary>Fleets by strength, the weakest first.</summary>
    private readonly PVPAIData[][] _fleets = [.. design.PVPAIData.Values.GroupBy(fleet => fleet.CommissionID)
        .OrderBy(rank => rank.Key).Select(rank => rank.ToArray())];

    /// <param name="Strength">From 1.</param>
    /// <param name="Name">The number of a row: each client shows it in its own language.</param>
    public sealed record Rival(long Number, int Strength, string Name, long Helmet, long Commission, PVPAIData Fleet)
    {
        public long Might => Fleet.Leader.PS + Fleet.Wingmans.Concat(Fleet.Supports).Sum(plane => plane.PS);
    }

    /// <summary>The highest strength of a rival. 0 when the design data have no fleets for rivals: then there are none.</summary>
    public int Strongest => Names == 0 ? 0 : _fleets.Length;

    private int Names => (int)(design.GameConfigs?.PVPGeneralAINameID?.Num ?? 0);

    public Rival? Find(long number)
    {
        (long strength, long name) = Math.DivRem(number - First, NumbersEach);
        return number >= First && strength >= 1 && strength <= Strongest && name < Names ? Make((int)strength, (int)name) : null;
    }

    /// <summary>Picks rivals with different names; there may be fewer than asked for.</summary>
    /// <param name="chance">Equal random numbers give the same rivals.</param>
    /// <param name="strengthOf">Gives the strength of each rival by its index.</param>
    public Rival[] Pick(Random chance, int count, Func<int, int> strengthOf)
    {
        if (Strongest == 0)
            return [];
        int[] names = [.. Enumerable.Range(0, Names)];
        chance.Shuffle(names);
        return [.. names.Take(count).Select((name, i) => Make(Math.Clamp(strengthOf(i), 1, Strongest), name))];
    }

    /// <summary>A random generator seeded by these numbers, the same in every run.</summary>
    public static Random ChanceOf(params ReadOnlySpan<long> things)
    {
        ulong hash = 14695981039346656037;
        foreach (long thing in things)
            hash = (hash ^ (ulong)thing) * 1099511628211;
        return new Random((int)(hash ^ hash >> 32));
    }

    private Rival Make(int strength, int name)
    {
        GameConfig config = design.GameConfigs;
        PVPAIData[] fleets = _fleets[strength - 1];
        PVPAIData fleet = fleets[name % fleets.Length];
        long helmet = config.PVPAIHelmet.Count == 0 ? 0 : config.PVPAIHelmet[name / config.PVPAIHelmet.Count % config.PVPAIHelmet.Count];
        return new Rival(First + strength * (long)NumbersEach + name, strength,
            $"{config.PVPGeneralAINameID.StartID + name}", helmet, fleet.CommissionID, fleet);
    }
}
