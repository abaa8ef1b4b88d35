namespace Zentor.Design;

/// <summary>Medals needed for the next rank. Used by servers and client, so that both count alike.</summary>
public static class Promotions
{
    /// <summary>The medals that a rank needs for the next one, by kind.</summary>
    public static Dictionary<MedalRank, long> MedalsFor(this AllDataSheet design, Commission rank)
    {
        var wanted = new Dictionary<MedalRank, long>();
        foreach (long id in rank.UnlockID)
            if (design.Unlocks.GetValueOrDefault(id)?.UnlockCondition?.MRR is { } medals)
                wanted[medals.Rank] = medals.Num;
        return wanted;
    }

    /// <summary>Medals of every kind that is asked for are added up: the sum counts, not each kind.</summary>
    public static long Count(Dictionary<MedalRank, long> wanted, long gold, long silver, long copper) =>
        wanted.Where(medal => medal.Value > 0)
            .Sum(medal => medal.Key switch { MedalRank.Gold => gold, MedalRank.Silver => silver, _ => copper });

    public static bool AreEnough(Dictionary<MedalRank, long> wanted, long gold, long silver, long copper) =>
        Count(wanted, gold, silver, copper) >= wanted.Values.Sum();
}
