/*
 * Plays through the large shop window and the windows it opens: parcels, shelves, bundles, odds
 * and the pop-up shop. Most tests sign in, prepare the player, the design document or a shortcut,
 * open the window, wait until it has loaded, and then compare texts, balance or the window's own
 * tables. Preparation has to come before opening, because the window takes it up while it loads.
 * The design document is shared by all tests, so whoever changes a row puts it back at the end.
 */
using System.Numerics;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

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
            game.Wait(0.5); // a window takes taps only after its opening movement
        }

        game.Do(() =>
        {
            // The shortcut is handed over as data that the window picks up when it opens: first
            // the page, then the parcel on it.
            GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, (int)UIMallWindow.UISubPageType.Gacha);
            GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID, Gifts);
        });
        UIMallWindow store = game.Open<UIMallWindow>();
        Until(() => game.Shows(LocalizationManager.Get(360000031)) && game.Shows("1 free now"));
        // Coins are no ticket.
        Assert.DoesNotContain(store.Object.AllBelow<UIMallGachaItem>(includeInactive: false),
            item => item.Object.AllBelow<UIText>(includeInactive: false)
                .Any(text => text.Text == ZContentManager.Assets.GetItem(ZDefine.ITEM_COIN).Name));
        // Coins after the gift, as the measure for both draws: the free one must leave them alone,
        // the ten must cost 4500.
        int coins = ZClient.Account!.Coin;
        game.Tap("btnSingleFree");
        // A second tap before the answer is there must not open another parcel; FreeCount is
        // compared with 1 below.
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
    public void Who_has_bought_the_last_badges_for_a_legend_is_offered_no_more()
    {
        const long Badge = 50400001, Bundle = 37000105, TenBadges = 38010501;
        using var game = new HeadlessGame();
        game.SignIn();
        // So many badges that one more purchase of this offer reaches the end of what can be used.
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, Badge, 650);
        game.Servers.Patron.Give(ZClient.Account.ID.ID, ZDefine.ITEM_STONE, 120);
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => store.Loading);
        Assert.True(game.Run(() => ZClient.Instance!.BuyShopItem(Bundle, TenBadges)).Succeed());
        // The purchase went past the window, straight through the client, so the window has to
        // fetch this shop again before it can know.
        game.Run(() => store.UpdateShopData(Bundle));
        Assert.True(store.ShopSettingList.First(shop => shop.DesignID == Bundle).IsSoldOut());
    }

    [Fact]
    public void Each_visit_begins_with_the_first_parcel()
    {
        const long Standard = 360000011;
        using var game = new HeadlessGame();
        game.SignIn();
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => store.Loading);
        game.Wait(1);
        // Moves away from the first parcel; without this step the return to it could not be seen.
        game.Tap("btnNextGacha");
        Assert.True(game.Shows(LocalizationManager.Get(Standard)));
        game.Tap("BundleTab/btn");
        game.Wait(1);
        game.Close(store);
        // Looks at the closed window, hence includeInactive: the stand must already have gone back
        // to its first child, not just at the next opening.
        Assert.True(store.Object.GetBelow<UIMallGachaPage>(includeInactive: true)!
            .Get<Outlook>()!.Find<ParcelStand>()!.Object.Children[0].ActiveSelf);
        game.Run(() => game.Open<UIMallWindow>().Loading);
        game.Wait(1);
        // The parcel shown before is gone again on the second visit.
        Assert.False(game.Shows(LocalizationManager.Get(Standard)));
    }

    [Fact]
    public void A_button_leads_to_the_free_parcel()
    {
        const long Standard = 360000011;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Run(() => game.Open<UIMallWindow>().Loading);
        game.Wait(1);
        game.Tap("btnFree");
        // Compared as a pair, so that a failure tells which of the two texts is missing.
        Assert.Equal((true, true), (game.Shows(LocalizationManager.Get(Standard)), game.Shows("1 free now")));
    }

    [Fact]
    public void A_parcel_can_be_opened_while_the_shop_loads_anew()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => store.Loading);
        game.Wait(1);
        game.Tap("btnFree");
        game.Wait(1);
        game.Tap("btnSingleFree");
        // The change of day makes the shop load again while the answer to the tap is still on its
        // way.
        game.Do(() => new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent());
        // Makes sure that the two really overlap; if loading were over already, the rest would
        // test nothing.
        Assert.False(store.Loading.IsCompleted);
        game.Run(() => Wait.Until(() =>
        {
            // Sent again at each check until loading is over, so that the event meets every stage
            // of it that lasts a frame.
            new ZentorEventWindowOpenedArgs(nameof(UIUnpackingWindow)).SendEvent();
            return store.Loading.IsCompleted;
        }));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Films_for_a_parcel_are_counted_when_the_day_has_several()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // This is the object in the document itself, not a copy, so the change must come before
        // the window opens and is seen by the whole process.
        Design.FreeGacha films = ZentorDocument.Instance!.Gacha[36000000].ADFreeCycle;
        films.Number = 3;
        game.Open<UIMallWindow>();
        game.Run(() => Wait.Until(() => game.Shows("3 free now")));
        films.Number = 1; // the next test reads the same document
    }

    [Fact]
    public void Ten_parcels_are_free_as_often_as_the_day_says()
    {
        const long Gifts = 36000003, TenGifts = 33710037;
        using var game = new HeadlessGame();
        game.SignIn();
        // The copy has to be taken before the row is changed, since the last line takes the old
        // NGeneralSetting from it.
        Design.Gacha row = ZentorDocument.Instance!.Gacha[Gifts], before = row.Clone();
        row.NFreeCycle = new Design.FreeGacha { GiveID = TenGifts, Number = 1 };
        // The first paid ten use the same draw as usual, so only the price differs: FDD 0.5 is
        // shown as "50% off".
        row.NGeneralSetting.FirstDraw.Add(new Design.NDraw { N = 1, GID = row.GeneralSetting.GeneralDraw });
        row.NGeneralSetting.FDD = 0.5;
        game.Do(() => GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID, Gifts));
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => Wait.Until(() => game.Shows("1 free now")));
        game.Wait(0.5); // a window takes taps only after its opening movement
        int coins = ZClient.Account!.Coin;
        game.Tap("btnMultiFree");
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)));
        game.Close(game.Windows.TopWindow!);
        // The paid button comes back only when the free one is used up, which takes an answer from
        // the server.
        game.Run(() => Wait.Until(() => game.Find("btnMulti").ActiveInHierarchy));
        // Free tens are counted in NFreeCount, apart from the FreeCount of single parcels.
        Assert.Equal((1, coins), (store.GachaTable[Gifts].Entity!.NFreeCount, ZClient.Account.Coin));
        Assert.True(game.Shows("50% off")); // the first ten that are paid
        // Uses up the reduced price, so that the button has to go back to the full one.
        game.Tap("btnMulti");
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMallGachaConfirmWindow))));
        game.Tap("btnConfirm");
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)));
        game.Close(game.Windows.TopWindow!);
        game.Wait(0.5);
        // The next ones cost what they always do.
        Assert.Contains(game.Find("btnMulti").AllBelow<UIText>(), text => text.Text.EndsWith("4,500", StringComparison.Ordinal));
        Assert.Empty(game.Errors);
        // The next test reads the same document.
        row.NFreeCycle = null;
        row.NGeneralSetting = before.NGeneralSetting;
    }

    [Fact]
    public void Wait_for_tomorrows_free_parcel_does_not_begin_again_when_it_is_over()
    {
        const long Gifts = 36000003;
        using var game = new HeadlessGame();
        game.SignIn();
        // The free parcel is taken before the window opens, so the window begins with the
        // countdown.
        game.Run(() => ZClient.Instance!.Gachapon(Gifts, EGachaType.EGachaType_Free));
        game.Do(() => GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID, Gifts));
        game.Open<UIMallWindow>();
        game.Run(() => Wait.Until(() => game.Shows("Free in ")));
        // One long step to a second past midnight, without announcing a new day.
        game.Step(ZUtility.GetRemainedSecondToNextDay() + 1.0);
        game.Wait(0.1);
        // The countdown has to stop at zero; if it were worked out anew, it would show almost a
        // whole day.
        Assert.True(game.Shows("Free in 0s"));
    }

    [Fact]
    public void A_new_day_brings_new_stock_to_the_page_that_was_tapped_last()
    {
        const long Shelf = 37000000, FreeStones = 38000001, Free = 800800105, Taken = 810006049;
        using var game = new HeadlessGame();
        game.SignIn();
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => store.Loading);
        game.Wait(1);
        // Leaves the page on which the shop opens, so that the reload has another page to keep.
        game.Tap("ShelfTab");
        game.BeginDay();
        // The free offer has to be on show again before it is bought, which proves that the new
        // stock has reached the open page.
        game.Run(() => Wait.Until(() => game.Shows(LocalizationManager.Get(Free))));
        game.Wait(1);
        // Only started, not waited for: the reward window must first be looked at and closed, and
        // the task is awaited after that.
        Task bought = game.Start(() => store.PurchaseShopItem(store.ShopSettingList.First(shop => shop.DesignID == Shelf), FreeStones));
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)));
        // The shelf behind the reward window must already say that the offer is taken.
        Assert.True(game.Shows(LocalizationManager.Get(Taken)));
        game.Close(game.Windows.TopWindow!);
        game.Run(() => bought);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_bundle_that_is_open_closes_with_the_day()
    {
        const long DailyBundle = 37000104;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Do(() =>
        {
            // Page and shop together lead not just to the list but straight into the window of
            // this bundle.
            GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, (int)UIMallWindow.UISubPageType.Activity);
            GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_SHOP_SETTING_ID, DailyBundle);
        });
        game.Open<UIMallWindow>();
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMallActivityContentWindow))));
        game.BeginDay();
        // TopWindow is the shop again only when the window above it has closed by itself.
        game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIMallWindow));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_bundle_without_any_offer_is_not_listed()
    {
        const long DailyBundle = 37000104;
        using var game = new HeadlessGame();
        game.SignIn();
        // The old page type is kept and replaced as a whole, not emptied, so that putting it back
        // restores its offers.
        Design.PageType offers = ZentorDocument.Instance!.ShopSetting[DailyBundle].PageType;
        ZentorDocument.Instance.ShopSetting[DailyBundle].PageType = new Design.PageType { Activity = new Design.ActivityShopType() };
        game.Do(() => GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, (int)UIMallWindow.UISubPageType.Activity));
        UIMallWindow store = game.Open<UIMallWindow>();
        // Waits for other bundles in the list; in an empty list the missing name would prove
        // nothing.
        game.Run(() => Wait.Until(() => store.Object.AllBelow<UIMallActivityItem>().Count > 0));
        Assert.False(game.Shows(ZContentManager.Assets.GetShopSetting(DailyBundle).Name));
        Assert.Empty(game.Errors);
        ZentorDocument.Instance.ShopSetting[DailyBundle].PageType = offers; // the next test reads the same document
    }

    [Fact]
    public void An_aircraft_for_sale_is_shown_with_all_that_it_can_do()
    {
        const long Offer = 38000001, Lark = 210100, Row = 1;
        using var game = new HeadlessGame();
        game.SignIn();
        Design.AllDataSheet sheets = ZentorDocument.Instance!;
        // Makes an aircraft out of a stone offer: the shop item points to a Give row, that one to
        // a scope row, and the only entry there is the aircraft.
        sheets.GiveScopePro[Row] = new Design.GiveScopePro
        {
            Table = ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY, OS = new() { List = { new Design.ObjScope { ID = Lark, Prob = 10000 } } },
        };
        sheets.Give[Row] = new Design.Give { GiveType = { new Design.GiveType { ST = new() { ObjList = new() { ID = { Row } } } } } };
        // The old target is remembered before it is overwritten, for the last line.
        long give = sheets.ShopItem[Offer].GiveID;
        sheets.ShopItem[Offer].GiveID = Row;
        game.Do(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false));
        // The window counts as open before its goods are there, so a price on it is waited for as
        // well.
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMallGeneralContentWindow)) && game.Shows("1,200")));
        game.Wait(0.5);
        game.Tap("btnAircraftInfo");
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_HANGAR_AIRCRAFT_INFO)));
        Assert.False(game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)); // the free goods must not be taken by opening their details
        Assert.Empty(game.Errors);
        sheets.ShopItem[Offer].GiveID = give; // the next test reads the same document
    }

    [Fact]
    public void A_bundle_of_seven_fits_into_its_window_and_fades_when_it_is_sold_out()
    {
        const long Bundle = 37000104, Offer = 38200202, Lark = 210100, Row = 1;
        using var game = new HeadlessGame();
        game.SignIn();
        Design.AllDataSheet sheets = ZentorDocument.Instance!;
        sheets.GiveScopePro[Row] = new Design.GiveScopePro
        {
            Table = ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY, OS = new() { List = { new Design.ObjScope { ID = Lark, Prob = 10000 } } },
        };
        // Seven entries that point to the same scope row give seven equal things in one offer.
        sheets.Give[Row] = new Design.Give
        {
            GiveType = { Enumerable.Range(0, 7).Select(_ => new Design.GiveType { ST = new() { ObjList = new() { ID = { Row } } } }) },
        };
        long give = sheets.ShopItem[Offer].GiveID;
        sheets.ShopItem[Offer].GiveID = Row;
        // Fetched after the offer was redirected, so that the shop data is built from the changed
        // row. Single fails if the bundle is missing or there twice.
        UIMallWindow.ShopData shop = game.Run(() => ZClient.Instance!.GetAllShops(true)).Shops!
            .Where(shop => shop.id == Bundle).Select(UIMallWindow.ShopData.Of).Single()!;
        UIMallActivityContentWindow window = game.Open<UIMallActivityContentWindow>(opened => opened.Assign(shop));
        UIMallOneGridSubItem[] things = Things();
        Assert.Equal(7, things.Length);
        // The rarity on the thing must come from the aircraft's own row, which shows that the
        // chain of rows was followed to its end.
        Assert.Equal(sheets.Airplanes[Lark].Star, things[0].Object.AllBelow<UIRarity>().Single().Rarity);
        // The middle of the window lies at 450. The wider a thing is, the nearer it must stay: at
        // a width of 200 its origin may be 426 - 50 = 376 away at most.
        Assert.All(things, thing => Assert.InRange(MathF.Abs(thing.Rect.ToWorld(Vector3.Zero).X - 450), 0, 426 - thing.Rect.Size.X / 4));

        // Puts the state after a purchase straight into the shop data, without a server; the event
        // then makes the open window read it.
        shop.ServerShopItemTable[Offer].ServerShopItemData = new SShopItem { id = Offer, total = 1 };
        game.Do(() => new ZentorEventShopUpdatedArgs().SendEvent());
        // Things is called again, because the update may have replaced the objects found before.
        Assert.All(Things(), thing => Assert.Equal(0.5f, thing.Get<CanvasGroup>()!.Alpha));
        sheets.ShopItem[Offer].GiveID = give; // the next test reads the same document

        UIMallOneGridSubItem[] Things() =>
            [.. window.Object.AllBelow<UIMallOneGridSubItem>().Where(thing => thing.Object.ActiveInHierarchy)];
    }

    [Fact]
    public void Aircraft_among_the_odds_lead_to_all_about_them()
    {
        const long Registered = 36000000;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Do(() => ZUtility.Open<UIMallGachaProbabilityWindow>(window => window.Assign(Registered, "")));
        // The list of odds is filled after the window opens, so the name has to be there before it
        // can be tapped.
        game.Run(() => Wait.Until(() => game.Shows("Sandpiper")));
        game.Wait(0.5);
        game.TapText("Sandpiper");
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_HANGAR_AIRCRAFT_INFO)));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Odds_begin_at_their_top_however_far_the_player_read_last_time()
    {
        const long Registered = 36000000;
        using var game = new HeadlessGame();
        game.SignIn();
        // The first visit leaves the list at its end, the second has to find it at the top again.
        for (int visit = 0; visit < 2; visit++)
        {
            UIMallGachaProbabilityWindow window = game.Open<UIMallGachaProbabilityWindow>(opened => opened.Assign(Registered, ""));
            UIScrollView list = window.Object.GetBelow<UIScrollView>()!;
            // 1 is the top of a scroll view and 0 its end. Checked right after opening, before
            // anything is scrolled.
            Assert.Equal(1, list.VerticalPosition);
            game.Do(() => list.VerticalPosition = 0);
            game.Close(window);
        }
    }

    [Fact]
    public void A_purchase_in_the_pop_up_shop_counts_on_the_shelf_behind_it()
    {
        const long Shelf = 37000000, FreeStones = 38000001, Taken = 810006049;
        using var game = new HeadlessGame();
        game.SignIn();
        UIMallWindow store = game.Open<UIMallWindow>();
        game.Run(() => store.Loading);
        // Opened over the shop, which stays loaded behind it and is not told of the purchase by
        // the test.
        game.Do(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false));
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMallGeneralContentWindow)) && game.Shows("1,200")));
        game.Wait(0.5);
        game.TapText(LocalizationManager.Get(800800105)); // free
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD)));
        // Asks the shop's own data, not the pop-up: the purchase has to reach the entry on the
        // shelf.
        game.Run(() =>
            Wait.Until(() => store.ShopSettingList.First(shop => shop.DesignID == Shelf).ServerShopItemTable[FreeStones].IsSoldOut()));
        // Clears the reward and the pop-up from the top down and stops at the shop, so that the
        // pop-up is filled anew when it opens again.
        while (game.Windows.TopWindow is { } open && open != store)
            game.Close(open);
        game.Do(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false));
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UIMallGeneralContentWindow)) && game.Shows("1,200")));
        Assert.True(game.Shows(LocalizationManager.Get(Taken))); // at the next visit, too
        Assert.Empty(game.Errors);
    }
}
