/*
 * Runs skills in a small battle arena, from the timing of a weapon to the chance, fallback and
 * failure of single skills. The tests write design rows first, let entities join that refer to
 * them by ID, then advance frames or trigger a skill directly and look at hit points, deaths,
 * draws or the skill list. Rows have to be complete before the entity that uses them joins. One
 * test measures memory instead, as a running battle is expected to allocate nothing.
 */
namespace Zentor.Battle.Tests;

public class SkillTests
{
    [Fact]
    public void A_weapon_fires_its_bursts_and_its_shots_take_hit_points()
    {
        using var arena = new Arena();
        // Both conditions have to hold for the same entity: it is an opponent and it collides. The
        // skill that uses this trigger belongs to the shot, not to the gunner.
        var touching = new Design.SkillTrigger
        {
            SCID = new Design.SelectConditionID
            {
                Layer = Design.Layer.AttackLayer,
                ID =
                {
                    arena.Condition(new() { Camp = Design.Camp.Opponent }),
                    arena.Condition(new() { Col = 1 }),
                },
                NC = new Design.NumberCondition { Number = 1 },
            },
        };
        long hit = arena.Skill(Arena.Matched, new() { Damage = new Design.DamageType { ByFormula = 1 } }, touching);
        // One skill carries two effect groups with different targets: the first damages whoever
        // matched, this one works on the shot itself.
        arena.Rows.Skills[hit].EffectGroup.Add(Group(arena, Arena.Self, new() { UnitCancel = 1 }));
        arena.Rows.Projectiles[1] = new Design.Projectile
        {
            Entity = Arena.Body(Design.Layer.P, hit),
            Speed = FixedTime.FramesPerSecond, // one unit in a frame
            ByValue = 10,
        };
        arena.Rows.Projectiles[1].Entity.AttackLayer = Design.Layer.Air;
        long shoot = arena.Skill(
            new() { SP = new Design.SpecifiedDirection { AT = Design.AngleType.Toward } },
            new() { Projectile = 1 });
        arena.Rows.UnitEquipments[1] = new Design.UnitEquipment
        {
            HitSpeed = new Design.HitSpeedType { ST = 0.5, Continuous = 0.25, Common = 1, Number = 3 },
            Weapon = new Design.PlaneSlot { Def = { new Design.PlaneSlotItem { D = 1, SKILL = { shoot } } } },
        };
        var gunner = new Design.Unit { HP = 100, Entity = Arena.Body(Design.Layer.Air), EquipmentID = { 1 } };
        arena.World.NewEntity(gunner, default, ZTransformData.Top(FVector2.zero), Fixed.Zero, null, 0);
        // The target stands ten units from the gunner and doesn't move, so each shot needs the
        // same time to arrive and the gaps between hits equal the gaps between shots.
        ZEntity target = arena.Join(0, 10, ZWorld.AllyGroupID);

        var hits = new List<int>();
        for (int frame = 1; frame <= 100; frame++)
        {
            // Hit points are compared frame by frame, so two hits in one frame would show up as a
            // loss of 20 and fail.
            Fixed64 before = target.Attributes!.HP.Value;
            arena.Frames(1);
            if (target.Attributes.HP.Value == before)
                continue;
            Assert.Equal(10L, (long)(before - target.Attributes.HP.Value));
            hits.Add(frame);
        }

        // At 32 frames a second, Continuous 0.25 gives 8 frames between the shots of a burst, and
        // Common 1 gives 32 from the last shot of a burst to the first of the next. Two bursts of
        // three make six hits and thus five gaps.
        Assert.Equal([8, 8, 32, 8, 8], hits.Zip(hits.Skip(1), (a, b) => b - a));
        Assert.Equal(3, arena.World.Entities.Count); // no shot is left behind
    }

    [Fact]
    public void An_aircrafts_weapon_loses_no_time_to_whole_frames()
    {
        using var arena = new Arena();
        // 0.11 seconds are 3.52 frames. Over 352 frames that makes 100 shots, but if each wait
        // were rounded up to 4 frames there would be 88. The remainder of a frame must therefore
        // carry over from one Reset to the next.
        ZSkillShotTiming timing = ZSkillShotTiming.FromDesign(arena.Join(0, 0), new Design.HitSpeedType { Common = 0.11, Number = 1 },
            Fixed.One, ZTags.EQUIP_MACHINEGUN);
        int shots = 0;
        for (int frame = 0; frame < 11 * FixedTime.FramesPerSecond; frame++)
        {
            arena.Frames(1);
            if (!timing.Check(arena.World.Timer.Now))
                continue;
            timing.Reset();
            shots++;
        }

        Assert.Equal(100, shots);
    }

    [Theory]
    [InlineData(0, 0, true)] // no chance given: always, and without a draw
    [InlineData(1, 1, true)]
    [InlineData(0.0001, 1, false)]
    public void A_group_draws_for_its_chance(double chance, int draws, bool applies)
    {
        using var arena = new Arena();
        long id = arena.Skill(Arena.Self, new() { DirectDeath = 1 });
        arena.Rows.Skills[id].EffectGroup[0].Prob = chance;
        ZEntity e = arena.Join(0, 0);
        // The result is dropped on purpose: this call takes the draws made during setup out of the
        // count checked below.
        arena.Draws();

        arena.World.TriggerEntitySkill(e, (int)id);

        Assert.Equal(draws, arena.Draws());
        Assert.Equal(applies, e.IsDead);
    }

