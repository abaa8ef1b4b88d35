/*
 * Computes a part's combat power from its design rows and the boost of its installed components,
 * with the six properties as shortcuts to GetEquipMight.
 */
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Rules;

// Combat power of the parts.
public sealed partial class ZAircraftData
{
    public int MightEngine => GetEquipMight(Kind.EAirplaneEquipmentType_Engine);

    public int MightArmor => GetEquipMight(Kind.EAirplaneEquipmentType_Armor);

    public int MightFireControl => GetEquipMight(Kind.EAirplaneEquipmentType_FireControl);

    public int MightGun => GetEquipMight(Kind.EAirplaneEquipmentType_Gun);

    public int MightRocket => GetEquipMight(Kind.EAirplaneEquipmentType_Rocket);

    public int MightMissile => GetEquipMight(Kind.EAirplaneEquipmentType_Missile);

    /// <summary>Combat power of a part; 0 in a preview. A faster fire control makes weapons more powerful.</summary>
    public int GetEquipMight(Kind kind)
    {
        // The entity is tested first, because a preview has level 0 and looking that up would log
        // an error.
        if (Entity == null || GetEquipmentDesignData(kind, GetEquipmentLevel(kind)) is not { } now
            || GetEquipmentDesignData(kind, 1) is not { } first)
        {
            return 0;
        }

        // Fire control's own boost is left out here; it counts in the weapons' power below.
        double boost = kind == Kind.EAirplaneEquipmentType_FireControl ? 0 : GetEnhancementSlotCurrentBoostValue(kind);
        double might = now.PowerValue + boost * first.PowerValue;
        // The whole right side, including + 1, is the factor: power 200, PowerFireControl 0.5 and
        // boost 0.2 give 200 * 1.1 = 220.
        if (WeaponOf(kind) != null)
            might *= ZentorDocument.Instance!.BattleConfigs.PowerFireControl
                * GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_FireControl) + 1;
        return ZUtility.Whole(might);
    }
}
