/*
 * Kinds of promotion, numbered from 1, so 0 names none.
 */
namespace Zentor.Game.Client;

public enum PromotionType
{
    GachaCost = 1,
    ShopCost = 2,
    ShopBonus = 3,
}
