namespace Zentor.Design;

/// <summary>Which reward belongs to which place on a ranking. Used by servers and client, so that both count alike.</summary>
public static class RewardPlaces
{
    /// <summary>
    /// The last place for each reward, in order. Fixed places come first, then shares of all players, each with a least place.
    /// </summary>
    /// <exception cref="InvalidDataException">A row is missing, or a reward ends no later than the one before it.</exception>
    public static List<(int Last, long Reward)> PlacesOf(this AllDataSheet design, IEnumerable<long> rewards, int players)
    {
        var places = new List<(int Last, long Reward)>();
        bool areShares = false;
        foreach (long id in rewards)
        {
            RangeType range = design.LeaderboardReward.GetValueOrDefault(id)?.RangeType
                ?? throw new InvalidDataException($"failed to get LBR_ID={id}");
            areShares |= range.CatCase == RangeType.CatOneofCase.RP;
            long last = !areShares ? range.Ranking : Math.Max(range.RP?.SR ?? 0, (long)((range.RP?.P ?? 0) * players));
            if (places is [.., var before] && last <= before.Last)
                throw new InvalidDataException($" rank={last} <= last_rank={before.Last} error LBR={id}");
            places.Add(((int)last, id));
        }

        return places;
    }

    /// <summary>0 for a place that earns nothing.</summary>
    public static long RewardOf(this List<(int Last, long Reward)> places, int place) => places.Find(reward => reward.Last >= place).Reward;
}
