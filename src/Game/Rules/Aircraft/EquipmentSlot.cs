namespace Zentor.Game.Rules;

/// <summary>One number for each rarity of components: how many there are, or which item it is.</summary>
public record struct EquipmentSlot(long Common, long Rare, long Epic)
{
    public readonly long Total => Common + Rare + Epic;
}
