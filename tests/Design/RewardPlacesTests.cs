/*
 * Checks how PlacesOf turns reward rows into ranges of places and how RewardOf finds the row for a
 * place, with 0 for none. A range runs from the end of the one before to its own.
 */
namespace Zentor.Design.Tests;

public sealed class RewardPlacesTests
{
    private const double Tenth = 0.1;

    /// <summary>
    /// Place 2 earns row 3, whose range is 2 to 3. Row 50 ends at 500 * 0.1 = 50, but with 100
    /// players at SR, 20.
    /// </summary>
    private static readonly AllDataSheet _rows = new()
    {
        LeaderboardReward =
        {
            [1] = new LeaderboardReward { RangeType = new RangeType { Ranking = 1 } },
            [3] = new LeaderboardReward { RangeType = new RangeType { Ranking = 3 } },
            [10] = new LeaderboardReward { RangeType = new RangeType { Ranking = 10 } },
            [50] = new LeaderboardReward { RangeType = new RangeType { RP = new RankingPercentage { P = Tenth, SR = 20 } } },
        },
    };

    [Theory]
    [InlineData(500, 1, 1)]
    [InlineData(500, 2, 3)]
    [InlineData(500, 10, 10)]
    [InlineData(500, 50, 50)] // the best tenth
    [InlineData(500, 51, 0)]
    [InlineData(100, 20, 50)] // a tenth would end at the place before
    [InlineData(100, 21, 0)]
    public void Place_earns_what_its_range_says(int players, int place, long reward) =>
        Assert.Equal(reward, _rows.PlacesOf([1, 3, 10, 50], players).RewardOf(place));

    /// <summary>
    /// Each range must end after the one before, so equal and falling ends are refused.
    /// </summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(10, 3)]
    [InlineData(1, 7)] // a row that doesn't exist
    public void Ranges_that_contradict_each_other_are_refused(long first, long second) =>
        Assert.Throws<InvalidDataException>(() => _rows.PlacesOf([first, second], 500));
}
