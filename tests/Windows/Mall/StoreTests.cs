using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Mall;

public sealed class StoreTests
{
    [Fact]
    public void Shortcut_leads_to_a_parcel_whose_free_one_is_opened_once()
    {
        const long Gifts = 36000003;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, ZDefine.ITEM_COIN, 20_000);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        void Until(Func<bool> holds)
        {
            game.Run(() => Wait.Until(holds));
            game.Wait(0.5); // what opens takes taps once it stands
        }

        game.Do(() =>
        {
            GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, (int)UIMallWindow.UISubPageType.Gacha);
            GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID, Gifts);
        });
        UIMallWindow store = game.Open<UIMallWindow>();
        Until(() => game.Shows(LocalizationManager.Get(360000031)) && game.Shows("1 free today"));
        int coins = ZClient.Account!.Coin;
        game.Tap("btnSingleFree");
        game.Tap("btnSingleFree");
        Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD));
        game.Close(game.Windows.TopWindow!);
        Until(() => game.Shows("Free in "));
        Assert.Equal((1, coins), (store.GachaTable[Gifts].Entity!.FreeCount, ZClient.Account.Coin));

        game.Tap("btnMulti");
        Until(() => game.Windows.IsWindowOpened(nameof(UIMallGachaConfirmWindow)));
        game.Tap("btnConfirm");
        Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD));
        Assert.Equal(coins - 4500, ZClient.Account.Coin);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_purchase_in_the_pop_up_shop_counts_on_the_shelf_behind_it()
    {
        const long Shelf = 37000000, FreeStones = 38000001;
        using var game = new HeadlessGame();
        game.SignIn();
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => store.Loading);
        game.Do(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false));
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMallGeneralContentWindow)) && game.Shows("1,200")));
        game.Wait(0.5);
        game.TapText(LocalizationManager.Get(800800105)); // free
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)));
        game.Run(() => Wait.Until(() => store.ShopSettingList.First(shop => shop.DesignID == Shelf).ServerShopItemTable[FreeStones].IsSoldOut()));
        Assert.Empty(game.Errors);
    }
}
