using System.Numerics;

namespace Zentor.Battle.Tests;

/// <summary>The aircraft hides what it flies over. From there a gun would hit it with shots that nobody can see.</summary>
public sealed class HiddenGunTests
{
    [Theory]
    [InlineData(20000304)] // ships
    [InlineData(20010304)] // guns ashore
    public void No_gun_fires_from_under_the_aircraft(long stage) =>
        FlyOverGuns(stage, (shot, aircraft) => Vector2.Distance(shot, aircraft) > 1);

    /// <summary>Whoever hovers at the lower edge would be hit from behind, a moment after the shot came into the picture.</summary>
    [Theory]
    [InlineData(20010304)] // guns ashore
    [InlineData(20020303)] // guns on the canyon's walls
    public void No_gun_fires_once_it_has_left_the_picture(long stage) => FlyOverGuns(stage, (shot, _) => shot.Y > -7.3f);

    [Fact]
    public void An_enemy_in_the_air_fires_at_whoever_is_right_before_it()
    {
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(20010102, 1, pilot: new Near(IsHornbeak));
        HashSet<ZEntity> known = [];
        int close = 0;
        battle.Run(60 * FixedTime.FramesPerSecond, updated: () =>
        {
            Vector2 aircraft = battle.World.UserControl.Target!.Transform!.worldPosition;
            close += battle.World.Entities.Count(entity => known.Add(entity) && !entity.Tags.Any(ZTags.UNIT | ZTags.EQUIP_ALL)
                && entity.Group?.Aircraft is { } gun && IsHornbeak(gun) && Vector2.Distance(gun.Transform!.worldPosition, aircraft) < 3.7f);
        });
        Assert.NotEqual(0, close);
    }

    /// <param name="mayBegin">Whether a gun below may fire a shot from this place, with the aircraft at that one.</param>
    private static void FlyOverGuns(long stage, Func<Vector2, Vector2, bool> mayBegin)
    {
        ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        using var battle = new BattleRunner(stage, 1, pilot: new Near(IsBelow));
        HashSet<ZEntity> known = [];
        int shots = 0;
        battle.Run(60 * FixedTime.FramesPerSecond, updated: () =>
        {
            Vector2 aircraft = battle.World.UserControl.Target!.Transform!.worldPosition;
            foreach (ZEntity entity in battle.World.Entities)
            {
                bool isShot = known.Add(entity) && !entity.Tags.Any(ZTags.UNIT | ZTags.EQUIP_ALL);
                if (!isShot || entity.Group?.Aircraft is not { } gun || !IsBelow(gun))
                    continue;
                shots++;
                Assert.True(mayBegin(entity.Transform!.worldPosition, aircraft), $"{gun.Asset} in frame {battle.Frame}");
            }
        });
        Assert.NotEqual(0, shots); // once it has passed, they fire
    }

    private static bool IsHornbeak(ZEntity entity) => entity.Asset == "hornbeak";

    private static bool IsBelow(ZEntity entity) => entity.Collider is { Layer: ZLayers.ARMY or ZLayers.NAVY };

    /// <summary>Stays as close as it can to the lowest of some guns, and can't be shot down.</summary>
    private sealed class Near(Func<ZEntity, bool> isGun) : IBattlePilot
    {
        public FVector2 Steer(ZWorld world, ZEntity aircraft)
        {
            aircraft.Attributes!.HP.Value = aircraft.Attributes.HP.Max;
            FVector2 gun = world.Entities.Where(entity => entity.Tags.Any(ZTags.UNIT) && isGun(entity))
                .Select(entity => entity.Transform!.worldPosition)
                .Where(place => place.y > world.MoveEdges.Min.y)
                .OrderBy(place => (float)place.y).FirstOrDefault();
            return new FVector2(gun.x, Fixed.Min(gun.y, world.MoveEdges.Max.y));
        }
    }
}
