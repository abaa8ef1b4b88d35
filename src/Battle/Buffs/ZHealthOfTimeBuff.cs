/*
 * Assign turns the row into a signed amount, with shares taken of the owner's maximum HP, and
 * Activate adds that amount to the HP on each call. Assign must come first, because a renewed buff
 * has a Value of zero.
 */
namespace Zentor.Battle;

/// <summary>Heals or hurts its owner at every interval.</summary>
public sealed class ZHealthOfTimeBuff : ZBuff
{
    public new Design.BuffData Data = null!;
    public ZLevel Level;
    public Fixed64 Value;

    public override void Assign() => Value = ZBuffUtil.GetValue(Data, Level, Owner.Attributes!.HP.Max, false);

    public override void Activate()
    {
        ZWorld world = Owner.World!;
        if (world.Flags.Any(ZWorldFlags.Reacting))
            return; // the battle is decided, and the result written
        ZEntityAttr attributes = Owner.Attributes!;
        attributes.HP.Value += Value;
        // Checked before the return for a zero Value, so an owner already at zero HP is still
        // passed to DeferDeath.
        if (attributes.HP.Value == Fixed64.Zero)
            world.DeferDeath(Owner);
        if (Value == Fixed64.Zero)
            return;
        // The sign survives only in the modifier: 30 and -30 are both reported as 30, the first
        // with Health and the second with None.
        int modifier = Value > Fixed64.Zero ? DamageModifiers.Health : DamageModifiers.None;
        world.OnEntityGotDamage(Owner, new ZDamage(Fixed64.Abs(Value), modifier), Owner);
        RaiseHint(Fixed64.Abs(Value));
    }

    public static ZHealthOfTimeBuff FromDesign(Design.BuffData data, ZLevel level)
    {
        var buff = Rent<ZHealthOfTimeBuff>();
        buff.Data = data;
        buff.Level = level;
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Data = null!;
        Level = default;
        Value = default;
    }
}
