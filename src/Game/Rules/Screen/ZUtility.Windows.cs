using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const int NotEnoughText = 800700015;

    public static void ShowMessageWindow(UIMessageWindow.MessageCmd cmd) =>
        Open<UIMessageWindow>(window => window.SetMessageCommand(cmd));

    /// <summary>Asks a question with yes and no: <c>if (await ZUtility.Ask(title, text)) …</c>, or with an action for yes.</summary>
    /// <param name="danger">True for a red confirming button.</param>
    public static Task<bool> Ask(string title, string message, Action? onYes = null, bool danger = false) =>
        Ask(new UIMessageWindow.MessageCmd { Title = title, Msg = message, ActionConfirm = onYes, Danger = danger });

    /// <summary>Asks a question with its own texts on the buttons.</summary>
    public static async Task<bool> Ask(UIMessageWindow.MessageCmd question)
    {
        Task<bool> answer = Task.FromResult(false);
        await UIWindowManager.Instance!.OpenWindow<UIMessageWindow>(window =>
        {
            window.SetMessageCommand(question with { ButtonMode = UIMessageWindow.ButtonMode.YesNo });
            answer = window.Answer;
        });
        return await answer;
    }

    /// <inheritdoc cref="Ask(string, string, Action, bool)"/>
    public static Task<bool> Ask(long titleID, long messageID, Action? onYes = null, bool danger = false) =>
        Ask(LocalizationManager.Get(titleID), LocalizationManager.Get(messageID), onYes, danger);

    /// <summary>Opens the window that is named like its class, without waiting for it.</summary>
    public static void Open<T>(Action<T>? fill = null) where T : UIGenericWindow => Open(typeof(T).Name, fill);

    /// <summary>Shows a short message that disappears by itself. It replaces one that is still shown.</summary>
    public static void ShowFloatingWindow(string message, bool showIcon)
    {
        if (UIWindowManager.Instance?.FindWindow(ZDefine.WINDOW_FLOATING) is UIFloatingWindow { IsRunning: true, Closing: false } window)
            window.Assign(message, showIcon);
        else
            Open<UIFloatingWindow>(opened => opened.Assign(message, showIcon));
    }

    /// <summary>Shows rewards and waits until the player has closed the window.</summary>
    /// <param name="titleID">Below 1 for the usual text. The same for <paramref name="messageID"/>.</param>
    public static Task ShowRewardWindow(Action? confirmAction, RewardItem[] rewards, long titleID, long messageID) =>
        ShowRewardWindow(LinesOf(rewards), titleID, messageID, confirmAction);

    /// <summary>The same for rewards that don't come from a server's answer.</summary>
    public static Task ShowRewardWindow(
        IReadOnlyList<UIRewardWindow.RewardData> rewards, long titleID = 0, long messageID = 0, Action? confirmAction = null) =>
        ShowRewardWindow(
            ZDefine.WINDOW_REWARD, rewards,
            LocalizationManager.Get(titleID < 1 ? ZDefine.LOCALIZATION_DEFAULT_REWARD_WINDOW_TITLE : titleID),
            LocalizationManager.Get(messageID < 1 ? ZDefine.LOCALIZATION_DEFAULT_REWARD_WINDOW_MESSAGE : messageID),
            confirmAction);

    /// <summary>
    /// The same in a certain reward window. Several calls at once are shown one after the other. Without rewards or lobby nothing is shown,
    /// and the task is cancelled when the lobby ends before the player has closed the window.
    /// </summary>
    public static async Task ShowRewardWindow(
        string windowName, IReadOnlyList<UIRewardWindow.RewardData> rewards, string title, string message, Action? confirmAction = null)
    {
        if (rewards.Count == 0)
            return;
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(nameof(ShowRewardWindow));
        if (UIWindowManager.Instance is not { } windows)
            return;
        UIRewardWindow? window = await windows.OpenWindow<UIRewardWindow>(windowName, opened =>
        {
            opened.SetConfirmAction(confirmAction);
            opened.SetRewards(rewards);
            opened.SetTitle(title);
            opened.SetMessage(message);
        });
        if (window == null)
            return;
        await window.WaitFinish();
        window.Destroyed.ThrowIfCancellationRequested(); // the lobby has ended, and its callers with it
    }

    /// <summary>
    /// Plays the animation that comes before some rewards, if it has a picture. It ends early when the player leaves the window or page.
    /// </summary>
    /// <param name="over">The window or page.</param>
    public static async Task PlayBeforeRewards(AssetReferenceGameObject artwork, Component over)
    {
        if (artwork.AssetGUID.Length == 0 || await GameTools.LoadAsync<TimelineDirector>(artwork) is not { } template || !over.IsRunning)
            return;
        TimelineDirector show = template.Instantiate<TimelineDirector>(over.Object);
        double end = Time.Now + show.Duration;
        CancellationToken left = over.Disabled;
        await Wait.Until(() => Time.Now >= end || left.IsCancellationRequested); // doesn't throw, since the rewards are shown in any case
        if (!show.Exists())
            return;
        if (show.Get<CanvasGroup>() is { } picture && !left.IsCancellationRequested)
        {
            // It fades late, or the page would flash up before the rewards darken it.
            picture.FadeTo(0, 0.5f).Ease(Ease.InCubic).Unscaled().OnComplete(() => show.Object.Destroy());
        }
        else
        {
            show.Object.Destroy(); // it would cover the page at the next visit
        }
    }

    public static UIRewardWindow.RewardData[] LinesOf(IEnumerable<RewardItem>? rewards) =>
        [.. (rewards ?? []).Select(reward => new UIRewardWindow.RewardData(reward.cid, reward.num))];

    /// <summary>Opens the shop for an item that serves as a currency. If there is none, it tells what is missing.</summary>
    /// <param name="needed">Number that the player needs; the shop tells when it is reached. 0 when it isn't known.</param>
    public static void ShowMallGeneralContentWindow(long requiredItemID, bool isRequiredItemEnough, long needed = 0)
    {
        if (Assets.Find<Template>("window/" + ZDefine.WINDOW_MALL_GENERAL_CONTENT) == null)
        {
            if (!isRequiredItemEnough)
                ShowFloatingWindow(LocalizationManager.Get(NotEnoughText), showIcon: false);
            return;
        }

        UIMallGeneralContentWindow.CurrencyType currency = requiredItemID switch
        {
            ZDefine.ITEM_COIN => UIMallGeneralContentWindow.CurrencyType.Coin,
            ZDefine.ITEM_STONE => UIMallGeneralContentWindow.CurrencyType.Stone,
            _ => UIMallGeneralContentWindow.CurrencyType.Ticket,
        };
        UIMallGeneralContentWindow.OpenReason reason = isRequiredItemEnough
            ? UIMallGeneralContentWindow.OpenReason.Normal
            : UIMallGeneralContentWindow.OpenReason.CurrencyNotEnough;
        UIWindowManager.Instance?.OpenWindow<UIMallGeneralContentWindow>(window => window.Assign(currency, reason, requiredItemID, needed))
            .Forget();
    }

    /// <summary>The same for a class that has several templates.</summary>
    public static void Open<T>(string name, Action<T>? fill = null) where T : UIGenericWindow =>
        UIWindowManager.Instance?.OpenWindow(name, fill).Forget(name);
}
