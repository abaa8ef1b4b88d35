/*
 * Tests what single skill effects do to the world: hits, direct death, buffs, summons, drops and
 * turning. A helper registers an effect as a skill and joins an owner for it; the tests then
 * mostly call Assign on that effect themselves, so that no trigger or frame comes between cause
 * and result. Only the last test lets frames run, because there the skills must fire on their own.
 * Random draws are counted where their number is part of the result.
 */
namespace Zentor.Battle.Tests;

public class EffectTests
{
    /// <summary>
    /// Shared by several tests, so none of them may change it.
    /// </summary>
    private static readonly Design.Effect _hit = new() { Damage = new Design.DamageType { ByFormula = 1 } };

    [Fact]
    public void A_killing_hit_is_marked_and_the_dead_are_passed_over()
    {
        using var arena = new Arena();
        ZEntity[] targets = [arena.Join(0, 5), arena.Join(0, 6)];
        ZSkill skill = Skill(arena, _hit, damage: 60);

        // Targets start with 100 hit points: the first hit of 60 leaves 40, the second kills and
        // carries the Kill mark. The third finds them dead and adds no entry, so two remain to
        // compare.
        Assign(skill, targets);
        Assign(skill, targets);
        Assign(skill, targets);

        foreach (ZEntity target in targets)
        {
            Assert.True(target.IsDead);
            Assert.Equal([0, DamageModifiers.Kill], target.Determines!.Select(hit => hit.Damage.Modifier.Value));
        }
    }

    [Fact]
    public void Once_the_stage_is_decided_hits_do_nothing_but_a_direct_death_kills()
    {
        using var arena = new Arena();
        ZEntity target = arena.Join(0, 5);
        // The 500 points would kill five times over, so it is the flag alone that keeps the target
        // alive.
        arena.World.Flags = ZWorldFlags.Reacting;
        Assign(Skill(arena, _hit, damage: 500), target);
        Assert.False(target.IsDead);
        Assign(Skill(arena, new() { DirectDeath = 1 }), target);
        Assert.True(target.IsDead);
    }

    [Fact]
    public void Targets_of_one_firing_share_a_buffs_number()
    {
        using var arena = new Arena();
        arena.Rows.Buffs[1] = new Design.Buff { MinDT = 9 };
        arena.Rows.Buffs[2] = new Design.Buff { MinDT = 9 };
        ZEntity[] targets = [arena.Join(0, 5), arena.Join(0, 6)];
        ZSkill skill = Skill(arena, new() { GiveBuff = new Design.IntArray { ID = { 1, 2 } } });

        // Called directly, because the helper passes entities only and here the owner must be a
        // target of the same call. The two entities share 1 and 2; the owner, reached through
        // Self, gets numbers of its own, 3 and 4.
        skill.EffectGroups[0].Effects[0].Assign(skill, new ZTargets
        {
            Kind = TargetKinds.Entities | TargetKinds.Self,
            Entities = [.. targets],
        });

        foreach (ZEntity target in targets)
            Assert.Equal([1, 2], target.Buffs!.Select(buff => buff.InstanceID));
        Assert.Equal([3, 4], skill.Owner.Buffs!.Select(buff => buff.InstanceID));
    }

    [Theory]
    [InlineData(Design.GenerateType.Gtorder, 5, 3, 0)]
    [InlineData(Design.GenerateType.Gtorder, 2, 2, 0)]
    [InlineData(Design.GenerateType.Gtrandom, 2, 2, 3)] // the whole order is drawn
    public void A_summon_fills_its_places(Design.GenerateType order, int count, int expected, int draws)
    {
        using var arena = new Arena();
        arena.Rows.Units[1] = new Design.Unit { HP = 200, Entity = Arena.Body(Design.Layer.Air) };
        var places = new Design.GeneralSummon { GT = order };
        // Three places limit the summon: five units asked for give three, two give two.
        for (int i = 0; i < 3; i++)
            places.TData.Add(new Design.TransformData { Origin = Design.TransformOrigin.Rw });
        ZSkill skill = Skill(arena, new()
        {
            Summon = new Design.SummonUnit
            {
                ID = 1,
                Number = count,
                SP = new Design.SummonPosition { GS = places },
                SNS = Design.SummonNumericalSetting.SummonHpp,
                SC = Design.SummonCamp.SummonOppnent,
            },
        });
        // The owner is down to 25 of 100, and the summoned units start with the same share of
        // their own maximum: 200 * 0.25 = 50.
        skill.Owner.Attributes!.HP.Value = 25L;
        // New entities are appended to the list, so the slice from here on holds just the summoned
        // ones.
        int before = arena.World.Entities.Count;
        // Joining the owner may have drawn numbers, so the count starts anew here.
        arena.Draws();

        skill.EffectGroups[0].Effects[0].Assign(skill, new ZTargets { Kind = TargetKinds.Self });

        Assert.Equal(draws, arena.Draws());
        List<ZEntity> summoned = arena.World.Entities[before..];
        Assert.Equal(expected, summoned.Count);
        Assert.All(summoned, e => Assert.Equal((50L, ZWorld.EnemyGroupID), ((long)e.Attributes!.HP.Value, e.Group!.GroupID)));
    }

