/*
 * Lets the player confirm the decomposition of one aircraft, showing the price in coins and stones
 * and the items it may give. Refresh rebuilds the icons from the design data and then works out
 * the prices, which RefreshCurrency repeats when a resource changes. RefreshCurrency leaves two
 * flags that Confirm reads, so it has to run before Confirm. With too little of a currency,
 * Confirm opens the mall window; otherwise it sends the request and, on success, shows the rewards
 * and closes.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Takes an aircraft apart for components. The installed ones can be taken out first, for stones.</summary>
public sealed class UIWarehouseAircraftDecomposeConfirmWindow : UIWarehouseAircraftConfirmWindow
{
    private const long
        SavedTitle = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_PRE_DECOMPOSE_TITLE,
        SavedMessage = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_PRE_DECOMPOSE_CONTENT,
        GotTitle = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_DECOMPOSE_TITLE,
        GotMessage = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_DECOMPOSE_CONTENT;

    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _tfRewardItemRoot = null!;

    /// <summary>Inactive sample of an icon.</summary>
    [FromTemplate] private readonly UIRewardItem _uiRewardItemRes = null!;

    [FromTemplate] private readonly UIText _textRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goRequiredStoneRoot = null!;
    [FromTemplate] private readonly UIText _textRequiredStone = null!;

    private readonly List<SceneObject> _receivableItems = [];
    /// <summary>
    /// Set by RefreshCurrency together with the prices; Confirm relies on them instead of counting
    /// the currencies again.
    /// </summary>
    private bool _isRequiredCoinEnough;
    private bool _isRequiredStoneEnough;
    private long _requiredCoin;
    private long _requiredStone;

    protected override void OnWindowAwake()
    {
        base.OnWindowAwake();
        this.Listen(EGameEvent.RESOURCE_CHANGED, () =>
        {
            // RefreshCurrency dereferences Aircraft, so an event that comes without an aircraft,
            // without its entity or with template 0 is skipped.
            if (Aircraft is { Entity.Template: not 0 })
                RefreshCurrency();
        });
    }

    protected override void Refresh()
    {
        RefreshReceivableItems();
        RefreshCurrency();
    }

    protected override async Task Confirm()
    {
        // Coins are dealt with first: if both currencies are short, the mall opens for coins, and
        // stones come up at a later attempt. No request is sent.
        if (!_isRequiredCoinEnough || !_isRequiredStoneEnough)
        {
            (long currency, long price) = _isRequiredCoinEnough ? (ZDefine.ITEM_STONE, _requiredStone) : (ZDefine.ITEM_COIN, _requiredCoin);
            ZUtility.ShowMallGeneralContentWindow(currency, false, price);
            return;
        }

        NetAirplaneDecomposeAck ack = await ZClient.Instance!.DecomposeAirplane([Aircraft!.Entity!.SerialNumber]);
        if (!ack.Succeed())
            return;
        CancelReminders();
        int each = (int)ZUtility.GetRequiredComponentAmountByTier(Aircraft.Design.Tier);
        // The array is filled before the call, and the task isn't awaited, so this window can
        // close while the reward windows are still being shown.
        ShowDecomposeResult([.. EquippedParts.Select(id => new UIRewardWindow.RewardData(RType.Item, id, each))],
            ack.DecomposeReward).Forget();
        await Close();
    }

    /// <summary>Shows the components that were installed, then those that the aircraft has given.</summary>
    private static async Task ShowDecomposeResult(UIRewardWindow.RewardData[] removed, RewardItem[] received)
    {
        if (removed.Length > 0)
            await ZUtility.ShowRewardWindow(removed, SavedTitle, SavedMessage);
        await ZUtility.ShowRewardWindow(null, received, GotTitle, GotMessage);
    }

    private void RefreshCurrency()
    {
        ZGiveCostData? cost = ZUtility.GetAircraftDecomposeCost(Aircraft!.DesignID);
        if (cost == null)
            Log.Error($"Invalid give cost info by aircraft design ID {Aircraft.DesignID}");
        _requiredCoin = cost?.Item.GetValueOrDefault(ZDefine.ITEM_COIN) ?? 0;
        // A part for which ItemOf returns null adds 0. Unload prices of 30 and 50 give 80 stones;
        // without installed parts the price is 0 and the stone row is hidden below.
        _requiredStone = EquippedParts.Sum(id => (long)(ItemOf(id)?.UnloadStone ?? 0));
        _isRequiredCoinEnough = Show(_textRequiredCoin, _requiredCoin, ZDefine.ITEM_COIN);
        _isRequiredStoneEnough = Show(_textRequiredStone, _requiredStone, ZDefine.ITEM_STONE);
        _goRequiredStoneRoot.SetActive(_requiredStone > 0);
    }

    private bool Show(UIText label, long price, long currency)
    {
        bool isEnough = ZItemManager.Instance.GetOwnedItemCount(currency) >= price;
        ZUtility.ShowCost(label, "-  " + NumberTexts.Grouped[price], isEnough);
        return isEnough;
    }

    private void RefreshReceivableItems()
    {
        _receivableItems.ForEach(old => old.Destroy());
        _receivableItems.Clear();
        // False sorts before true, so upgrade items come before components. Within each group epic
        // comes first, then rare, then the rest, and the ID settles ties.
        foreach (Receivable item in GetReceivableItems().OrderBy(item => item.Design.Type != ItemType.ComponentEnhancements)
            .ThenBy(item => item.Design.Rarity switch { Rarity.Epic => 0, Rarity.Rare => 1, _ => 2 }).ThenBy(item => item.ID))
        {
            SceneObject icon = _uiRewardItemRes.Object.Copy(_tfRewardItemRoot);
            icon.SetActive(true);
            icon.Get<UIRewardItem>()!.Assign(item.ID, "");
            _receivableItems.Add(icon);
        }

        _scrollRect.VerticalPosition = 1;
    }

    /// <summary>All items that the design data allows. The servers choose among them.</summary>
    private IEnumerable<Receivable> GetReceivableItems()
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        if (!sheets.Give.TryGetValue(Aircraft!.Design.DecomposeID, out Give? give))
            yield break;
        // Only the first ID of a give type's CS is looked up; a type without one, or whose scope
        // is missing, adds nothing. An item must match every column of the scope, such as both
        // Series and Rarity, and a scope without CS accepts every item of the two types.
        foreach (GiveType type in give.GiveType)
            if (type.ST?.CS is { ID.Count: > 0 } && sheets.GiveScopePro.TryGetValue(type.ST.CS.ID[0].ID, out GiveScopePro? scope))
                foreach ((long id, Item item) in sheets.Items)
                    if (item.Type is ItemType.Components or ItemType.ComponentEnhancements
                        && (scope.CS?.CV.All(column => ValueOf(item, column.C) == column.V) ?? true))
                    {
                        yield return new Receivable(id, item);
                    }
    }

    /// <summary>
    /// Turns a column into text to compare with the design data. Enums give their member names, and
    /// the version is formatted independently of the player's culture.
    /// </summary>
    private static string ValueOf(Item item, string column) => column switch
    {
        "Series" => item.Series,
        "Type" => item.Type.ToString(),
        "Rarity" => item.Rarity.ToString(),
        "Version" => item.Version.ToString(CultureInfo.InvariantCulture),
        _ => "",
    };

    private sealed record Receivable(long ID, Item Design);
}
