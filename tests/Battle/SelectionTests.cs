/*
 * Checks which entities a skill's conditions select, and in which order. Most tests go through
 * Match, which sets up the same five entities in a new arena, turns the conditions into an
 * expression and returns the matches as numbers. Conditions can include or exclude, and several of
 * them narrow the result one after another. Two tests do without that field: one compares contacts
 * among many random capsules with the exact collision test, the other selects by hits entered by
 * hand.
 */
namespace Zentor.Battle.Tests;

/// <summary>
/// The field: the owner at the centre; on its side a friend at (0, 3); enemies at (0, 5), (4, 0) and, at half its hit
/// points, (0, -8). Expected are the entities' y, x for the one at the side.
/// </summary>
public class SelectionTests
{
    /// <summary>
    /// Results keep the order of joining, except where distance decides: there the order is nearest
    /// first, or farthest first with Ftn. MaxT is a number of entities, cut to a whole one, so 2.9
    /// keeps two and -1 none. Angles count from straight ahead, which puts the enemy at (4, 0) at
    /// -90. The tolerance of 3.9 just leaves out that same enemy. The one at (0, 5) carries buff 1
    /// once, so asking for two finds nobody.
    /// </summary>
    public static readonly TheoryData<Design.SelectConditionType, double[]> Includes = new()
    {
        { new() { Camp = Design.Camp.Opponent }, [5, 4, -8] },
        { new() { Camp = Design.Camp.BothTeamsChooseOne }, [0, 3] },
        { new() { Camp = Design.Camp.BothTeams }, [0, 3, 5, 4, -8] },
        { new() { STSelf = 1 }, [0] },
        { new() { SecS = new() { Radius = 4 } }, [3, 5, 4] }, // touching counts, the owner doesn't
        { new() { SecS = new() { Radius = 10, Sector = new() { S = -30, E = 30 } } }, [3, 5] },
        { new() { SecS = new() { Radius = 10, Sector = new() { S = -100, E = -80 } } }, [4] }, // clockwise is negative
        { new() { HPC = new() { NumT = Design.NumberType.Perc, Comp = Design.ComparisonOperator.Le, Num = 0.5 } }, [-8] },
        { new() { HPC = new() { Comp = Design.ComparisonOperator.G, Num = 50 } }, [0, 3, 5, 4] },
        { new() { ByDis = new() { MaxT = 2.9 } }, [0, 3] },
        { new() { ByDis = new() { MaxT = 2, Dtype = Design.DistanceType.Ftn } }, [-8, 5] },
        { new() { ByDis = new() { MaxT = 2, Dtype = (Design.DistanceType)2 } }, [-8, 5] }, // a way that this version doesn't know
        { new() { ByDis = new() { MaxT = -1 } }, [] },
        { new() { AC = new() { Axis = Design.Axis.Y, Comp = Design.ComparisonOperator.Ge, Number = 3 } }, [3, 5] },
        { new() { SAC = new() { Axis = Design.Axis.X, Comp = Design.ComparisonOperator.Eq, AllowableEerror = 3.9 } }, [0, 3, 5, -8] },
        { new() { WeaC = Design.WeaponCategory.Rocket }, [] },
        { new() { BID = new() { ID = 1 } }, [5] },
        { new() { BID = new() { ID = 1, Comp = new() { Comp = Design.ComparisonOperator.Ge, Num = 2 } } }, [] },
    };

    [Theory, MemberData(nameof(Includes))]
    public void A_condition_keeps_who_matches(Design.SelectConditionType condition, double[] expected)
    {
        using var arena = new Arena();
        Assert.Equal(expected, Match(arena, arena.Condition(condition)));
    }

    public static readonly TheoryData<Design.SelectConditionType, double[]> Excludes = new()
    {
        { new() { Camp = Design.Camp.Opponent }, [0, 3] },
        { new() { SecS = new() { Radius = 4 } }, [-8] }, // the owner isn't in a sector, but never comes back from one
    };

    [Theory, MemberData(nameof(Excludes))]
    public void An_exclusion_removes_who_matches(Design.SelectConditionType condition, double[] expected)
    {
        using var arena = new Arena();
        // The second argument is the exclusion; null leaves out the including condition.
        Assert.Equal(expected, Match(arena, arena.Condition(null!, condition)));
    }

