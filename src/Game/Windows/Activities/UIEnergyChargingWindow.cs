/*
 * Offers three ways to refill energy and lets the player use one for each time the window is
 * enabled. Refresh fills in prices, gains and remaining uses from the account and the design data,
 * and runs again when the energy or the day changes. Each button goes through Choose, which blocks
 * further taps, awaits the handler and then closes the window. Callers can await WaitFinish to
 * learn when that has happened.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// Refills the energy: for stones, with a price that rises each time on the same day, for a short film, or from a canister. The window
/// closes after each choice.
/// </summary>
public sealed class UIEnergyChargingWindow : UIGenericWindow
{
    private const long NotEnoughStones = ZDefine.LOCALIZATION_COIN_NOT_ENOUGH, FilmsLeft = 810021057;

    [FromTemplate] private readonly UIEnergyChargingOptionItem OptionItemChargeByPurchase = null!;
    [FromTemplate] private readonly UIEnergyChargingOptionItem OptionItemChargeByAD = null!;
    [FromTemplate] private readonly UIEnergyChargingOptionItem OptionItemChargeByItem = null!;
    [FromTemplate] private readonly UIButton ButtonClose = null!;
    [FromTemplate] private readonly UIImage _tank = null!;
    [FromTemplate] private readonly UIText _energy = null!;

    /// <summary>
    /// Comes on opening, closing and destruction, so a task taken before the window has opened ends
    /// too early.
    /// </summary>
    private readonly Occasion _finish = new();
    /// <summary>
    /// Set by the first tap and reset only when the window is enabled again.
    /// </summary>
    private bool Interacted;

    private static int Canisters => ZItemManager.Instance.GetOwnedItemCount(ZDefine.ITEM_ENERGY_CANISTER);

    /// <summary>Price of the next purchase of an item whose price rises.</summary>
    public static long GetGrowingCostValue(Item item, long baseValue)
    {
        // Without a growth rule or an account the price is simply the base.
        if (item.CostGrowing is not { } growing || ZClient.Account is not { } account)
            return baseValue;
        // The text holds pairs of item and count, such as "7:3,9:1", separated by commas or, if it
        // has none, by spaces. Pairs that can't be read are skipped.
        foreach (string pair in account.CostGrowing.Split(account.CostGrowing.Contains(',') ? ',' : ' '))
            if (pair.Split(':') is [var id, var count]
                && long.TryParse(id, out long bought) && bought == item.ID1 && int.TryParse(count, out int times))
            {
                // With a base of 50, growth of 10 and a maximum of 100, three purchases give 80
                // and six give 100 instead of 110. The cast precedes the multiplication so that
                // the product is computed as a long.
                return Math.Min((long)growing.MaxCost, baseValue + (long)growing.GrowingCost * times);
            }

        // An item without a pair counts as not yet bought.
        return baseValue;
    }

    /// <summary>Completed when the window is closed. Call it after the window was opened, because opening completes earlier ones.</summary>
    public Task<bool> WaitFinish() => _finish.Next;

    protected override void OnWindowAwake()
    {
        ButtonClose.Click.Add(Close);
        // The handlers are wrapped in Choose rather than added directly; that is what blocks a
        // second tap and closes the window.
        OptionItemChargeByPurchase.RBButton.Click.Add(() => Choose(HandlePurchaseEngery));
        OptionItemChargeByAD.RBButton.Click.Add(() => Choose(HandleFilm));
        OptionItemChargeByItem.RBButton.Click.Add(() => Choose(HandleUseItem));
        this.Listen(EGameEvent.PLAYER_AP_CHANGED, Refresh);
        this.Listen(EGameEvent.DAY_CHANGED, BeginDay);
    }

    protected override void OnWindowEnable()
    {
        Interacted = false;
        Refresh();
    }

    protected override void OnOpened() => _finish.Come();

    protected override void OnClosed() => _finish.Come();

    protected override void OnWindowDestroy() => _finish.Come(); // completes the task also when the window is destroyed

    /// <summary>
    /// Null when the item, its cost record or a cost in stones is missing. Refresh then leaves the
    /// button's text as it is, and a tap buys nothing.
    /// </summary>
    private static long? PriceOfPurchase() =>
        ZentorDocument.Instance!.Items.GetValueOrDefault(ZDefine.ITEM_ENERGY_CHARGING_BY_STONE) is { } item
        && ZUtility.GetGiveCostData(item.SynthesisID)?.Item.TryGetValue(ZDefine.ITEM_STONE, out long stones) == true
            ? GetGrowingCostValue(item, stones) : null;

    /// <summary>Shows how much energy the item gives.</summary>
    private static void ShowGain(UIText label, long item)
    {
        // Only the first amount of the record is shown; without one the label keeps its text.
        if (ZentorDocument.Instance!.Items.GetValueOrDefault(item) is { } row
            && ZContentManager.Assets.GetGive(row.SynthesisID).itemCount is [var first, ..])
        {
            label.Text = "+" + first;
        }
    }

    private void Refresh()
    {
        if (ZClient.Account is not { } account)
            return;
        int energy = GameTools.GetCurrentAP();
        _energy.Text = $"{NumberTexts.Grouped[energy]} / {account.MaximumActionPoint}";
        // The lower bound of 1 avoids a division by zero, and the clamp keeps the tank full when
        // energy exceeds the maximum: 150 of 120 gives 1.25, shown as 1.
        _tank.FillAmount = Math.Clamp((float)energy / Math.Max(account.MaximumActionPoint, 1), 0, 1);

        if (PriceOfPurchase() is { } price)
            ZUtility.ShowCost(OptionItemChargeByPurchase.RBButtonText, price, account.Stone >= price);

        ShowGain(OptionItemChargeByPurchase.RBText, ZDefine.ITEM_ENERGY_CHARGING_BY_STONE);
        ShowGain(OptionItemChargeByItem.RBText, ZDefine.ITEM_ENERGY_CANISTER);
        GameConfig config = ZentorDocument.Instance!.GameConfigs;
        // A limit of 5 with 2 films watched leaves 3; a count above the limit gives 0, not a
        // negative number.
        long films = Math.Max(0, config.PowerADRestrict - account.ADRewardCount_AP);
        OptionItemChargeByAD.RBText.Text = $"+{config.PowerADNumber}";
        ZUtility.ShowCost(OptionItemChargeByAD.LBText, LocalizationManager.Format(FilmsLeft, films, config.PowerADRestrict), films > 0);
        // Availability is read only here, so the button changes with the next Refresh, not at the
        // moment a film becomes ready.
        OptionItemChargeByAD.RBButton.Interactable = films > 0 && OrreryAdsHelper.IsRewardedVideoAdAvailable();
        OptionItemChargeByItem.RBButton.Interactable = Canisters > 0;
        ZUtility.ShowCost(OptionItemChargeByItem.LBText, $"x{NumberTexts.Grouped[Canisters]}", Canisters > 0);
    }

    /// <summary>Shows the new day's price and films.</summary>
    private async Task BeginDay()
    {
        // Asked again after the wait, as the window may have closed while the request was running.
        if (IsRunning && (await ZClient.Instance!.GetPlayerUpdate()).Succeed() && IsRunning)
            Refresh();
    }

    /// <summary>Runs the choice and closes the window. Further taps are ignored.</summary>
    private async Task Choose(Func<Task> option)
    {
        if (Interacted)
            return;
        // Set before the first await, so a tap during the request already finds it.
        Interacted = true;
        try
        {
            await option();
        }
        finally
        {
            // Closes also when the option throws; the exception still reaches the caller.
            await Close();
        }
    }

    private static async Task HandlePurchaseEngery()
    {
        Log.Info("UIEnergyChargingWindow.HandlePurchaseEngery()");
        // The price is worked out anew at the tap, not taken from the label.
        if (PriceOfPurchase() is not { } price)
            return;
        if (ZClient.Account!.Stone < price)
            ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd { Msg = LocalizationManager.Get(NotEnoughStones) });
        else
            await ZClient.Instance!.Synthesis(ZDefine.ITEM_ENERGY_CHARGING_BY_STONE);
    }

    private static async Task HandleFilm()
    {
        bool isWatched = await OrreryAdsHelper.Watch(QVAnalytics.ADPlacementType.EnergyRefill);
        Log.Info($"UIEnergyChargingWindow.HandleRewardedVideoPlaybackResult(): Successful playback? {isWatched}");
        if (isWatched)
            await ZClient.Instance!.GetAD_Reward(EADRewardType.AP);
    }

    private static async Task HandleUseItem()
    {
        Log.Info("UIEnergyChargingWindow.HandleUseItem()");
        // Synthesis gets the number of the owned canister here, not its design number as in the
        // purchase. A result of 0 means that none was found, and nothing is sent.
        if (Canisters > 0 && ZUtility.GetOwnedItemEntityIDByDesignID(ZDefine.ITEM_ENERGY_CANISTER) is not 0 and var canister)
            await ZClient.Instance!.Synthesis(canister);
    }
}
