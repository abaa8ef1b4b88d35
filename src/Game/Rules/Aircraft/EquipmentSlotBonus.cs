namespace Zentor.Game.Rules;

/// <summary>What the components of each rarity add to a part, or cost to take out.</summary>
public record struct EquipmentSlotBonus(double Common, double Rare, double Epic)
{
    public readonly double Total => Common + Rare + Epic;
}
