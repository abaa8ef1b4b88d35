namespace Zentor.Server.Lobby;

internal static class Currency
{
    private const int Coin = 1;
    private const int Stone = 2;

    /// <summary>The price when the player pays with coins (1) or stones (2); null when that isn't offered.</summary>
    public static (long Money, int Price)? PriceOf(int choice, long coins, long stones) => choice switch
    {
        Coin when coins > 0 => (ZDefine.ITEM_COIN, (int)coins),
        Stone when stones > 0 => (ZDefine.ITEM_STONE, (int)stones),
        _ => null,
    };
}
