using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>One letter: what it says, what is attached, and the button that claims or deletes it.</summary>
public sealed class UIEmailItem : Component
{
    private const float CloseSeconds = 0.3f;

    /// <summary>Seconds between a claim and what it shows.</summary>
    private const double RewardDelay = 0.5;

    [FromTemplate] private readonly SceneObject _goRoot = null!;
    [FromTemplate] private readonly SceneObject _goContent = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _title = null;
    [FromTemplate(Optional = true)] private readonly UIText? _content = null;
    [FromTemplate(Optional = true)] private readonly UIText? _date = null;
    [FromTemplate(Optional = true)] private readonly UIText? _timeLeft = null;
    [FromTemplate] private readonly UIButton _confirmButton = null!;
    [FromTemplate] private readonly UIText _textbutton = null!;
    [FromTemplate] private readonly UIRewardItem[] _RewardItemArray = null!;

    private Action<long>? _onClickAction;
    private MailContent _data;
    private double _arrived; // real time: hidden pages go on ageing

    public bool IsItemEnable { get; private set; }

    public bool IsPlayerInfoUpdate { get; private set; }

    public bool IsShopInfoUpdate { get; private set; }

    public bool IsDesignDiagramUpdate { get; private set; }

    public long getMailID => _data.MailID;

    public int getItemCount => _data.Attachments.Length;

    public string getItemCategory(int index) => index < getItemCount ? _data.Attachments[index].CID.Category : "";

    public long getItemDesignID(int index) => index < getItemCount ? _data.Attachments[index].CID.ID : 0;

    public int getItemAmount(int index) => index < getItemCount ? _data.Attachments[index].Number : 0;

    internal IEnumerable<UIRewardWindow.RewardData> Rewards =>
        _data.Attachments.Select(item => new UIRewardWindow.RewardData(GameTools.ParseRewardType(item.CID), item.CID.ID, item.Number));

    public void Assign(MailContent mail)
    {
        _data = mail;
        _arrived = Time.RealNow;
        IsItemEnable = true;
        IsPlayerInfoUpdate = IsShopInfoUpdate = IsDesignDiagramUpdate = false;
        Refresh();
    }

    public void SetOnClickAction(Action<long> action) => _onClickAction = action;

    /// <summary>Once a second while the page is seen.</summary>
    public void CountDown()
    {
        if (_timeLeft == null || _data.ExpireTime == 0)
            return;
        long left = (long)_data.ExpireTime - (long)(Time.RealNow - _arrived);
        _timeLeft.Text = TimeLeft(left);
        if (left <= 0)
            Close();
    }

    public void Close()
    {
        IsItemEnable = false;
        Vanish().Forget($"{this}");
    }

    protected override void OnCreated() => _confirmButton.Click.Add(ButtonConfirmOnClick);

