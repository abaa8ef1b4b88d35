/*
 * Keeps an entity's combat numbers in two halves: what belongs to it alone stands here, and the
 * damage and critical values that others may inherit stand in Shared. The Add methods put a buff
 * into a list that is rented on first use and add its value to a running total, so reading that
 * total needs no walk through the list. The WithClass methods do walk it, to find the part of one
 * class. ResetBuff empties lists and totals, Dispose gives the lists back, and Renew also clears
 * the plain numbers for the next user.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Hit points, damage, and the changes of both by buffs.</summary>
public sealed partial class ZEntityAttr : SharedObject<ZEntityAttr>, IDisposable, IReusable
{
    public ClampedFixed64 HP;

    /// <summary>Without buffs.</summary>
    public Fixed64 Damage;

    /// <summary>The share of damage that buffs keep off: 1 keeps off all.</summary>
    public Fixed64 BuffedReduceDamageValue;

    /// <summary>Damage that all shields together can still take.</summary>
    public Fixed64 BuffedShieldValue;

    public Fixed Score;

    public long WingmanID;
    public ZLevel WingmanLevel;
    public Fixed ShootingTechnique;
    public Fixed MinShootingTechnique;
    public Fixed ShootingTechniqueGrowing;
    public Fixed MinCriticalProb;
    public Fixed CriticalProbGrowing;
    public Fixed MinCriticalMultiplier;
    public Fixed CriticalMultiplierGrowing;

    /// <summary>Bits of <see cref="ZEntityBuffs"/>.</summary>
    public Int32Flags Buffs;

    public List<int>? ImmunityDebuffClasses;
    public List<int>? ImmunityBuffClasses;

    /// <summary>In the order in which they are used up.</summary>
    public List<ZEnergyShieldBuff>? ShieldBuff;

    public List<ZReduceDamageBuff>? ReduceDmgBuff;
    public ZEntitySharedAttribute Shared = new();

    /// <summary>
    /// Shared brings only what buffs add, its own and inherited, so a parent's plain Damage does
    /// not count: Damage 100 with 20 from buffs gives 120.
    /// </summary>
    public Fixed64 TotalDamage => Damage + Shared.TotalBuffedDamageValue;
    public Fixed64 TotalCriticalProbValue => Shared.TotalCriticalProbValue;
    public Fixed64 TotalCriticalDamageValue => Shared.TotalCriticalDamageValue;

    public void AddShieldBuff(ZEnergyShieldBuff buff)
    {
        (ShieldBuff ??= PoolFactory.RentList<ZEnergyShieldBuff>()).Add(buff);
        // Takes the value of this moment; a later change to the buff does not reach the total by
        // itself.
        BuffedShieldValue += buff.Value;
    }

    public void AddReduceDmgBuff(ZReduceDamageBuff buff)
    {
        (ReduceDmgBuff ??= PoolFactory.RentList<ZReduceDamageBuff>()).Add(buff);
        BuffedReduceDamageValue += buff.CurrentValue;
    }

    public Fixed64 BuffedShieldValueWithClass(int classId, int subClassId) =>
        SumWithClass(ShieldBuff, classId, subClassId, static buff => buff.Value);

    public Fixed64 BuffedReduceDamageValueWithClass(int classId, int subClassId) =>
        SumWithClass(ReduceDmgBuff, classId, subClassId, static buff => buff.Value);

    public void ResetBuff()
    {
        // The lists are emptied but kept, so the next buff needs no new rent. The totals must fall
        // to zero with them, or later buffs would count on top of the old ones.
        Buffs = 0;
        BuffedReduceDamageValue = Fixed64.Zero;
        BuffedShieldValue = Fixed64.Zero;
        ImmunityDebuffClasses?.Clear();
        ImmunityBuffClasses?.Clear();
        ShieldBuff?.Clear();
        ReduceDmgBuff?.Clear();
        Shared.ResetBuff();
    }

    public void Dispose()
    {
        Shared.Dispose();
        ZUtil.ReturnAndSetDefault(ref ImmunityDebuffClasses);
        ZUtil.ReturnAndSetDefault(ref ImmunityBuffClasses);
        ZUtil.ReturnAndSetDefault(ref ShieldBuff);
        ZUtil.ReturnAndSetDefault(ref ReduceDmgBuff);
    }

    void IReusable.Renew()
    {
        _Identifier = default;
        Dispose();
        Shared.Renew();
        HP = default;
        Damage = BuffedReduceDamageValue = BuffedShieldValue = Fixed64.Zero;
        Score = ShootingTechnique = MinShootingTechnique = ShootingTechniqueGrowing = Fixed.Zero;
        MinCriticalProb = CriticalProbGrowing = MinCriticalMultiplier = CriticalMultiplierGrowing = Fixed.Zero;
        WingmanID = 0;
        WingmanLevel = default;
        Buffs = 0;
    }

    /// <summary>
    /// Both ids must match, and a null list gives zero. Buffs of class 3, subclass 1 worth 10 and
    /// 5, beside one of subclass 2 worth 7, give 15 for (3, 1).
    /// </summary>
    internal static Fixed64 SumWithClass<T>(List<T>? buffs, int classId, int subClassId, Func<T, Fixed64> value)
        where T : ZBuff
    {
        Fixed64 sum = Fixed64.Zero;
        if (buffs != null)
        {
            foreach (T buff in buffs)
            {
                if (buff.ClassID == classId && buff.SubClassID == subClassId)
                    sum += value(buff);
            }
        }

        return sum;
    }
}
