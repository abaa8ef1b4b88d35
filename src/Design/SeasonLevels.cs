namespace Zentor.Design;

/// <summary>Points and prices of the levels of a season's pass. Used by servers and client, so that both count alike.</summary>
public static class SeasonLevels
{
    /// <summary>The points from one level to the next; 0 after the last.</summary>
    public static long ScoreFrom(this AllDataSheet design, int level) => RowFrom(design, level)?.UpgradeValue?.SeasonScore ?? 0;

    /// <summary>The duskstone for the whole step from one level to the next.</summary>
    public static long PriceFrom(this AllDataSheet design, int level) =>
        RowFrom(design, level) is { UpgradeValue: { } need } row ? (long)(row.BuySeasonScore * need.SeasonScore) : 0;

    /// <summary>The duskstone for several levels. The present one costs as much as is missing from it.</summary>
    /// <param name="score">The points that the player has on the present level.</param>
    public static long PriceOf(this AllDataSheet design, int present, int target, long score)
    {
        long price = 0;
        for (int level = present; level < target; level++)
        {
            long whole = design.PriceFrom(level), needed = design.ScoreFrom(level);
            price += level > present ? whole : needed > 0 ? whole * Math.Clamp(needed - score, 0, needed) / needed : 0;
        }

        return price;
    }

    /// <summary>The level that the points reach, and the rest. At the last level the rest stays full.</summary>
    /// <param name="top">The last level that has a reward.</param>
    public static (int Level, long Score) Raise(this AllDataSheet design, int level, long score, int top)
    {
        while (design.ScoreFrom(level) is > 0 and var needed && score >= needed)
        {
            if (level >= top)
                return (level, needed);
            score -= needed;
            level++;
        }

        return (level, score);
    }

    private static Upgrade? RowFrom(AllDataSheet design, int level) =>
        design.Upgrades.GetValueOrDefault(ZDefine.TABLE_SEASON_MISSION_EXP_START_INDEX + level);
}
