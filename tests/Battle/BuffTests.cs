/*
 * Gives buffs to units in an Arena, lets frames pass and checks hit points, attributes and the
 * list of buffs. Give hands a design row straight to the battle's BuffHandler, with the unit as
 * both giver and receiver, so no skill has to fire first. What a buff does is looked for only
 * after at least one frame has run.
 */
namespace Zentor.Battle.Tests;

public class BuffTests
{
    private static readonly Design.BuffData _hurt = Value(-1);

    /// <summary>
    /// The end wins over an activation that falls on it: with 0.5 s and 0.25 s only the one at 0.25
    /// s counts, which leaves 99 of 100. The 5 seconds outlast each duration, so the list must end
    /// up empty.
    /// </summary>
    [Theory]
    [InlineData(3, 1, 98)] // at 1 s and 2 s; at 3 s it has ended
    [InlineData(3, 0, 100)]
    [InlineData(3, -1, 100)] // a negative interval counts as none
    [InlineData(0.5, 0.25, 99)]
    public void A_buff_activates_at_its_intervals(double duration, double interval, long left)
    {
        using var arena = new Arena();
        ZEntity e = arena.Join(0, 0);
        Give(arena, e, new() { MinDT = duration, Interval = interval, HOT = _hurt });
        arena.Seconds(5);
        Assert.Equal(left, (long)e.Attributes!.HP.Value);
        Assert.Empty(e.Buffs!);
    }

    /// <summary>
    /// The activation takes 500 from 100 hit points within the first second, but the unit counts as
    /// dead only a frame later.
    /// </summary>
    [Fact]
    public void Damage_over_time_kills_in_the_next_frame()
    {
        using var arena = new Arena();
        ZEntity e = arena.Join(0, 0);
        Give(arena, e, new() { MinDT = 9, Interval = 1, HOT = Value(-500) });
        arena.Seconds(1);
        Assert.False(e.IsDead);
        arena.Frames(1);
        Assert.True(e.IsDead);
    }

    [Fact]
    public void Nobody_is_healed_once_the_result_is_written()
    {
        using var arena = new Arena();
        ZEntity e = arena.Join(0, 0);
        // Leaves room for healing below the 100 that Join gives. The first second brings 50 + 10 =
        // 60, and the five seconds after the flag must add nothing, though the buff lasts for 9.
        e.Attributes!.HP.Value = (Fixed64)50;
        Give(arena, e, new() { MinDT = 9, Interval = 1, HOT = Value(10) });
        arena.Seconds(1);
        arena.World.Flags = arena.World.Flags.Set(ZWorldFlags.Reacting);
        arena.Seconds(5);
        Assert.Equal(60, (long)e.Attributes.HP.Value);
    }

    [Theory]
    [InlineData(Design.BuffRuleType.Coexist, 2, 1)]
    [InlineData(Design.BuffRuleType.Ccr, 1, 1)] // the new one replaces
    [InlineData(Design.BuffRuleType.Cccbr, 1, 1)] // the old one refuses
    [InlineData(Design.BuffRuleType.Accumulate, 1, 2)]
    public void A_class_rules_over_its_buffs(Design.BuffRuleType rule, int buffs, long accumulated)
    {
        using var arena = new Arena();
        ZEntity e = arena.Join(0, 0);
        var row = new Design.Buff { MinDT = 9, Accumulator = 1, BuffClass = 5, BuffRule = rule };
        Give(arena, e, row);
        arena.Frames(1);
        // The same row again, so that the rule of its class has to decide. Accumulate keeps one
        // buff and adds up the Accumulator: 1 + 1 = 2.
        Give(arena, e, row);
        arena.Frames(1);
        Assert.Equal(buffs, e.Buffs!.Count);
        Assert.Equal(accumulated, (long)e.Buffs[^1].AccValue);
    }

