namespace Zentor.Design;

public partial class GameConfig
{
    /// <summary>The bond points that a gift gives a pilot; 0 for what is no gift.</summary>
    public long TacitOf(Item item, long itemID, Wingman pilot) =>
        item.Type != ItemType.Gift ? 0
        : item.Rarity == Rarity.Epic ? EpicGiftTacit
        : item.Rarity != Rarity.Common && pilot.FavoriteGift == itemID ? ExclusiveGiftTacit
        : CommonGiftTacit;
}
