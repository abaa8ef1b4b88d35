/*
 * Forms a chain through Inherit: a total adds the numbers held here to the parent's total, which
 * does the same one level up. The chain is read anew at each call, so a buff added to a parent
 * counts for its heirs at once and nothing is copied down. It must not lead back to itself, or the
 * reading would never end.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// Damage and critical values that are inherited: a weapon adds those of its aircraft to its own, a mount those of its weapon.
/// </summary>
public sealed class ZEntitySharedAttribute : SharedObject<ZEntitySharedAttribute>, IDisposable
{
    /// <summary>
    /// Only a link: Dispose leaves it as it is, Renew drops it, and neither changes the parent.
    /// </summary>
    public ZEntitySharedAttribute? Inherit;

    /// <summary>How much of the parent's buffed damage counts here.</summary>
    public Fixed64 InheritDamageMultiplier;

    public Fixed64 BuffedDamageValue;
    public Fixed64 BuffedCritProbValue;
    public Fixed64 BuffedCritDamageValue;
    public List<ZDamageBuff>? DamageBuff;
    public List<ZCritProbBuff>? CritProbBuff;
    public List<ZCritDamageBuff>? CritDamageBuff;

    /// <summary>A fraction: 1 is always.</summary>
    public Fixed64 CriticalProb;

    /// <summary>Extra damage of a critical hit, as a fraction of the hit.</summary>
    public Fixed64 CriticalMultiplier;

    public ZEntitySharedAttribute()
    {
    }

    public ZEntitySharedAttribute(ZEntitySharedAttribute inherit)
    {
        Inherit = inherit;
        // Without this the multiplier would stay at zero, and the parent's critical values would
        // pass down but none of its buffed damage.
        InheritDamageMultiplier = Fixed64.One;
    }

    /// <summary>
    /// Own 10, multiplier 0.5 and a parent's 40 give 30. Multipliers multiply along the chain: 100
    /// from a grandparent through 0.5 twice arrives as 25.
    /// </summary>
    public Fixed64 TotalBuffedDamageValue =>
        Inherit == null ? BuffedDamageValue : BuffedDamageValue + InheritDamageMultiplier * Inherit.TotalBuffedDamageValue;

    /// <summary>
    /// Passes down in full, without a multiplier. No limit is set here, so the sum can exceed 1.
    /// </summary>
    public Fixed64 TotalCriticalProbValue =>
        CriticalProb + BuffedCritProbValue + (Inherit?.TotalCriticalProbValue ?? Fixed64.Zero);

    public Fixed64 TotalCriticalDamageValue =>
        CriticalMultiplier + BuffedCritDamageValue + (Inherit?.TotalCriticalDamageValue ?? Fixed64.Zero);

    public void AddDamageBuff(ZDamageBuff buff)
    {
        (DamageBuff ??= PoolFactory.RentList<ZDamageBuff>()).Add(buff);
        BuffedDamageValue += buff.Value;
    }

    public void AddCritProbBuff(ZCritProbBuff buff)
    {
        (CritProbBuff ??= PoolFactory.RentList<ZCritProbBuff>()).Add(buff);
        BuffedCritProbValue += buff.Value;
    }

    public void AddCritDamageBuff(ZCritDamageBuff buff)
    {
        (CritDamageBuff ??= PoolFactory.RentList<ZCritDamageBuff>()).Add(buff);
        BuffedCritDamageValue += buff.Value;
    }

    public Fixed64 BuffedDamageWithClass(int classId, int subClassId) =>
        ZEntityAttr.SumWithClass(DamageBuff, classId, subClassId, static buff => buff.Value);

    public Fixed64 BuffedCritProbWithClass(int classId, int subClassId) =>
        ZEntityAttr.SumWithClass(CritProbBuff, classId, subClassId, static buff => buff.Value);

    public Fixed64 BuffedCritDamageWithClass(int classId, int subClassId) =>
        ZEntityAttr.SumWithClass(CritDamageBuff, classId, subClassId, static buff => buff.Value);

    /// <summary>
    /// CriticalProb, CriticalMultiplier and Inherit stay, so the parent's buffs still count in the
    /// totals afterwards.
    /// </summary>
    public void ResetBuff()
    {
        DamageBuff?.Clear();
        CritProbBuff?.Clear();
        CritDamageBuff?.Clear();
        BuffedDamageValue = BuffedCritProbValue = BuffedCritDamageValue = Fixed64.Zero;
    }

    /// <inheritdoc cref="IReusable.Renew"/>
    internal void Renew()
    {
        _Identifier = default;
        Dispose();
        // A link left here would add a former parent's values to the totals of the next user.
        Inherit = null;
        InheritDamageMultiplier = BuffedDamageValue = BuffedCritProbValue = BuffedCritDamageValue = Fixed64.Zero;
        CriticalProb = CriticalMultiplier = Fixed64.Zero;
    }

    public void Dispose()
    {
        ZUtil.ReturnAndSetDefault(ref DamageBuff);
        ZUtil.ReturnAndSetDefault(ref CritProbBuff);
        ZUtil.ReturnAndSetDefault(ref CritDamageBuff);
    }
}
