using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Pilots;

public sealed class PilotTrainingTests : IDisposable
{
    private readonly AllDataSheet? _before = ZentorDocument.Instance;

    public PilotTrainingTests()
    {
        ZentorDocument.Instance = new AllDataSheet();
        foreach ((int level, long need) in (ReadOnlySpan<(int, long)>)[(1, 100), (2, 200), (3, 300), (4, 400)])
            ZentorDocument.Instance.Upgrades[21040100 + level] = new Upgrade { UpgradeValue = new UpgradeValue { WingmanExp = need } };
    }

    public void Dispose() => ZentorDocument.Instance = _before;

    [Theory]
    [InlineData(0, 1, 40, 100)]
    [InlineData(59, 1, 99, 100)]
    [InlineData(60, 2, 0, 200)] // exactly a level: it is reached
    [InlineData(300, 3, 40, 300)]
    [InlineData(560, 4, 300, 300)] // the cap: the last bar is full
    [InlineData(9999, 4, 300, 300)]
    public void Experience_leads_to_a_level_and_no_further_than_the_stars_allow(long gained, int level, long exp, long need) =>
        Assert.Equal((level, exp, need), new ZPilotTraining(1, 40, 4).After(gained));

    [Theory]
    [InlineData(300, 0, 2)] // 560 are missing: the second one teaches more than is needed
    [InlineData(300, 260, 1)]
    [InlineData(300, 560, 0)]
    [InlineData(0, 0, 0)] // a manual without value
    public void No_more_manuals_than_teach_something(double worth, double chosen, int most) =>
        Assert.Equal(most, new ZPilotTraining(1, 40, 4).MostOf(worth, chosen));

    [Theory]
    [InlineData(2, 35)]
    [InlineData(3, 50)] // stars without a row: the highest level of all
    public void Stars_decide_how_far_a_pilot_can_be_trained(int stars, int level) =>
        Assert.Equal(level, new GameConfig
        {
            Star2LevelMax = { new Star2Level { Star = 1, LevelMax = 30 }, new Star2Level { Star = 2, LevelMax = 35 } },
        }.GetPilotLevelMax(stars));
}