    [Theory]
    [InlineData(Design.BuffType.Rb, false, true)]
    [InlineData(Design.BuffType.Nrb, false, false)]
    [InlineData(Design.BuffType.Edb, false, false)]
    [InlineData(Design.BuffType.Nrb, true, true)]
    public void A_cancel_leaves_lasting_buffs_and_fires_no_end(Design.BuffType type, bool force, bool ends)
    {
        using var arena = new Arena();
        // This skill kills its own unit, so IsDead shows whether the end of the buff has fired.
        long end = arena.Skill(Arena.Self, new() { DirectDeath = 1 });
        ZEntity e = arena.Join(0, 0);
        var row = new Design.Buff { MinDT = 2, BuffType = type, EndTriggeredSkill = end };
        Give(arena, e, row);
        // Row and ID are those that Give used. Without force only the Rb buff goes; the others run
        // out after their 2 seconds and fire their end.
        arena.World.BuffHandler.Cancel(e, new ZEffectBuffCancel.BuffData { Buff = row, ID = 1 }, force);
        arena.Frames(2);
        Assert.Equal(ends, e.Buffs!.Count == 0);
        arena.Seconds(2);
        Assert.Equal(!ends, e.IsDead); // the end of a buff that ran out does fire
    }

    [Fact]
    public void Older_buffs_of_a_class_take_their_share_of_its_cap_first()
    {
        using var arena = new Arena();
        ZEntity e = arena.Join(0, 0);
        foreach (double value in (double[])[80, 50])
        {
            // The first buff gets its full 80, the second only 100 - 80 = 20 of its 50. The unit
            // has no damage of its own, so the total is 100.
            Give(arena, e, new()
            {
                MinDT = 9,
                BuffClass = 1,
                BDamage = new Design.BuffWeaponData { Data = Value(value) },
                BuffLimit = new Design.BuffLimitType { VLimit = 100 },
            });
        }

        arena.Frames(1);
        Assert.Equal([80L, 20L], e.Buffs!.Select(buff => (long)((ZDamageBuff)buff).Value));
        Assert.Equal(100L, (long)e.Attributes!.TotalDamage);
    }

    [Fact]
    public void Shields_are_spent_in_order_and_stay_spent()
    {
        using var arena = new Arena();
        ZEntity e = arena.Join(0, 0);
        ZEntity attacker = arena.Join(0, 9, damage: 60);
        Give(arena, e, new() { MinDT = 9, EnergyShield = Value(30) });
        Give(arena, e, new() { MinDT = 9, EnergyShield = Value(50) });
        arena.Frames(1);

        // The hit of 60 uses up the shield of 30 and takes 30 from the one of 50, which leaves 20.
        // Shields filled up again by the next buff would show 80 below.
        Assert.Equal(DamageModifiers.Shield, e.Attributes!.TakeDamageFrom(attacker).Modifier.Value);
        arena.Frames(1);
        Give(arena, e, new() { MinDT = 9, NoCollision = 1 }); // every change assigns all buffs anew
        arena.Frames(1);

        Assert.Equal(20L, (long)e.Attributes.BuffedShieldValue);
        Assert.Equal(100L, (long)e.Attributes.HP.Value);

        // The remaining 20 hold back their part of the 60, so 40 reach the hit points: 100 - 40 =
        // 60.
        e.Attributes.TakeDamageFrom(attacker); // breaks the last one, and the rest goes through
        Assert.Equal(60L, (long)e.Attributes.HP.Value);
    }

    [Fact]
    public void A_global_buff_acts_from_the_update_after_it_was_given_until_it_ends()
    {
        using var arena = new Arena();
        Give(arena, arena.Join(0, 0), new() { MinDT = 1, DontPause = 1 });
        arena.Frames(1);
        Assert.True(arena.World.Buffs.Any(ZWorldBuff.AvoidPause));
        arena.Seconds(1);
        Assert.False(arena.World.Buffs.Any(ZWorldBuff.AvoidPause));
    }

    [Fact]
    public void A_buff_that_outlasts_the_clock_doesnt_wrap()
    {
        using var arena = new Arena();
        arena.Seconds(10);
        ZEntity e = arena.Join(0, 0);
        // The clock has to run first: 10 + 32760 = 32770 s is past 32767, the most that 16 bits
        // with a sign can hold. An end that wrapped would lie in the past, and the buff would be
        // gone.
        Give(arena, e, new() { MinDT = 32760, NoCollision = 1 });
        arena.Frames(2);
        Assert.True(e.Attributes!.Buffs.Any(ZEntityBuffs.NoCollision));
    }

    /// <summary>
    /// A fixed amount. As HOT it hurts below zero and heals above.
    /// </summary>
    private static Design.BuffData Value(double value) => new() { BySet = new Design.BySet { ByValue = value } };

    private static void Give(Arena arena, ZEntity e, Design.Buff row) =>
        arena.World.BuffHandler.Add(e, e, new ZEffectGiveBuff.BuffData { Buff = row, ID = 1, Level = ZLevel.One }, 1);
}
