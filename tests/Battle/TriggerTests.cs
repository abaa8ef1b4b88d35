/*
 * Checks when skill triggers let a skill fire. The rhythm test plays a world frame by frame and
 * recognises a firing by the buff its skill adds, while the other tests call the check directly.
 * Time is counted in frames of 1/32 s, and chance is compared with a second generator of the same
 * seed.
 */
namespace Zentor.Battle.Tests;

public class TriggerTests
{
    /// <summary>The seconds after the first check at which a skill with the trigger fires.</summary>
    public static readonly TheoryData<Design.SkillTrigger, double[]> Rhythms = new()
    {
        { Arena.Every(2), [0, 2, 4] },
        { Arena.Every(2, first: 1), [1, 3, 5] },
        { new() { NOE = 2 }, [0, 0.03125] },
        { new() { RCDT = new() { RST = Range(1), RCD = Range(2), OP = Design.Operation.Passive } }, [1, 3, 5] },
        { new() { CDT = new() { CD = 1 } }, [] }, // "active": fires only when the skill is called
        { new() { MV = new() { Comp = Design.ComparisonOperator.L, Num = -1 } }, [] },
    };

    [Theory, MemberData(nameof(Rhythms))]
    public void A_trigger_sets_the_rhythm(Design.SkillTrigger trigger, double[] expected)
    {
        using var arena = new Arena();
        // The skill's only effect is to give buff 1, which makes a firing visible among the buff
        // events.
        long id = arena.Skill(Arena.Self, new() { GiveBuff = new Design.IntArray { ID = { 1 } } }, trigger);
        arena.Rows.Buffs[1] = new Design.Buff { MinDT = 100 };
        arena.Join(0, 0, skills: id);

        var fired = new List<double>();
        // Frames 0 to 191 are played, so a trigger with a period of 2 s fires at 0, 2 and 4, and
        // the firing at 6 falls outside.
        for (int frame = 0; frame < 6 * FixedTime.FramesPerSecond; frame++)
        {
            // Events of earlier frames must go first, or one firing would be counted again in the
            // next frame.
            arena.World.Commands.Clear();
            arena.Frames(1);
            if (arena.World.Commands.BuffEvents.Any(e => e.EventKind == ZBuffBehaviourEvents.Added))
                fired.Add((double)frame / FixedTime.FramesPerSecond);
        }

        Assert.Equal(expected, fired);
    }

    [Theory]
    [InlineData(2, 0, false, 1, false)]
    [InlineData(2, 0, false, 2, true)]
    [InlineData(2, 0, true, 1, true)] // contrary: fewer than two
    [InlineData(2, 0, true, 2, false)]
    [InlineData(0, 5, false, 2, true)] // two matches in each of three checks
    [InlineData(0, 7, false, 2, false)]
    [InlineData(0, 0, false, 2, false)] // without a number to reach it never passes
    public void A_selection_counts_its_matches(int number, int accumulation, bool contrary, int enemies, bool passes)
    {
        using var arena = new Arena();
        var scid = new Design.SelectConditionID { Layer = Design.Layer.Air, Contrary = contrary };
        scid.ID.Add(arena.Condition(new() { Camp = Design.Camp.Opponent }));
        // With both numbers at zero NC stays unset, which is the case of the last row.
        if (number > 0)
            scid.NC = new() { Number = number };
        else if (accumulation > 0)
            scid.NC = new() { Accumulation = accumulation };
        ZEntity owner = arena.Join(0, 0, ZWorld.AllyGroupID);
        for (int i = 0; i < enemies; i++)
            arena.Join(i, 5);

        var trigger = SkillSelectConditionTrigger.FromDesign(scid);
        var skill = new ZSkill { Owner = owner, Triggers = [trigger] };
        // An accumulation gets up to three checks and stops at the first that passes: two enemies
        // add up to 2, 4, 6, which reaches 5 but not 7. The other rows get a single check.
        bool passed = skill.CheckTrigger() || (accumulation > 0 && (skill.CheckTrigger() || skill.CheckTrigger()));

        Assert.Equal(passes, passed);
        skill.ResetTrigger();
        Assert.Null(trigger.Actives);
    }

    [Fact]
    public void A_chance_draws_at_every_check_and_includes_its_bound()
    {
        using var arena = new Arena();
        var skill = new ZSkill { Owner = arena.Join(0, 0) };
        var trigger = SkillProbTrigger.Create(0.25);
        // The twin must stand at the same place in the sequence as the arena's generator, so its
        // NextIndex matches the Draws call. From there one draw more or less per check would set
        // the two apart.
        var twin = new VarientValueSelector(1);
        arena.Draws();
        twin.NextIndex(int.MaxValue);
        // A chance of 0.25 is 2500 in 10000, and a draw of exactly 2500 still passes. So many
        // rounds make it likely that the bound itself comes up.
        for (int i = 0; i < 50_000; i++)
            Assert.Equal(twin.NextProb(10000) <= 2500, trigger.Check(skill));
    }

    /// <summary>
    /// Equal ends leave a random range a single value, which makes the expected times exact.
    /// </summary>
    private static Design.RangedNumber Range(double value) => new() { Min = value, Max = value };
}
