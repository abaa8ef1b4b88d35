/*
 * Tests how entities and the world's configuration are built from design rows: placement relative
 * to a parent, units with weapons and carried units, the player's aircraft, the speed of the way
 * to the boss and the settings of a stage. Each test writes the rows it needs into its arena and
 * then calls the factory or configuration method. The expected numbers follow from those rows
 * together with the arena's defaults.
 */
namespace Zentor.Battle.Tests;

public class FactoryTests
{
    /// <summary>The parent is at (10, 5) and faces left.</summary>
    [Theory]
    [InlineData(TransformOrigin.WorldSpace, 1, 2, ZDirection.Top, false)]
    [InlineData(TransformOrigin.LocalSpace, 8, 6, ZDirection.Left, true)]
    [InlineData(TransformOrigin.RelativeWorldSpace, 8, 6, ZDirection.Left, false)]
    [InlineData(TransformOrigin.RelativeWorldSpaceWithoutOrientation, 11, 7, ZDirection.Top, false)]
    [InlineData((TransformOrigin)14, 11, 7, ZDirection.Left, false)] // as the design's own number for it
    public void An_entity_is_placed_relative_to_its_parent(TransformOrigin origin, int x, int y, ZDirection direction, bool moves)
    {
        using var arena = new Arena();
        ZEntity parent = arena.Join(10, 5);
        parent.Transform!.worldDirection = ZDirection.Left;
        parent.Transform.worldDepth = -3;
        ZEntity e = arena.Join(0, 0);

        // Turned with a parent that faces left, the offset (1, 2) becomes (-2, 1), which gives (8,
        // 6). Without the turn it is simply added, giving (11, 7). Value 14 adds it unturned but
        // still takes over the parent's direction.
        arena.World.SetTransform(e, parent, new ZTransformData { Origin = origin, Translate = new FVector2(1, 2) });

        Assert.Equal(new FVector2(x, y), e.Transform!.worldPosition);
        Assert.Equal(direction, e.Transform.worldDirection);
        Assert.Equal(origin == TransformOrigin.WorldSpace ? 0 : -3, e.Transform.worldDepth); // shots leave at the height of their guns
        // Moving the parent afterwards tells a lasting bond from a one-time placement: only an
        // entity in local space follows.
        parent.Transform.worldPosition = FVector2.zero;
        Assert.Equal(moves, e.Transform.worldPosition != new FVector2(x, y));
    }

    [Fact]
    public void A_unit_joins_with_its_weapons_and_what_it_carries_after_its_entrance()
    {
        using var arena = new Arena();
        arena.Rows.Units[1] = new Design.Unit { HP = 1, Entity = Arena.Body(Design.Layer.Air) };
        // The weapon and the carried units name the same slot, so all of them must appear at one
        // point.
        arena.Rows.UnitEquipments[1] = new Design.UnitEquipment
        {
            Weapon = new Design.PlaneSlot { Def = { new Design.PlaneSlotItem { S = Design.PlaneSlotPlace.Ma } } },
        };
        var carrier = new Design.Unit
        {
            HP = 1,
            Entity = Arena.Body(Design.Layer.Air),
            EquipmentID = { 1 },
            CarryID = { new Design.CarryUnit { S = Design.PlaneSlotPlace.Ma, UID = { 1, 1 }, Separate = true } },
        };
        // Raw fixed-point numbers, where 65536 is 1: the entrance lasts one second, or 32 frames,
        // and the slot lies 2 to the right. A unit placed at (0, 7) therefore has its slot at (2,
        // 7).
        carrier.Entity.Extensions.WillJoinEventLength = 65536;
        carrier.Entity.Extensions.EquippedPoints["Ma"] = new Design.FTransform { Position = new Design.FVector2 { X = 131072 } };

        ZEntity e = arena.World.NewEntity(carrier, default, ZTransformData.Top(new FVector2(0, 7)), Fixed.Half, null, 0);

        // Weapons and carried units exist and have their places at once, though the world lists
        // nothing until the entrance is over.
        Assert.Equal(new FVector2(2, 7), e.Group!.Equipments![0].Transform!.worldPosition);
        Assert.All(e.Group.Carries!, carried => Assert.Equal(new FVector2(2, 7), carried.Transform!.worldPosition));
        arena.Frames(31);
        Assert.Empty(arena.World.Entities);
        arena.Frames(1);
        // The unit, its weapon and the two it carries.
        Assert.Equal(4, arena.World.Entities.Count);

        // The weapon goes with its unit, so only the two carried ones are left.
        arena.World.DisposeEntity(e, true);
        arena.Frames(1);
        Assert.Equal(2, arena.World.Entities.Count); // units that can leave their carrier stay in the battle
    }

    [Fact]
    public void A_unit_that_carries_itself_comes_alone()
    {
        using var arena = new Arena();
        // The row is number 1 and carries number 1. Followed without a stop, that would build
        // units without end.
        Design.Unit unit = arena.Rows.Units[1] = new Design.Unit
        {
            HP = 1,
            Entity = Arena.Body(Design.Layer.Air),
            CarryID = { new Design.CarryUnit { UID = { 1 } } },
        };
        unit.Entity.Extensions.EquippedPoints["Ma"] = new Design.FTransform();
        ZEntity e = arena.World.NewEntity(unit, default, default, Fixed.Zero, null, 0);
        Assert.Equal([e], arena.World.Entities);
    }

