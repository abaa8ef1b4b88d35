/*
 * Checks the bundle shortcuts on the carrier page of the lobby. The page is created from its
 * template, without the lobby around it, and Bundles reads the level from each shortcut that is
 * visible, in the order of the page. Purchases and promotions are made directly at the client or
 * server, so the tests send the matching event themselves, and the page has to ask again and
 * redraw.
 */
using Zentor.Game.Client;

namespace Zentor.Windows.Tests.Mall;

public sealed class ShortcutMenuTests
{
    [Fact]
    public void Bundles_for_a_new_level_come_first_and_go_when_they_are_bought()
    {
        const long LevelFive = 37001101, Bundle = 38011101;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        SceneObject page = game.Start(() => ResourceBundle.Load<Template>("lobby/CarrierPage")!.Instantiate());
        // The shortcuts arrive after the page is created, so their number is waited for before
        // their order is compared.
        game.Run(() => Wait.Until(() => Bundles(page).Length == 3));
        // The bundles for levels lead, the lower level first; the last one has an empty level
        // text.
        Assert.Equal(["5", "10", ""], Bundles(page));

        game.Run(() => ZClient.Instance.BuyShopItem(LevelFive, Bundle));
        game.Do(() => new ZentorEventShopUpdatedArgs().SendEvent());
        // Only the first place is fixed: with the bundle for level 5 gone, the one for level 10
        // must move up.
        game.Run(() => Wait.Until(() => Bundles(page) is ["10", ..]));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_promotion_brings_its_bundle_into_the_shop_and_the_lobby_below_the_profile()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        long player = ZClient.Account!.ID.ID;
        game.Servers.Patron.Endow(player);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        SceneObject page = game.Start(() => ResourceBundle.Load<Template>("lobby/CarrierPage")!.Instantiate());
        UIMallWindow store = game.Open<UIMallWindow>();
        // Page and shop must both be filled before the count is taken, or the growth below could
        // come from the first loading.
        game.Run(() => Wait.Until(() => Bundles(page).Length == 3 && store.ShopSettingList.Count > 0));
        int before = store.ShopSettingList.Count;
        game.Servers.Patron.Look(player, promoted => promoted.Account.Commission = 3);
        game.Do(() => new ZentorEventCommissionChangedArgs().SendEvent());
        // The event sets off requests; the new bundle can be seen only after their answers.
        game.Run(() => Wait.While(() => ZClient.Instance.Unanswered > 0));
        game.Wait(1); // the lobby asks again each minute
        Assert.True(store.ShopSettingList.Count > before);
        Assert.Contains(page.AllBelow<UIImage>(includeInactive: false), image => image.Object.Name == "imageCommission");
    }

    /// <summary>The level on each seal.</summary>
    private static string[] Bundles(SceneObject page) =>
        [.. page.AllBelow<UIShopPackageShortcutItem>().Where(item => item.Object.ActiveInHierarchy)
            .Select(item => item.Object.AllBelow<UIText>(includeInactive: true).First(text => text.Object.Name.Contains("Level")).Text)];
}