    [Theory]
    [InlineData(10000, 3, new long[] { 10000 }, 3, 3)] // a certain table draws only the item
    [InlineData(9999, 1, new long[] { 10000 }, 2, 1)]
    [InlineData(10000, 0, new long[] { 10000 }, 0, 0)]
    [InlineData(10000, 50, new long[] { 0 }, 50, 0)] // the rest of the weights up to 10000 drops nothing
    [InlineData(10000, 50, new long[] { 0, 20000 }, 50, 50)]
    public void A_drop_table_is_drawn_before_its_items(long chance, int count, long[] weights, int draws, int items)
    {
        using var arena = new Arena();
        arena.Rows.BattleItems[1] = new Design.BattleItem { Entity = Arena.Body(Design.Layer.NoCollision) };
        arena.Rows.BattleDropProbs[1] = new Design.BattleDropProb { TotelProb = chance };
        // All weights lead to the same item, so only the number of items matters. Weights 0 and
        // 20000 pass 10000 and leave no room for an empty draw, whereas a lone 0 leaves nothing
        // else.
        foreach (long weight in weights)
            arena.Rows.BattleDropProbs[1].ItemProb.Add(new Design.IDProb { BattleItem = 1, Prob = weight });
        ZEffectDrop drop = ZEffectDrop.FromDesign([new Design.IDCount { ID = 1, Count = count }], default);
        var skill = new ZSkill { Owner = arena.Join(0, 0) };
        arena.Draws();

        // Select decides what falls and Drop brings it into the world, each with its own draws.
        // With a chance of 9999 the table costs one draw and its single item another, which makes
        // 2.
        List<ItemProb> selected = drop.Select(skill);
        Assert.Equal((draws, items), (arena.Draws(), selected.Count));

        drop.Drop(skill.Owner, selected);
        Assert.Equal(2 * items, arena.Draws()); // each item's speed, then its direction
    }

    [Theory]
    [InlineData(0, -5, 1)] // far: one step
    [InlineData(1, 100, 0.01)] // near: exactly there
    public void An_entity_turns_by_its_rate(double x, double y, double turn)
    {
        using var arena = new Arena();
        ZSkill skill = Skill(arena, new() { MaxRotate = 32 * 180 / Math.PI }); // one radian in a frame
        // The owner faces up. A target straight behind needs a turn of pi and gets one radian; the
        // one at (1, 100) needs about 1 / 100 and gets all of it.
        Assign(skill, arena.Join(x, y));
        // Only the size is compared, as a target straight behind may be reached either way round.
        Assert.Equal(turn, Math.Abs((double)skill.Owner.Transform!._localRotation), 0.005);
    }

    [Fact]
    public void Units_that_multiply_themselves_stop_before_the_machine_does()
    {
        using var arena = new Arena();
        // The skill comes first because the unit row needs its id. It names the unit only by
        // number, so that row can follow.
        long split = arena.Skill(Arena.Self, new()
        {
            Summon = new Design.SummonUnit
            {
                ID = 1,
                Number = 2,
                SP = new Design.SummonPosition
                {
                    GS = new Design.GeneralSummon { TData = { new Design.TransformData(), new Design.TransformData() } },
                },
            },
        }, Arena.Every(0));
        arena.Rows.Units[1] = new Design.Unit { HP = 1, Entity = Arena.Body(Design.Layer.Air, split) };
        arena.Join(0, 0, skills: split);
        arena.Frames(20);
        // If every unit split in every frame, the count would triple each time, to about 3.5
        // billion after 20 frames. The lower bound shows that they do multiply, the upper one that
        // a limit holds.
        Assert.InRange(arena.World.Entities.Count, 1000, 5000);
    }

    private static ZSkill Skill(Arena arena, Design.Effect effect, double damage = 0)
    {
        // The owner joins at the origin among the allies and is itself an entity of the world,
        // which matters to tests that count entities.
        long id = arena.Skill(Arena.Self, effect);
        return arena.Join(0, 0, ZWorld.AllyGroupID, damage, id).Skills![0];
    }

    /// <summary>
    /// Applies the first effect of the first group at once, without trigger, target search or
    /// frame.
    /// </summary>
    private static void Assign(ZSkill skill, params ZEntity[] targets) =>
        skill.EffectGroups[0].Effects[0].Assign(skill, new ZTargets { Kind = TargetKinds.Entities, Entities = [.. targets] });
}
