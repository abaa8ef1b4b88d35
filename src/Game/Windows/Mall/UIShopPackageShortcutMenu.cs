using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Buttons in the lobby for packages with a time limit: first those for a new level, then those for a new rank.</summary>
public sealed class UIShopPackageShortcutMenu : Component
{
    /// <summary>Seconds between two requests. Packages that expire or are sold meanwhile are removed without a request.</summary>
    private const int _AUTO_UPDATE_PERIOD = 60;

    private static readonly UIPackageType[] _order = [UIPackageType.Level, UIPackageType.Commission, UIPackageType.Normal];

    [FromTemplate] private readonly UIShopPackageShortcutItem[] _uiShortCutItemList = null!;

    /// <summary>The packages of each kind, in their order.</summary>
    private UIMallWindow.ShopData[][] _packages = [];

    private UIMallWindow.ShopData[] _displayPackageList = [];
    private UIMallWindow.ShopData?[] _shown = null!;
    private int _runs;

    public void ButtonPackageOnClick(int buttonIndex)
    {
        if (buttonIndex < _displayPackageList.Length)
            UIShortcut.GoMallActivity(_displayPackageList[buttonIndex].DesignID);
    }

    protected override void OnCreated()
    {
        _shown = new UIMallWindow.ShopData?[_uiShortCutItemList.Length];
        foreach ((int i, UIShopPackageShortcutItem item) in _uiShortCutItemList.Index())
            item.SetOnClickAction(() => ButtonPackageOnClick(i));
        this.Listen(EGameEvent.SHOP_UPDATED, Restart); // an item was bought
        this.Listen(EGameEvent.DAY_CHANGED, Restart);
        this.Listen(EGameEvent.COMMISSION_CHANGED, Restart); // a new rank brings a bundle
    }

    protected override void OnEnabled()
    {
        _packages = [];
        UpdateDisplayablePackageList();
        Restart();
    }

    private static bool IsDisplayable(UIMallWindow.ShopData package) =>
        package.SyncdTime + package.ServerShopData.duration_CD > ZDayChangedNotifier.GetCurrentServerTimeStamp() && !package.IsSoldOut();

    private void Restart()
    {
        if (Object.ActiveInHierarchy)
            Run(++_runs).Forget();
    }

    /// <summary>Loads the shops in the background.</summary>
    private static async Task<UIMallWindow.ShopData[]?> Ask()
    {
        try
        {
            return await ZClient.Quietly(UIMallWindow.ShopData.AskAll);
        }
        catch (NoAnswerException)
        {
            return null;
        }
    }

    /// <summary>Updates the buttons until the menu is hidden or this is called again.</summary>
    private async Task Run(int run)
    {
        while (run == _runs)
        {
            UIMallWindow.ShopData[]? shops = await Ask();
            if (run != _runs || !this.Exists())
                return;
            if (shops == null)
                Log.Warning("No shop info");
            _packages = [.. _order.Select(kind => (shops ?? [])
                .Where(shop => ZContentManager.Assets.GetShopSetting(shop.DesignID).PackageType == kind)
                .OrderBy(shop => shop.ServerShopData.duration_CD).ThenBy(shop => shop.DesignID).ToArray())];

            for (int second = 0; second < _AUTO_UPDATE_PERIOD && run == _runs; second++)
            {
                UpdateDisplayablePackageList();
                await Wait.RealSeconds(1, Disabled);
            }
        }
    }

    /// <summary>
    /// Chooses the packages: one more of each kind in turns, until all places are filled. They are shown in the order of the kinds.
    /// </summary>
    private void UpdateDisplayablePackageList()
    {
        UIMallWindow.ShopData[][] kinds = GameTools.IsGuideFinished()
            ? [.. _packages.Select(kind => kind.Where(IsDisplayable).ToArray())] : [];
        int turns = 0;
        while (kinds.Sum(kind => Math.Min(kind.Length, turns)) < _uiShortCutItemList.Length && kinds.Any(kind => kind.Length > turns))
            turns++;
        _displayPackageList = [.. kinds.SelectMany(kind => kind.Take(turns))];
        UpdateShortCutButtons();
    }

    private void UpdateShortCutButtons()
    {
        foreach ((int i, UIShopPackageShortcutItem item) in _uiShortCutItemList.Index())
        {
            UIMallWindow.ShopData? package = i < _displayPackageList.Length ? _displayPackageList[i] : null;
            item.Object.SetActive(package != null);
            if (package == _shown[i])
                continue;
            _shown[i] = package;
            item.SetUIHighLightNodeName(
                package == null ? "" : ZHighlight.Key(ZHighlight_Shop_Package_Free.NODE_KEY_SHOP_PACKAGE_ID_FREE, package.DesignID));
            if (package == null)
                continue;
            item.ShowShopContent(package.DesignID);
            item.ShowCountDown(package.GetRemainedSecond());
        }
    }
}
