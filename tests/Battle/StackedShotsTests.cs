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
}
