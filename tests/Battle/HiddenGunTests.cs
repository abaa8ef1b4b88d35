using System.Numerics;

namespace Zentor.Battle.Tests;

/// <summary>The aircraft hides what it flies over. From there a gun would hit it with shots that nobody can see.</summary>
public sealed class HiddenGunTests
{
    [Theory]
    [InlineData(20000304)] // ships
    [InlineData(20010304)] // guns ashore
    public void No_gun_fires_from_under_the_aircraft(long stage)
    {
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(stage, 1, pilot: new OverGuns());
        HashSet<ZEntity> known = [];
        battle.Run(60 * FixedTime.FramesPerSecond, updated: () =>
        {
            Vector2 aircraft = battle.World.UserControl.Target!.Transform!.worldPosition;
            foreach (ZEntity entity in battle.World.Entities)
            {
                bool isShot = known.Add(entity) && !entity.Tags.Any(ZTags.UNIT | ZTags.EQUIP_ALL);
                if (isShot && entity.Group?.Aircraft is { } gun && IsBelow(gun))
                    Assert.True(Vector2.Distance(entity.Transform!.worldPosition, aircraft) > 1, $"{gun.Asset} in frame {battle.Frame}");
            }
        });
    }

    private static bool IsBelow(ZEntity entity) => entity.Collider is { Layer: ZLayers.ARMY or ZLayers.NAVY };

    /// <summary>Stays over the lowest gun in reach, and can't be shot down.</summary>
    private sealed class OverGuns : IBattlePilot
    {
        public FVector2 Steer(ZWorld world, ZEntity aircraft)
        {
            aircraft.Attributes!.HP.Value = aircraft.Attributes.HP.Max;
            return world.Entities.Where(entity => entity.Tags.Any(ZTags.UNIT) && IsBelow(entity))
                .Select(gun => gun.Transform!.worldPosition)
                .Where(place => place.y > world.MoveEdges.Min.y && place.y < world.MoveEdges.Max.y)
                .OrderBy(place => (float)place.y).FirstOrDefault();
        }
    }
}