    [Fact]
    public void An_aircraft_takes_its_numbers_from_the_rows_of_its_levels()
    {
        using var arena = new Arena();
        Design.Airplane row = arena.Rows.Airplanes[1];
        arena.Rows.Equipments[4] = new Design.Equipment { HP = 300 };
        arena.Rows.Equipments[5] =
            new Design.Equipment { PS = new Design.PlaneSlot { Coef = 2, Def = { new Design.PlaneSlotItem { D = 0.5 } } } };
        arena.Rows.Equipments[6] = new Design.Equipment { HitSpeedUP = 2 };
        // Appended behind the arena's own first entry, so this is the armour of level 2. The fire
        // control below works the same way.
        row.Armor.Add(new Design.EquipmentLV { Equipment = 4 });
        row.FireControl.Add(new Design.EquipmentLV { Equipment = 6 });
        row.Gun = new Design.Weapon
        {
            Damage = 10,
            HitSpeed = new Design.HitSpeedType { Common = 1, Number = 1 },
            LV = { new Design.EquipmentLV { Equipment = 5 } },
        };
        Design.AircraftInfo leader = arena.Rows.BattleConfigs.Leader;
        leader.ArmorLV = 2;
        leader.ArmorBoost = 0.5; // of the first level's armour
        leader.MachineGunLV = 1;
        leader.FireControlLV = 2;
        arena.Rows.BattleConfigs.PlayerMinCP = 0.1;
        arena.Rows.BattleConfigs.PlayerCPGrowing = 0.2;
        arena.Rows.BattleConfigs.PlayerCustomCriticalProbLv = 2;

        ZEntity e = arena.World.NewAircraft(arena.World.Config.Team.Leader, null);

        ZEntity gun = Assert.Single(e.Group!.Equipments!);
        // 300 from the second armour level plus half of the first level's 100.
        Assert.Equal(350L, (long)e.Attributes!.HP.Value);
        // The gun's 10 times the coefficient 2 is 20 for the whole set; the single slot takes 0.5
        // of that, which is 10.
        Assert.Equal(20L, (long)e.Group.Attributes!.MachineGun.Damage);
        Assert.Equal(10L, (long)gun.Attributes!.Damage);
        // An interval of 1 divided by the speed-up of 2.
        Assert.Equal(Fixed.Half, e.Group.Attributes.MachineGun.Timing!.CommonSpeed);
        // 0.1 + 2 * 0.2 = 0.5: this level counts in full, whereas a ZLevel grows only from level
        // one on.
        Assert.Equal(0.5, (double)gun.Attributes.TotalCriticalProbValue, 0.001); // inherited from the pilot

        leader.EngineLV = 3;
        // The configuration is built again so that it holds the new engine level. Level 3 must
        // then throw and not quietly count as some other level.
        arena.World.Config = ZWorldConfig.FromDesign(arena.Rows.BattleConfigs, 1);
        Assert.Throws<ArgumentException>(() => arena.World.CalculateTotalEngineLevel());
    }

    [Theory]
    [InlineData(100, 0, 11.11)] // as the stage expects: the boss after 60 s
    [InlineData(200, 0, 33.33)] // no sooner than after half the time
    [InlineData(50, 0, 6.67)]
    [InlineData(50, 1, 11.11)] // engines doubled by a buff
    public void Engines_shorten_the_way_to_the_boss(int nudge, double addition, double speed)
    {
        using var arena = new Arena();
        arena.Rows.Equipments[1].Nudge = nudge;
        arena.Rows.Stages[1].MaxMovingRate = 2;
        arena.Rows.Stages[1].SpeedUpTime = 4;
        // An addition of 1 doubles the nudge of 50, so the last case equals the first. The upper
        // end is twice the lower one because MaxMovingRate is 2.
        MinMax<Fixed64> range = arena.World.CalculateMileageReduction(addition);
        Assert.Equal(speed, (double)range.Min, 0.01);
        Assert.Equal(2 * speed, (double)range.Max, 0.02);
    }

    [Fact]
    public void A_stage_replaces_drops_and_chooses_the_grade_tables()
    {
        using var arena = new Arena();
        Design.BattleConfig cfg = arena.Rows.BattleConfigs;
        cfg.MilageGrade.Add(new Design.PercentageGrade { Percentag = 7 });
        cfg.BattleItemLevels[5] = 3;
        // Two replacements for the same item: the later one wins, so 1 becomes 3.
        arena.Rows.Stages[1].DropReplace.Add([new Design.IDReplace { Old = 1, New = 2 }, new Design.IDReplace { Old = 1, New = 3 }]);

        ZWorldConfig main = ZWorldConfig.FromDesign(cfg, 1);
        // An item without an entry keeps its own number, and its level is 1.
        Assert.Equal((3L, 9L), (main.BattleItem.ResolveIdentifier(1), main.BattleItem.ResolveIdentifier(9)));
        Assert.Equal((3, 1), (main.BattleItem.ResolveLevel(5).Current, main.BattleItem.ResolveLevel(6).Current));
        // The mileage grades are taken over only in the Unlimited mode, set next; until then the
        // table is empty.
        Assert.Empty(main.StageGrade1.Array);
        arena.Rows.Stages[1].GameMode = Design.GameMode.Unlimited;
        Assert.Single(ZWorldConfig.FromDesign(cfg, 1).StageGrade1.Array);
        // No stage has the number 8, and that is an error, not an empty configuration.
        Assert.Throws<ArgumentException>(() => ZWorldConfig.FromDesign(cfg, 8));
    }
}
