using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A button for the bar's package, or for a legendary pilot's. Hidden when the package is sold out.</summary>
public sealed class UIBarShopPackageShortcut : Component
{
    /// <summary>The main item of the bar's package.</summary>
    private const long BarShopItem = 38200202;

    /// <summary>Instead of a shop's number: the first shop of a kind.</summary>
    private const long AnyOfKind = -1;

    [FromTemplate] private readonly UIShopPackageShortcutItem _uiPackageShortcutItem = null!;

    private UIPackageType _ShopPackageType = UIPackageType.Bar;
    private long _DefaultShopSettingID = AnyOfKind;
    private UIMallWindow.ShopData? _shop;

    /// <summary>The shops, loaded once for each visit and day.</summary>
    private Task<UIMallWindow.ShopData[]> _shops = Task.FromResult<UIMallWindow.ShopData[]>([]);

    /// <summary>Shows the button if there is a package.</summary>
    public void Assign() => _uiPackageShortcutItem.Object.SetActive(_shop != null && GameTools.IsGuideFinished());

    /// <summary>Sets the kind of package that is offered when no shop is chosen.</summary>
    public void SetShopPackageType(UIPackageType type) => _ShopPackageType = type;

    /// <summary>Chooses a shop; -1 for the bar's, 0 for none.</summary>
    public void SetDefaultShopSettingID(long id)
    {
        if (id == _DefaultShopSettingID)
            return;
        _DefaultShopSettingID = id;
        Choose().Forget();
    }

    protected override void OnCreated()
    {
        _uiPackageShortcutItem.SetOnClickAction(Open);
        this.Listen(EGameEvent.DAY_CHANGED, () =>
        {
            if (IsRunning)
                Load();
        });
    }

    protected override void OnEnabled() => Load();

    private void Load()
    {
        _shops = Ask();
        Choose().Forget();
    }

    private static async Task<UIMallWindow.ShopData[]> Ask()
    {
        NetGetShopsAck ack = await ZClient.Instance!.GetAllShops(true);
        return ack.Succeed() ? [.. (ack.Shops ?? []).Select(UIMallWindow.ShopData.Of).OfType<UIMallWindow.ShopData>()] : [];
    }

    private async Task Choose()
    {
        Show(null);
        long wanted = _DefaultShopSettingID;
        Task<UIMallWindow.ShopData[]> asked = _shops;
        UIMallWindow.ShopData[] shops = await asked;
        if (this.Exists() && wanted == _DefaultShopSettingID && asked == _shops) // otherwise another package was asked for meanwhile
            Show(Array.Find(shops, shop => IsWanted(shop.DesignID)));
    }

    private bool IsWanted(long shop) => _DefaultShopSettingID < 0
        ? ZContentManager.Assets.GetShopSetting(shop).PackageType == _ShopPackageType
        : shop == _DefaultShopSettingID;

    private void Show(UIMallWindow.ShopData? shop)
    {
        _shop = shop is { ServerShopData.duration_CD: > 0 } && HasSomething(shop) ? shop : null;
        Assign();
        if (_shop == null)
            return;
        _uiPackageShortcutItem.ShowShopContent(_shop.DesignID);
        _uiPackageShortcutItem.ShowCountDown(_shop.GetRemainedSecond());
    }

    private bool HasSomething(UIMallWindow.ShopData shop)
    {
        bool isBars = _DefaultShopSettingID < 0 && _ShopPackageType == UIPackageType.Bar;
        return shop.ServerShopItemTable.Any(item => (!isBars || item.Key == BarShopItem) && !item.Value.IsSoldOut());
    }

    private void Open()
    {
        if (_shop is { } shop)
            ZUtility.Open<UIMallActivityContentWindow>(window =>
            {
                window.SetSubItemOnClickAction((bundle, item) => MallCounter.Serve(
                    () => MallCounter.Buy(bundle, item, () => Update(bundle)),
                    rewards => MallCounter.ShowGainedItems(rewards, bundle.DesignID)).Forget());
                window.Assign(shop);
            });
    }

    /// <summary>Updates the package's stock after a purchase.</summary>
    private async Task Update(UIMallWindow.ShopData bundle)
    {
        bundle.Update(await ZClient.Instance!.GetShop(bundle.DesignID, true));
        if (this.Exists() && bundle == _shop)
            Show(bundle);
        new ZentorEventShopUpdatedArgs().SendEvent();
    }
}