    /// <summary>
    /// The two ways to run a skill differ for an inactive owner. CheckAndTrigger refuses
    /// altogether, while DoCheckV2 followed by DoEffectV2 still lets the fallback marked
    /// AlwaysCheck through, which kills the owner.
    /// </summary>
    [Fact]
    public void An_inactive_owner_fires_nothing_but_a_fallback_in_the_frames_own_check()
    {
        using var arena = new Arena();
        long fallback = arena.Skill(Arena.Self, new() { DirectDeath = 1 });
        arena.Rows.Skills[fallback].Hint = Design.SkillHint.AlwaysCheck;
        long id = arena.Skill(Arena.Self, new() { UnitCancel = 1 });
        arena.Rows.Skills[id].DefaultID = fallback;
        ZEntity e = arena.Join(0, 0, skills: id);
        // Set returns the changed flags and leaves its operand alone, so the result has to be
        // assigned back.
        e.Phases = e.Phases.Set(ZEntityPhases.Inactive);

        Assert.False(e.Skills![0].CheckAndTrigger());
        Assert.False(e.IsDead);
        Assert.True(e.Skills[0].DoEffectV2(e.Skills[0].DoCheckV2()));
        Assert.True(e.IsDead);
    }

    [Fact]
    public void A_skill_outlives_one_that_falls_back_on_it_in_between()
    {
        using var arena = new Arena();
        var anybody = new Design.SkillTrigger
        {
            SCID = new Design.SelectConditionID
            {
                Layer = Design.Layer.AttackLayer,
                ID = { arena.Condition(new() { Camp = Design.Camp.Opponent }) },
                NC = new Design.NumberCondition { Number = 1 },
            },
        };
        long second = arena.Skill(Arena.Matched, new() { UnitCancel = 1 }, anybody);
        long first = arena.Skill(Arena.Self, new() { DirectDeath = 1 }, new Design.SkillTrigger { NOE = 0 });
        // The second skill now has two roles in one pass: it is in the entity's list in its own
        // right and is also the fallback of the first. Ending its use as a fallback must not take
        // it out of the list.
        arena.Rows.Skills[first].DefaultID = second;
        ZEntity e = arena.Join(0, 0, skills: [first, second]);
        // The Opponent condition needs somebody of the other group, or the second skill would find
        // no target.
        arena.Join(0, 10, ZWorld.AllyGroupID);

        ZWorld.TriggerSkillsParallelWithDisposeCheck(e.Skills!); // both are checked before either has its effect
        arena.Frames(1);

        Assert.Equal([(int)first, (int)second], e.Skills!.Select(skill => skill.ID));
    }

    [Fact]
    public void Rows_that_fail_or_lead_back_to_themselves_cost_a_skill_not_the_battle()
    {
        using var arena = new Arena();
        long loop = arena.Skill(Arena.Self, new() { UnitCancel = 1 }, new Design.SkillTrigger { NOE = 0 });
        // A skill that is its own fallback would recurse without end if the chain weren't cut. It
        // stays in the list, whereas the skill that hands out the missing skill 7 is dropped when
        // it fires.
        arena.Rows.Skills[loop].DefaultID = loop;
        long missing = arena.Skill(Arena.Self, new() { GiveSkill = new Design.IntArray { ID = { 7 } } }, Arena.Every(1));
        ZEntity e = arena.Join(0, 0, skills: [loop, missing]);

        arena.Seconds(2);

        Assert.Equal([(int)loop], e.Skills!.Select(skill => skill.ID));
    }

    [Fact]
    public void A_warm_frame_in_which_nobody_comes_or_goes_leaves_no_garbage()
    {
        using var arena = new Arena();
        arena.Rows.Buffs[1] = new Design.Buff { MinDT = 100, NoCollision = 1 };
        // The look skill, the buff and the AI action are there to make selection, buffs and AI run
        // in the measured frames too, not just movement.
        long look = arena.Skill(Arena.Matched, new() { UnitCancel = 1 }, new Design.SkillTrigger
        {
            SCID = new Design.SelectConditionID
            {
                Layer = Design.Layer.AttackLayer,
                ID = { arena.Condition(new() { Camp = Design.Camp.Opponent }), arena.Condition(new() { Col = 1 }) },
                NC = new Design.NumberCondition { Number = 1 },
            },
        });
        arena.Rows.UnitAIs[1] = new Design.UnitAI { MaxPriority = 1, AIActionID = { new Design.AIActionProb { Prio = 1, Prob = 1 } } };
        var unit = new Design.Unit { HP = 1, AIID = { 1 }, Entity = Arena.Body(Design.Layer.Air, look) };
        unit.Entity.DefaultBuff.Add(1);
        for (int i = 0; i < 50; i++)
            arena.World.NewEntity(unit, default, default, Fixed.Zero, null, 0);

        // The first hundred frames fill pools and grow lists to their final size; what they
        // allocate is left out. The counter covers the current thread, so work by other threads
        // doesn't disturb it.
        arena.Frames(100);
        long before = GC.GetAllocatedBytesForCurrentThread();
        arena.Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Gets an effect group by building a whole skill, taking its first group and removing the
    /// skill's row again, so that the group can be added to another skill without leaving a spare
    /// one behind.
    /// </summary>
    private static Design.EffectGroup Group(Arena arena, Design.EffectTarget target, Design.Effect effect)
    {
        long other = arena.Skill(target, effect);
        Design.EffectGroup group = arena.Rows.Skills[other].EffectGroup[0];
        arena.Rows.Skills.Remove(other);
        return group;
    }
}
