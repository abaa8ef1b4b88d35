/*
 * Tests the warehouse: its tabs, lists and selection, the selling windows, and what comes back
 * from a dismantled aircraft. Every test makes its own headless game, and those that need a player
 * sign in first. Items are given on the servers' side and fetched with GetPlayerUpdate before a
 * window is opened. The waits after taps let a tab or page come in before it is used, except where
 * quick clicks are the point.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Hangar;

public sealed class WarehouseTests
{
    [Fact]
    public void Components_without_a_price_stay()
    {
        const long Component = 51001011;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, Component, 5);
        game.Run(ZClient.Instance!.GetPlayerUpdate);
        UIWarehouseWindow warehouse = game.Open<UIWarehouseWindow>();
        game.Wait(1);
        game.Tap("TabComponents");
        game.Wait(1);
        game.Tap("Category_Lark");
        game.Wait(0.5);
        UIWarehousePartPage page = warehouse.Object.AllBelow<UIWarehousePartPage>().Single();
        Item row = ZentorDocument.Instance!.Items[Component];
        // Kept so that it can be put back at the end, as the design document is shared with other
        // tests.
        long price = row.SellingPrice;
        foreach (long asked in new[] { price, 0 })
        {
            row.SellingPrice = asked;
            // Choosing the component again makes the page read the price anew, so the same item is
            // checked once with its own price and once with 0.
            game.Do(() => page.EquipmentItemOnClick(Component));
            Assert.Equal(asked > 0, game.Find("btnSell").Get<UIButton>()!.Interactable);
        }

        row.SellingPrice = price;
    }

    [Fact]
    public void Modules_name_the_first_level_of_their_part_that_has_room_for_them()
    {
        using var game = new HeadlessGame();
        Assert.DoesNotContain(" at Lv.", Says(51001011)); // it fits at once
        Assert.EndsWith(" at Lv.2.", Says(51001012));
        Assert.EndsWith(" at Lv.4.", Says(51001013));

        // Takes the text straight from the content, so no player has to sign in. The level is a
        // suffix that is left out when the module already fits at the start.
        static string Says(long module) => Game.App.ZContentManager.Assets.GetItem(module).Description;
    }

    [Fact]
    public void What_is_chosen_stays_until_the_items_change()
    {
        const long Component = 51001011;
        using var game = new HeadlessGame();
        game.SignIn();
        Give();
        UIWarehouseWindow warehouse = game.Open<UIWarehouseWindow>();
        game.Wait(1);
        game.Tap("TabComponents");
        game.Wait(1);
        game.Tap("Category_Lark");
        game.Wait(0.5);
        game.Do(() => warehouse.Object.AllBelow<UIWarehousePartPage>().Single().EquipmentItemOnClick(Component));
        // This update brings nothing new, so the choice must survive it. The one inside Give
        // changes the number owned and must clear the choice.
        game.Run(ZClient.Instance!.GetPlayerUpdate); // as the lobby does every minute
        Assert.True(game.Find("btnSell").Get<UIButton>()!.Interactable);
        Give();
        Assert.False(game.Find("btnSell").Get<UIButton>()!.Interactable);

        // Returns only when the client knows of the gift, so the result can be checked right after
        // it.
        void Give()
        {
            game.Servers.Patron.Give(ZClient.Account!.ID.ID, Component, 5);
            game.Run(ZClient.Instance!.GetPlayerUpdate);
        }
    }

    [Theory]
    [InlineData("TabAircraft", "")]
    [InlineData("TabComponents", "Category_Lark")]
    [InlineData("TabThings", "")]
    public void Lists_begin_at_their_top_however_far_the_player_looked_last_time(string tab, string series)
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Run(ZClient.Instance!.GetPlayerUpdate);
        // The first visit leaves the list at its bottom; the second then shows whether a newly
        // opened window begins at the top again.
        for (int visit = 0; visit < 2; visit++)
        {
            UIWarehouseWindow warehouse = game.Open<UIWarehouseWindow>();
            game.Wait(1);
            game.Tap(tab);
            game.Wait(1);
            if (series.Length > 0)
                game.Tap(series);
            UIScrollView list = warehouse.Object.GetBelow<UIScrollView>()!;
            Assert.Equal(1, list.VerticalPosition);
            game.Do(() => list.VerticalPosition = 0);
            // Position 1 is the top and 0 the bottom. This proves that the list has really moved,
            // without which the second visit would show nothing.
            Assert.Equal(0, list.VerticalPosition);
            game.Close(warehouse);
        }
    }

    [Fact]
    public void The_last_of_several_tabs_that_are_clicked_quickly_counts()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIWarehouseWindow warehouse = game.Open<UIWarehouseWindow>();
        game.Wait(1);
        foreach (string tab in new[] { "TabComponents", "TabRefits", "TabThings" })
        {
            game.Tap(tab);
            // Shorter than the second that a tab is given elsewhere, so that the next click can
            // come while the page is still changing.
            game.Wait(0.3);
        }

        Colour marked = game.Find("TabThings").GetBelow<UIText>()!.Colour;
        // The colour of the last tab's text serves as the mark of selection. Single fails if an
        // earlier tab still has it, or if all look alike.
        Assert.Single(warehouse.Object.AllBelow<UITabButton>(), tab => tab.Object.GetBelow<UIText>()!.Colour == marked);
        game.Wait(1);
        Assert.IsType<UIWarehouseItemPage>(warehouse.Object.AllBelow<IUIWarehousePageBase>().Single());
    }

    [Fact]
    public void Each_sale_begins_with_nothing_selected()
    {
        const long Lantern = 50300101, Socks = 50300001;
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, Lantern, 40);
        game.Servers.Patron.Give(ZClient.Account.ID.ID, Socks, 10);
        game.Run(ZClient.Instance!.GetPlayerUpdate);
        UIWarehouseItemConfirmWindow question = game.Open<UIWarehouseItemConfirmWindow>(window => window.Assign(Lantern));
        game.Do(() => question.Object.GetBelow<UISlider>()!.Value = 30);
        // Makes sure that the slider had switched the button on, so that finding it off for the
        // next item means something.
        Assert.True(game.Find("btnConfirm").Get<UIButton>()!.Interactable);
        game.Run(question.Close);
        // The same kind of window is opened for another item, where an amount left over from the
        // first sale would keep the button on.
        game.Open<UIWarehouseItemConfirmWindow>(window => window.Assign(Socks));
        Assert.False(game.Find("btnConfirm").Get<UIButton>()!.Interactable);
    }

    [Fact]
    public void Nobody_is_told_that_a_sold_aircraft_is_ready()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ZAircraftData aircraft = ZUtility.GetOwnedAircraft()[0];
        game.Do(() => UIOptionNoticeWindow.RegisterAirplaneUpgradeNotification(60, aircraft.Entity!.SerialNumber, default));
        game.Open<UIWarehouseAircraftSellConfirmWindow>(window => window.Assign(aircraft));
        game.Tap("btnConfirm");
        // The reward window shows that the sale went through; before that the notice could rightly
        // still be there.
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_REWARD)));
        // No cooldown at all gives null, which also differs from the serial number and passes.
        game.Do(() => Assert.NotEqual(aircraft.Entity!.SerialNumber, ZUtility.FindLeastTimeCooldown()?.AirplaneEneityID));
    }

    [Fact]
    public void All_that_was_fitted_comes_back_from_a_dismantled_aircraft()
    {
        const long Sandpiper = 210500, Component = 51001011; // it takes two for a slot
        using var game = new HeadlessGame();
        game.SignIn();
        foreach ((long item, int count) in new[] { (Sandpiper, 1), (Component, 4), (ZDefine.ITEM_COIN, 5000) })
            game.Servers.Patron.Give(ZClient.Account!.ID.ID, item, count);
        game.Run(ZClient.Instance!.GetPlayerUpdate);
        // The servers are told of the aircraft and the stack by serial number, not by design id,
        // so both are looked up after the update.
        long aircraft = ZUtility.GetOwnedAircraft().Find(owned => owned.DesignID == Sandpiper)!.Entity!.SerialNumber;
        long stack = ZUtility.GetOwnedItem().Find(owned => owned.DesignID == Component)!.Entity!.SerialNumber;
        // Each round fills one slot with two components, so the two rounds use up all four that
        // were given.
        for (int slot = 0; slot < 2; slot++)
            Assert.True(game.Run(() => ZClient.Instance!.AirplaneSlotIn(aircraft, stack, default, 1)).Succeed());
        NetAirplaneDecomposeAck ack = game.Run(() => ZClient.Instance!.DecomposeAirplane([aircraft]));
        // The reward may itself contain this component, so it is added to the four that were
        // fitted. With one in the reward, for example, the player must own 5.
        Assert.Equal(4 + ack.DecomposeReward.Where(reward => reward.cid.ID == Component).Sum(reward => reward.num),
            ZItemManager.Instance!.GetOwnedItemCount(Component));
    }
}
