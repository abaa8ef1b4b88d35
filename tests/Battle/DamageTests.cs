/*
 * Pins how a hit is worked out between two entities: the damage taken, the modifier reported, the
 * hit points left and the number of random draws, which must stay the same for a battle to replay
 * alike. The hits go through the target's attributes in a small arena, while the armour and level
 * cases need only the value objects. xUnit builds a new instance for each case, so no case sees
 * another's arena.
 */
namespace Zentor.Battle.Tests;

public sealed class DamageTests : IDisposable
{
    private readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    [Theory]
    [InlineData(0, 0, 0, 30, DamageModifiers.None, 1)]
    [InlineData(0, 0.5, 1, 45, DamageModifiers.Critical, 0)] // a certain hit draws no random number
    [InlineData(0, 0.5, -3, 30, DamageModifiers.None, 1)] // debuffed below zero: never, not always
    [InlineData(50, 0, 0, 40, DamageModifiers.None, 1)] // 1 + 50 / (50 + 100)
    public void A_hit(double technique, double criticalRate, double criticalChance, double taken, int modifier, int draws)
    {
        _arena.Rows.BattleConfigs.RC = 1;
        ZEntity attacker = _arena.Join(0, 0, damage: 30), target = _arena.Join(50, 0);
        attacker.Attributes!.ShootingTechnique = technique;
        attacker.Attributes.Shared.CriticalMultiplier = criticalRate;
        attacker.Attributes.Shared.CriticalProb = criticalChance;
        // Draws() gives the draws since the last call, so this call throws away those of the
        // set-up.
        _arena.Draws();
        ZDamage hit = target.Attributes!.TakeDamageFrom(attacker);
        Assert.Equal(draws, _arena.Draws());
        // One decimal place is compared, since 1 + 50 / 150 has no exact fixed-point value.
        Assert.Equal(taken, (double)hit.Value, 1);
        Assert.Equal(100 - taken, (double)target.Attributes.HP.Value, 1);
        Assert.Equal(modifier, hit.Modifier.Value);
    }

    [Fact]
    public void Immunity_leaves_even_the_random_numbers_alone()
    {
        ZEntity attacker = _arena.Join(0, 0, damage: 30), target = _arena.Join(50, 0);
        target.Attributes!.Buffs = ZEntityBuffs.ImmunityDamage;
        _arena.Draws();
        Assert.Equal(ZDamage.Immunity, target.Attributes.TakeDamageFrom(attacker));
        Assert.Equal(0, _arena.Draws());
        Assert.Equal(100, (double)target.Attributes.HP.Value);
    }

    [Theory]
    [InlineData(0, 60, 60, DamageModifiers.None)]
    [InlineData(0.25, 60, 45, DamageModifiers.Defense)]
    [InlineData(1.5, 60, 0, DamageModifiers.Defense)]
    public void Armour_takes_its_share(double reduction, int damage, double left, int modifier)
    {
        // A reduction of 0.25 leaves 60 * 0.75 = 45. One of 1.5 would leave -30, but the result
        // stops at 0, so heavy armour does not turn a hit into healing.
        var attributes = new ZEntityAttr { BuffedReduceDamageValue = reduction };
        ZDamage hit = attributes.ResistDamage(new ZDamage((long)damage, 0));
        Assert.Equal(left, (double)hit.Value);
        Assert.Equal(modifier, hit.Modifier.Value);
    }

    [Theory]
    [InlineData(Design.NumericalType.MaxHp, 100)]
    [InlineData(Design.NumericalType.RemainingHp, 70)]
    [InlineData(Design.NumericalType.LossHp, 30)]
    [InlineData(Design.NumericalType.NoData, 1)]
    public void A_skill_can_hit_by_a_value_of_its_target(Design.NumericalType value, double taken)
    {
        ZEntity attacker = _arena.Join(0, 0), target = _arena.Join(50, 0);
        // With 70 of 100 left, the maximum, the rest and the loss all differ, so a mix-up of them
        // shows.
        target.Attributes!.HP.Value = 70L;
        var skill = new ZSkill { Owner = attacker, Level = new ZLevel(3) };
        // At level 3 the factor is 0.5 + 2 * 0.25 = 1, so the hit equals the chosen value itself.
        // With NoData the factor alone is the damage.
        ZDamage hit = target.Attributes.TakeDamageFromByNumbericalType(skill, target,
            new Design.ByNumericalType { OT = Design.ObjectType.Ao, NT1 = value, MinN = 0.5, Growing = 0.25, NonCrit = true });
        Assert.Equal(taken, (double)hit.Value);
    }

    [Theory]
    [InlineData(0, 10, 8)]
    [InlineData(1, 10, 10)]
    [InlineData(4, 16, 16)]
    public void Numbers_grow_from_level_one(int level, double positive, double unlimited)
    {
        // Level 0 lies one step below the base: 10 - 2 = 8, which the positive variant holds at
        // 10. At level 4 both give 10 + 3 * 2 = 16.
        Assert.Equal(positive, (double)new ZLevel(level).GetPositiveGrowingResult((Fixed)10, (Fixed)2));
        Assert.Equal(unlimited, (double)new ZLevel(level).GetUnlimitGrowingResult((Fixed64)10L, (Fixed64)2L));
    }
}
