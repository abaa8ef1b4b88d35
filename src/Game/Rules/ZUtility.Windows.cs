/*
 * Opens the game's message, floating, reward and currency shop windows by their ZDefine names and
 * hands each its content through a callback given to the window manager. The reward window is the
 * one a caller can await; the others are started and left to run, so their methods return without
 * waiting for the window. Without a window manager those others do nothing, while the reward
 * window needs one to exist.
 */
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public static void ShowMessageWindow(UIMessageWindow.MessageCmd cmd) =>
        Open<UIMessageWindow>(ZDefine.WINDOW_MESSAGE, window => window.SetMessageCommand(cmd));

    /// <summary>Good news in passing. A message that is still shown gives way.</summary>
    public static void ShowFloatingWindow(string message, bool showIcon)
    {
        // Fills the open window in place instead of requesting it again. If the name isn't open,
        // or the window found has another type, the else branch opens it.
        if (UIWindowManager.Instance is { } manager && manager.IsWindowOpened(ZDefine.WINDOW_FLOATING) && manager.FindWindow(ZDefine.WINDOW_FLOATING) is UIFloatingWindow window)
            window.Assign(message, showIcon);
        else
            Open<UIFloatingWindow>(ZDefine.WINDOW_FLOATING, opened => opened.Assign(message, showIcon));
    }

    /// <summary>Shows what the player got and ends when they have seen enough of it.</summary>
    /// <param name="titleID">Below 1 for the usual words, as the next one.</param>
    public static async Task ShowRewardWindow(Action? confirmAction, RewardItem[] rewards, long titleID, long messageID)
    {
        UIRewardWindow? window = await UIWindowManager.Instance!.OpenWindow<UIRewardWindow>(ZDefine.WINDOW_REWARD, opened =>
        {
            opened.SetConfirmAction(confirmAction);
            opened.SetRewards([.. rewards.Select(reward => new UIRewardWindow.RewardData(GameTools.ParseRewardType(reward.cid), reward.cid.ID, reward.num))]);
            // Row ids start at 1 here: 0 or -1 gives the default title, 1 is looked up itself.
            opened.SetTitle(LocalizationManager.Get(titleID < 1 ? ZDefine.LOCALIZATION_DEFAULT_REWARD_WINDOW_TITLE : titleID));
            opened.SetMessage(LocalizationManager.Get(messageID < 1 ? ZDefine.LOCALIZATION_DEFAULT_REWARD_WINDOW_MESSAGE : messageID));
        });
        // Without a window there is nothing to wait for, so the task ends at once.
        if (window != null)
            await window.WaitFinish();
    }

    /// <summary>Opens the shop of the currency that an item stands for.</summary>
    public static void ShowMallGeneralContentWindow(long requiredItemID, bool isRequiredItemEnough)
    {
        // Any id other than coin or stone, 0 included, leads to the ticket shop.
        UIMallGeneralContentWindow.CurrencyType currency = requiredItemID switch
        {
            ZDefine.ITEM_COIN => UIMallGeneralContentWindow.CurrencyType.Coin,
            ZDefine.ITEM_STONE => UIMallGeneralContentWindow.CurrencyType.Stone,
            _ => UIMallGeneralContentWindow.CurrencyType.Ticket,
        };
        // The flag changes only the reason passed on; the shop opens either way.
        UIMallGeneralContentWindow.OpenReason reason = isRequiredItemEnough ? UIMallGeneralContentWindow.OpenReason.Normal : UIMallGeneralContentWindow.OpenReason.CurrencyNotEnough;
        UIWindowManager.Instance?.OpenWindow<UIMallGeneralContentWindow>(ZDefine.WINDOW_MALL_GENERAL_CONTENT, window => window.Assign(currency, reason))
            .Forget(ZDefine.WINDOW_MALL_GENERAL_CONTENT);
    }

    private static void Open<T>(string name, Action<T> fill) where T : UIGenericWindow =>
        UIWindowManager.Instance?.OpenWindow(name, fill).Forget(name);
}
