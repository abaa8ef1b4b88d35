using System.Numerics;

namespace Zentor.Battle.Tests;

/// <summary>Shots that lie on each other look like one, and hurt like all of them.</summary>
public sealed class StackedShotsTests
{
    [Theory]
    [InlineData(20020101, 12, "river-tug", 1)] // leads, then falls behind as fast as its shots
    [InlineData(20000201, 40, "barb", 2)] // comes in, then fires
    [InlineData(20010104, 90, "picket", 2)] // goes down with the ground, at last nearly as fast as its shots
    public void Guns_that_move_lay_no_shots_on_each_other(long stage, int seconds, string gun, int barrels)
    {
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(stage, 1);
        ZEntityAttr own = battle.World.UserControl.Target!.Attributes!;
        int most = 0;
        battle.Run(seconds * FixedTime.FramesPerSecond, updated: () =>
        {
            own.HP.Value = own.HP.Max;
            var bursts = battle.World.Entities.Where(entity => entity.Asset == "orb" && entity.Group?.Aircraft?.Asset == gun)
                .GroupBy(shot => shot.Group!.Aircraft, shot => (Vector2)shot.Transform!.worldPosition);
            foreach (Vector2[] places in bursts.Select(burst => burst.ToArray()))
                most = Math.Max(most, places.Max(place => places.Count(other => Vector2.Distance(place, other) < 0.3f)));
        });
        Assert.Equal(barrels, most);
    }
}
