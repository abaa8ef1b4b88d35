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
        game.Run(() => Wait.Until(() => Bundles(page).Length == 3));
        Assert.Equal(["5", "10", ""], Bundles(page));

        game.Run(() => ZClient.Instance.BuyShopItem(LevelFive, Bundle));
        game.Do(() => new ZentorEventShopUpdatedArgs().SendEvent());
        game.Run(() => Wait.Until(() => Bundles(page) is ["10", ..]));
        Assert.Empty(game.Errors);
    }

    /// <summary>The level on each seal.</summary>
    private static string[] Bundles(SceneObject page) =>
        [.. page.AllBelow<UIShopPackageShortcutItem>().Where(item => item.Object.ActiveInHierarchy).Select(item => item.Object.AllBelow<UIText>(includeInactive: true).First(text => text.Object.Name.Contains("Level")).Text)];
}
