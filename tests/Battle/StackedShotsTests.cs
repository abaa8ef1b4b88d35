using System.Numerics;

namespace Zentor.Battle.Tests;

/// <summary>Shots that lie on each other look like one, and hurt like all of them.</summary>
public sealed class StackedShotsTests
{
    [Fact]
    public void A_tug_that_falls_behind_lays_no_shots_on_each_other()
    {
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(20020301, 1);
        int most = 0;
        battle.Run(12 * FixedTime.FramesPerSecond, updated: () => most = Math.Max(most, battle.World.Entities
            .Where(entity => entity.Asset == "orb" && !entity.IsDeadOrWillDispose)
            .Select(entity => (Vector2)entity.Transform!.worldPosition)
            .Where(place => place.Y < 6) // where the aircraft can be
            .GroupBy(place => (MathF.Round(place.X * 20), MathF.Round(place.Y * 20)))
            .Max(shots => (int?)shots.Count()) ?? 0));
        Assert.InRange(most, 1, 2);
    }

    [Theory]
    [InlineData(20000201, 40, "barb")] // comes in, then fires
    [InlineData(20010104, 40, "picket")] // goes down with the ground
    public void Guns_that_move_lay_no_burst_on_one_spot(long stage, int seconds, string gun)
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
        Assert.Equal(2, most); // from two barrels
    }
}
