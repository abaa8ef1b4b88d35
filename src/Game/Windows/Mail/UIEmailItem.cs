/*
 * Shows one letter of the mail page and carries out its claim or deletion, which are the same
 * server request. Assign fills the letter and starts its countdown. After the player has
 * confirmed, ButtonReceiveMail sends the request, closes the letter, calls back to the page, sends
 * the events and shows the outcome; expiry only closes the letter and calls back.
 * UpdateToSendEvent and ShowOutcome also serve the page when it claims many letters at once.
 * Assign has to run before the count or the rewards are read.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A letter: its text, its rewards, and the button to claim or delete it.</summary>
public sealed class UIEmailItem : Component
{
    private const float CloseSeconds = 0.3f;

    /// <summary>Seconds between claiming and the window with the rewards.</summary>
    private const double RewardDelay = 0.5;

    [FromTemplate] private readonly SceneObject _goRoot = null!;
    [FromTemplate] private readonly SceneObject _goContent = null!;
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _content = null!;
    [FromTemplate] private readonly UIText _date = null!;
    [FromTemplate] private readonly Countdown _timeLeft = null!;
    [FromTemplate] private readonly UIButton _confirmButton = null!;
    [FromTemplate] private readonly UIText _textbutton = null!;

    /// <summary>Seal on a letter with rewards.</summary>
    [FromTemplate] private readonly SceneObject _goWax = null!;

    /// <summary>Icons of its rewards. If there are more, the letter shows only that.</summary>
    [FromTemplate] private readonly UIRewardItem[] _RewardItemArray = null!;

    [FromTemplate] private readonly UIHighlight _UIHighlightNewShower = null!;

    private Action<long>? _onClickAction;
    /// <summary>
    /// Holds the attachments as Assign has converted them, so that icons, events and the reward
    /// window agree on what the player gets.
    /// </summary>
    private MailContent _data;

    /// <summary>True when its rewards can be claimed: neither claimed nor expired.</summary>
    public bool IsItemEnable { get; private set; }

    public long getMailID => _data.MailID;

    public int getItemCount => _data.Attachments.Length;

    internal IEnumerable<UIRewardWindow.RewardData> Rewards =>
        _data.Attachments.Select(item => new UIRewardWindow.RewardData(item.CID, item.Number));

    public void Assign(MailContent mail)
    {
        _data = mail with { Attachments = [.. mail.Attachments.Select(WhatComesFor)] };
        IsItemEnable = true;
        _title.Text = TextOf(mail.Title);
        _content.Text = TextOf(mail.Message);
        // Timestamp is used as the letter's age in seconds, not as a point in time: 86400 gives
        // yesterday's date.
        _date.Text = DateTime.UtcNow.AddSeconds(-mail.Timestamp).ToLocalTime().ToString("yyyy.M.d", CultureInfo.InvariantCulture);
        // ExpireTime is the number of seconds left. With zero or less no countdown starts, so
        // nothing here expires the letter.
        _timeLeft.Object.SetActive(mail.ExpireTime > 0);
        if (mail.ExpireTime > 0)
            _timeLeft.Begin(mail.ExpireTime, Expire, TimeLeft, toTheSecond: false);
        // Icons without an attachment get number 0 and an empty text. Attachments beyond the last
        // icon aren't drawn, but stay in _data and are listed after the claim.
        for (int i = 0; i < _RewardItemArray.Length; i++)
            _RewardItemArray[i].Assign(i < getItemCount ? _data.Attachments[i].CID.ID : 0,
                i < getItemCount ? _data.Attachments[i].Number.ToString(CultureInfo.InvariantCulture) : "");
        _goWax.SetActive(getItemCount > 0);
        _textbutton.Text = LocalizationManager.Get(getItemCount > 0 ? ZDefine.LOCALIZATION_MAIL_RECEIVE : ZDefine.LOCALIZATION_MAIL_DELETE);
        _UIHighlightNewShower.Assign(ZHighlight.Key(ZHighlight_PlayerInfo_Mail_New.INNER_NODE_KEY, mail.MailID));
    }

    /// <param name="action">Called after a claim, and when the letter has expired.</param>
    public void SetOnClickAction(Action<long> action) => _onClickAction = action;

    public void Close()
    {
        // Set before the animation, not after it, because the page looks for open letters right
        // after this call.
        IsItemEnable = false;
        Vanish().Forget();
    }

    protected override void OnCreated() => _confirmButton.Click.Add(ButtonConfirmOnClick);

    /// <summary>Sends the events for everything that these letters have changed.</summary>
    internal static void UpdateToSendEvent(IEnumerable<UIEmailItem> claimed)
    {
        // Stones that have replaced another reward count here too. Each event is sent at most once
        // per call, however many letters are passed.
        long[] items = [.. claimed.SelectMany(mail => mail._data.Attachments)
            .Where(item => GameTools.ParseRewardType(item.CID) == RType.Item).Select(item => item.CID.ID)];
        if (items.Any(item => item is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE or ZDefine.ITEM_ACTION_POINT))
            new ZentorEventPlayerInfoArgs().SendEvent();
        if (items.Any(item =>
            item is ZDefine.ITEM_GOLD_GACHA_TICKET or ZDefine.ITEM_SILVER_GACHA_TICKET or ZDefine.ITEM_COPPER_GACHA_TICKET))
        {
            new ZentorEventShopUpdatedArgs().SendEvent();
        }

        if (items.Any(item => ZUtility.GetItemDesign(item) is { Type: Design.ItemType.DesignDiagram }))
            new ZentorEventPlayerInfoReceiveMailDesignDiagramArgs().SendEvent();
    }

    /// <summary>Shows what was in the claimed letters, or that they are gone.</summary>
    internal static void ShowOutcome(IReadOnlyList<UIRewardWindow.RewardData> rewards)
    {
        // An empty list means that no letter had attachments, so claiming them amounted to
        // deletion.
        if (rewards.Count > 0)
            ShowRewards(rewards).Forget();
        else
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_MAIL_DELETE_SUCCESS_TITLE), showIcon: true);
    }

    /// <summary>After other windows that fill the screen.</summary>
    private static async Task ShowRewards(IReadOnlyList<UIRewardWindow.RewardData> rewards)
    {
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        // The turn is kept until this call has finished, and is then released by the using
        // declaration.
        await ZUtility.ShowRewardWindow(rewards,
            ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_TITLE, ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_MESSING);
    }

    /// <summary>
    /// Replaces a reward by stones if StonesFor gives a positive number for it: 2 pieces at 50
    /// stones become 100 stones. Without an account the pattern doesn't match, and the reward stays
    /// as it is.
    /// </summary>
    private static MailAttachment WhatComesFor(MailAttachment thing) =>
        ZClient.Account?.StonesFor(ZentorDocument.Instance!, thing.CID.ID) is > 0 and var stones
            ? new MailAttachment(new CoreID("Item", ZDefine.ITEM_STONE), thing.Number * stones)
            : thing;

    /// <summary>
    /// Only text that is found as a localisation key goes through the parser; other text is shown
    /// as it came.
    /// </summary>
    private static string TextOf(string text) =>
        ZUtility.IsLocalizationManagerString(text, out string localised) ? GameStringParser.Parse(localised) : text;

    private static string TimeLeft(int seconds)
    {
        // Shows the largest unit alone, rounded down: 90000 seconds are 1 day and 1 hour, and give
        // 1 day. Zero reaches the last case and gives an empty text.
        var span = TimeSpan.FromSeconds(seconds);
        (int text, int count) = span switch
        {
            { Days: > 0 } => (ZDefine.LOCALIZATION_MAIL_REMAINING_DAYS, span.Days),
            { Hours: > 0 } => (ZDefine.LOCALIZATION_MAIL_REMAINING_HOURS, span.Hours),
            { Minutes: > 0 } => (ZDefine.LOCALIZATION_MAIL_REMAINING_MINUTES, span.Minutes),
            _ => (ZDefine.LOCALIZATION_MAIL_REMAINING_SECONDS, span.Seconds),
        };
        return count > 0 ? LocalizationManager.Format(text, count) : "";
    }

    private void Expire()
    {
        Close();
        _onClickAction?.Invoke(0);
    }

    private Task ButtonConfirmOnClick()
    {
        // Claiming and deleting differ only in the question; both answers run the same request.
        Action onYes = () => ButtonReceiveMail().Forget();
        return getItemCount > 0
            ? ZUtility.Ask(ZDefine.LOCALIZATION_MAIL_RECEIVE_CONFIRM_TITLE, ZDefine.LOCALIZATION_MAIL_RECEIVE_CONFIRM_MESSING, onYes)
            : ZUtility.Ask(
                ZDefine.LOCALIZATION_MAIL_DELETE_CONFIRM_TITLE, ZDefine.LOCALIZATION_MAIL_DELETE_CONFIRM_MESSING, onYes, danger: true);
    }

    private async Task ButtonReceiveMail()
    {
        // Checked after the player's answer, since the letter may have expired while the question
        // was open.
        if (getMailID < 1 || !IsItemEnable || !(await ZClient.Instance!.ReceiveMail([getMailID])).Succeed())
            return;
        // Has to come before the callback: the page clears its list only if it finds no letter
        // still enabled.
        Close();
        _onClickAction?.Invoke(1);
        UpdateToSendEvent([this]);
        await Wait.Seconds(RewardDelay);
        // The page may have destroyed this letter during the delay; Rewards needs only _data.
        ShowOutcome([.. Rewards]);
        new ZentorEventPlayerInfoReceiveMailArgs().SendEvent();
    }

    private async Task Vanish()
    {
        await _goContent.Transform.ScaleTo(0, CloseSeconds).Unscaled().Task;
        _goRoot.SetActive(false);
    }
}
