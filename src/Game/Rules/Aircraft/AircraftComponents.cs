namespace Zentor.Game.Rules;

/// <summary>What is installed in one aircraft. Parts are counted as in EAirplaneEquipmentType.</summary>
public sealed class AircraftComponents
{
    /// <summary>Filled slots by level - 1 and part.</summary>
    public readonly EquipmentSlot[,] Data = new EquipmentSlot[ZAircraftComponents.MAX_LEVEL, ZAircraftComponents.MAX_EQUIPMENT];

    /// <summary>Sum of what they add, by part.</summary>
    public readonly EquipmentSlotBonus[] Bonus = new EquipmentSlotBonus[ZAircraftComponents.MAX_EQUIPMENT];

    /// <summary>Filled slots of all levels, by part.</summary>
    public readonly EquipmentSlot[] Count = new EquipmentSlot[ZAircraftComponents.MAX_EQUIPMENT];

    /// <summary>The component of each rarity, by part; that of the highest level.</summary>
    public readonly EquipmentSlot[] ComponentID = new EquipmentSlot[ZAircraftComponents.MAX_EQUIPMENT];
}
