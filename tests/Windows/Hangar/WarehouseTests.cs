using Zentor.Design;
using Zentor.Game.Client;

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
        long price = row.SellingPrice;
        foreach (long asked in new[] { price, 0 })
        {
            row.SellingPrice = asked;
            game.Do(() => page.EquipmentItemOnClick(Component));
            Assert.Equal(asked > 0, game.Find("btnSell").Get<UIButton>()!.Interactable);
        }

        row.SellingPrice = price;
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
        game.Run(ZClient.Instance!.GetPlayerUpdate); // as the lobby does every minute
        Assert.True(game.Find("btnSell").Get<UIButton>()!.Interactable);
        Give();
        Assert.False(game.Find("btnSell").Get<UIButton>()!.Interactable);

        void Give()
        {
            game.Servers.Patron.Give(ZClient.Account!.ID.ID, Component, 5);
            game.Run(ZClient.Instance!.GetPlayerUpdate);
        }
    }
}
