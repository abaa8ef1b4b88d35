/*
 * The design case decides how the immunity is recorded on the owner's attributes: the broad kinds
 * set a bit in Buffs, and the specific ones add class IDs to a list. The buff itself blocks
 * nothing; it only leaves these marks.
 */
using Google.Protobuf.Collections;
using Zentor.Core;
using ImmunityCase = Zentor.Design.ImmunityType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Protects the owner from damage or from other buffs.</summary>
public sealed class ZImmunityBuff : ZBuff
{
    public new Design.ImmunityType Data = null!;

    public override void Assign()
    {
        ZEntityAttr attributes = Owner.Attributes!;
        // A case not listed here marks nothing, yet DefaultAssignment still runs.
        switch (Data.CatCase)
        {
            case ImmunityCase.All:
                attributes.Buffs = attributes.Buffs.Set(ZEntityBuffs.ImmunityAll);
                break;
            case ImmunityCase.Damage:
                attributes.Buffs = attributes.Buffs.Set(ZEntityBuffs.ImmunityDamage);
                break;
            case ImmunityCase.Debuff:
                attributes.Buffs = attributes.Buffs.Set(ZEntityBuffs.ImmunityDebuff);
                break;
            case ImmunityCase.Buff:
                attributes.Buffs = attributes.Buffs.Set(ZEntityBuffs.ImmunityBuff);
                break;
            case ImmunityCase.SpecificDebuff:
                // Passed by reference because the list may not exist yet and AddClasses then has
                // to store a new one in the field.
                AddClasses(ref attributes.ImmunityDebuffClasses, Data.SpecificDebuff.ID);
                break;
            case ImmunityCase.SpecificBuff:
                AddClasses(ref attributes.ImmunityBuffClasses, Data.SpecificBuff.ID);
                break;
        }

        DefaultAssignment();
    }

    private static void AddClasses(ref List<int>? classes, RepeatedField<long> ids)
    {
        // The first specific immunity rents the list and later ones append to it, duplicates
        // included: 3 and 5 followed by 5 gives 3, 5, 5.
        classes ??= PoolFactory.RentList<int>(ids.Count);
        for (int i = 0; i < ids.Count; i++)
            classes.Add((int)ids[i]);
    }

    public static ZImmunityBuff FromDesign(Design.ImmunityType data)
    {
        var buff = Rent<ZImmunityBuff>();
        buff.Data = data;
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Data = null!;
    }
}
