namespace Zentor.Game.Rules;

/// <summary>What a component of each rarity adds to a part, or the price for taking it out.</summary>
public record struct EquipmentSlotBonus(double Common, double Rare, double Epic)
{
    public readonly double Total => Common + Rare + Epic;
}