    /// <summary>Far entities are sorted out before the exact tests. That must change neither the result nor its order.</summary>
    [Fact]
    public void Contacts_are_those_of_the_exact_tests()
    {
        using var arena = new Arena();
        var scid = new Design.SelectConditionID { Layer = Design.Layer.Air, ID = { arena.Condition(new() { Col = 1 }) } };
        SelectConditionExpression expression = SelectConditionExpression.FromDesign(scid);
        // A fixed seed makes a failure repeatable.
        var random = new System.Random(7);
        // The world's own list, so it follows the joins and removals below.
        List<ZEntity> all = arena.World.Entities;
        int contacts = 0;
        for (int round = 0; round < 30; round++)
        {
            for (int i = 0; i < 10; i++)
            {
                ZEntity e = arena.Join(random.NextDouble() * 30, random.NextDouble() * 30);
                // Capsules about 2 long with a radius below 1, turned at random on a field of 30
                // by 30, give both contacts and near misses.
                e.Collider!.Colliders![0] = new FCapsule2(
                    new FSegment2(FVector2.zero, new FVector2(random.NextDouble(), 2)), random.NextDouble());
                e.Transform!._localRotation = random.NextDouble() * 6;
            }

            foreach (ZEntity e in all)
            {
                List<ZEntity> found = expression.Match(new ZSkill { Owner = e });
                // The expected list is found the slow way, by testing every pair in the order of
                // the world's list. Comparing lists checks the order too.
                Assert.Equal(all.Where(other => other != e && ZCollisionHandler.Collide(e, other)), found);
                contacts += found.Count;
            }

            // Every third round removes an entity, so the selection is also tested after the list
            // has changed. The frame lets the removal take effect.
            if (round % 3 == 2)
            {
                arena.World.DisposeEntity(all[random.Next(all.Count)], true);
                arena.Frames(1);
            }
        }

        // Guards against a test that passes because nothing ever touches.
        Assert.True(contacts > 1000);
    }

    [Fact]
    public void A_random_trim_draws_once_for_each_that_goes()
    {
        using var arena = new Arena();
        long[] conditions = [arena.Condition(new() { Camp = Design.Camp.Opponent }), arena.Condition(new() { RandomTarget = 1 })];
        // Creates the world now, so that the next line clears any draws made on the way and the
        // count starts at zero.
        _ = arena.World;
        arena.Draws();
        Assert.Single(Match(arena, conditions));
        // Three opponents match and one may stay, so two go, with one draw each.
        Assert.Equal(2, arena.Draws());
    }

    [Fact]
    public void Hits_of_the_frame_select_by_who_dealt_them_and_how_they_ended()
    {
        using var arena = new Arena();
        ZEntity owner = arena.Join(0, 0, ZWorld.AllyGroupID);
        ZEntity victim = arena.Join(0, 5);
        var skill = new ZSkill { Owner = owner, Attributes = ZSkillAttributes.KNC };
        // Enters a critical hit on the victim without running a battle. It kills nobody, which is
        // why the condition on kills must fail below.
        victim.Determines!.Add(ZDetermineInfo.FromSkill(skill, victim, new ZDamage(Fixed64.One, DamageModifiers.Critical)));

        bool Matches(Design.SelectConditionType type)
        {
            List<ZEntity> list = [victim];
            // Select shortens the given list in place, so whoever is left has matched.
            SelectCondition.FromDesign(type)!.Select(skill, list, false);
            return list.Count > 0;
        }

        Assert.True(Matches(new() { NOA = Design.ProjectileKind.Generic }));
        Assert.True(Matches(new() { CritN = Design.ProjectileKind.Generic }));
        Assert.False(Matches(new() { NCritN = Design.ProjectileKind.Generic }));
        Assert.False(Matches(new() { KilN = Design.ProjectileKind.Generic }));
        Assert.False(Matches(new() { NOA = Design.ProjectileKind.Rocket }));
        Assert.False(Matches(new() { AtkN = Design.ProjectileKind.Generic })); // that one asks whether the owner was hit
    }

    private static double[] Match(Arena arena, params long[] conditions)
    {
        // The row has to exist before the buff is added to the enemy at (0, 5).
        arena.Rows.Buffs[1] = new Design.Buff { MinDT = 100, BuffRule = Design.BuffRuleType.Accumulate };
        ZEntity owner = arena.Join(0, 0, ZWorld.AllyGroupID);
        arena.Join(0, 3, ZWorld.AllyGroupID);
        ZBuffHandler.AddDefault(arena.Join(0, 5), 1, ZLevel.One);
        arena.Join(4, 0);
        ZEntity hurt = arena.Join(0, -8);
        // Half of the 100 that the others have.
        hurt.Attributes!.HP.Value = 50L;

        var scid = new Design.SelectConditionID { Layer = Design.Layer.SelfLayer };
        scid.ID.Add(conditions);
        List<ZEntity> matches = SelectConditionExpression.FromDesign(scid).Match(new ZSkill { Owner = owner });
        // One coordinate of each place is 0, so the sum of both is the other one and tells the
        // entities apart.
        return [.. matches.Select(e => (double)(e.Transform!.worldPosition.x + e.Transform.worldPosition.y))];
    }
}