    private static string TimeLeft(long seconds)
    {
        var span = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        (int text, int count) = span switch
        {
            { Days: > 0 } => (ZDefine.LOCALIZATION_MAIL_REMAINING_DAYS, span.Days),
            { Hours: > 0 } => (ZDefine.LOCALIZATION_MAIL_REMAINING_HOURS, span.Hours),
            { Minutes: > 0 } => (ZDefine.LOCALIZATION_MAIL_REMAINING_MINUTES, span.Minutes),
            _ => (ZDefine.LOCALIZATION_MAIL_REMAINING_SECONDS, span.Seconds),
        };
        return count > 0 ? string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(text), count) : "";
    }

    private static string TextOf(string text) => ZUtility.IsLocalizationManagerString(text, out string localised) ? localised : text;

    private void Refresh()
    {
        if (_title != null)
            _title.Text = TextOf(_data.Title);
        if (_content != null)
            _content.Text = TextOf(_data.Message);
        if (_date != null)
        {
            DateTime sent = DateTime.UtcNow.AddSeconds(-_data.Timestamp);
            _date.Text = $"{sent.Year}.{sent.Month}.{sent.Day}";
        }

        if (_timeLeft != null)
            _timeLeft.Text = TimeLeft(_data.ExpireTime);
        for (int i = 0; i < _RewardItemArray.Length; i++)
        {
            _RewardItemArray[i].Object.SetActive(i < getItemCount);
            if (i < getItemCount)
                _RewardItemArray[i].Assign(getItemDesignID(i), getItemAmount(i).ToString(CultureInfo.InvariantCulture));
        }

        foreach (MailAttachment item in _data.Attachments)
            if (GameTools.ParseRewardType(item.CID) == RType.Item)
                NoteUpdates(item.CID.ID);
        _textbutton.Text = LocalizationManager.Get(getItemCount > 0 ? ZDefine.LOCALIZATION_MAIL_RECEIVE : ZDefine.LOCALIZATION_MAIL_DELETE);
    }

    private void NoteUpdates(long item)
    {
        IsPlayerInfoUpdate |= item is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE or ZDefine.ITEM_ACTION_POINT;
        IsShopInfoUpdate |= item is ZDefine.ITEM_GOLD_GACHA_TICKET or ZDefine.ITEM_SILVER_GACHA_TICKET or ZDefine.ITEM_COPPER_GACHA_TICKET;
        IsDesignDiagramUpdate |= ZUtility.GetItemDesign(item) is { Type: Design.ItemType.DesignDiagram };
    }

    private void ButtonConfirmOnClick()
    {
        bool gives = getItemCount > 0;
        ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
        {
            ButtonMode = UIMessageWindow.ButtonMode.YesNo,
            Title = LocalizationManager.Get(gives ? ZDefine.LOCALIZATION_MAIL_RECEIVE_CONFIRM_TITLE : ZDefine.LOCALIZATION_MAIL_DELETE_CONFIRM_TITLE),
            Msg = LocalizationManager.Get(gives ? ZDefine.LOCALIZATION_MAIL_RECEIVE_CONFIRM_MESSING : ZDefine.LOCALIZATION_MAIL_DELETE_CONFIRM_MESSING),
            ActionConfirm = () => ButtonReceiveMail().Forget(nameof(ButtonReceiveMail)),
        });
    }

    private async Task ButtonReceiveMail()
    {
        if (getMailID < 1 || !IsItemEnable || !(await ZClient.Instance!.ReceiveMail([getMailID])).Succeed())
            return;
        Close();
        _onClickAction?.Invoke(1);
        UpdateToSendEvent(IsPlayerInfoUpdate, IsShopInfoUpdate, IsDesignDiagramUpdate);
        await Wait.Seconds(RewardDelay);
        ButtonReceiveMailCompleted().Forget(nameof(ButtonReceiveMailCompleted));
        new ZentorEventPlayerInfoReceiveMailArgs().SendEvent();
    }

    internal static void UpdateToSendEvent(bool player, bool shop, bool diagram)
    {
        if (player)
            new ZentorEventPlayerInfoArgs().SendEvent();
        if (shop)
            new ZentorEventShopUpdatedArgs().SendEvent();
        if (diagram)
            new ZentorEventPlayerInfoReceiveMailDesignDiagramArgs().SendEvent();
    }

    private async Task ButtonReceiveMailCompleted()
    {
        if (getItemCount == 0)
        {
            string deleted = LocalizationManager.Get(ZDefine.LOCALIZATION_MAIL_DELETE_SUCCESS_TITLE);
            ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd { Title = deleted, Msg = deleted });
            return;
        }

        await ShowRewards([.. Rewards]);
    }

    /// <summary>One after the other when several were claimed in quick succession.</summary>
    internal static async Task ShowRewards(IReadOnlyList<UIRewardWindow.RewardData> rewards)
    {
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        UIRewardWindow? window = await UIWindowManager.Instance!.OpenWindow<UIRewardWindow>(ZDefine.WINDOW_REWARD, opened =>
        {
            opened.SetRewards(rewards);
            opened.SetTitle(LocalizationManager.Get(ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_TITLE));
            opened.SetMessage(LocalizationManager.Get(ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_MESSING));
        });
        if (window != null)
            await window.WaitFinish();
    }

    private async Task Vanish()
    {
        await _goContent.Transform.ScaleTo(0, CloseSeconds).Unscaled().Task;
        _goRoot.SetActive(false);
    }
}
