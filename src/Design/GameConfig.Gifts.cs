namespace Zentor.Design;

public partial class GameConfig
{
    /// <summary>Bond points that the pilot gets for a gift; 0 for other items.</summary>
    public long TacitOf(Item item, long itemID, Wingman pilot) =>
        item.Type != ItemType.Gift ? 0
        : item.Rarity == Rarity.Epic ? EpicGiftTacit
        : item.Rarity != Rarity.Common && pilot.FavoriteGift == itemID ? ExclusiveGiftTacit
        : CommonGiftTacit;
}
