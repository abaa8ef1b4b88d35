/*
 * Shows what an aircraft and its installed components would bring, and sells them once the player
 * confirms. The amount in the window is worked out from the design data, while the coins shown
 * after the sale come from the server's answer.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Sells an aircraft for coins, with its installed components.</summary>
public sealed class UIWarehouseAircraftSellConfirmWindow : UIWarehouseAircraftConfirmWindow
{
    private const long
        SoldTitle = ZDefine.LOCALIZATION_WAREHOUSE_COIN_GAINED_REWARD_TITLE,
        SoldMessage = ZDefine.LOCALIZATION_WAREHOUSE_COIN_GAINED_REWARD_MSG;

    [FromTemplate] private readonly UIText _textSellingReceiveCoin = null!;

    /// <summary>Shows the coins after any sale.</summary>
    internal static Task ShowCoins(int coins) =>
        ZUtility.ShowRewardWindow([new UIRewardWindow.RewardData(RType.Item, ZDefine.ITEM_COIN, coins)], SoldTitle, SoldMessage);

    protected override void Refresh()
    {
        // Each installed component counts as many times as the tier requires: prices of 100 and
        // 200 with an amount of 3 add 900 to the aircraft's own price.
        long parts =
            EquippedParts.Sum(id => ItemOf(id)?.SellingPrice ?? 0) * ZUtility.GetRequiredComponentAmountByTier(Aircraft!.Design.Tier);
        _textSellingReceiveCoin.Text = NumberTexts.Grouped[Aircraft.Design.SellingPrice + parts];
    }

    protected override async Task Confirm()
    {
        NetAirplaneSellingAck ack = await ZClient.Instance!.SellingAirplane([Aircraft!.Entity!.SerialNumber]);
        if (ack.Succeed())
        {
            CancelReminders();
            ShowCoins(ack.TotalSellingPrice).Forget();
        }

        // Closes after a failure, too.
        await Close();
    }
}
