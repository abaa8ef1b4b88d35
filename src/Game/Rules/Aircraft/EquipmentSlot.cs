namespace Zentor.Game.Rules;

/// <summary>One number for each rarity of components: their count, or the item's id.</summary>
public record struct EquipmentSlot(long Common, long Rare, long Epic)
{
    public readonly long Total => Common + Rare + Epic;
}
