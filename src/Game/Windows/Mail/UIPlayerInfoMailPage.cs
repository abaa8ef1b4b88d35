/*
 * Lists the player's letters and claims them all at once on request. Each visit runs LoadMails,
 * which asks for the count, then for the last letters, and adds those not yet listed. When a
 * letter is claimed or expires, it calls receiveMail, which loads again and first clears the list
 * if no open letter is left. Closed letters therefore stay in _emailList, hidden, until Reset
 * destroys them.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The profile's page of letters, which can be read, claimed and deleted, one by one or all at once.</summary>
public sealed class UIPlayerInfoMailPage : UIPageBase
{
    /// <summary>Maximum of letters that are listed or claimed at once.</summary>
    private const int MAX_EMAIL_PER_RECEIVE_FROM_SERVER = 20;

    [FromTemplate] private readonly UIScrollView _scroll = null!;
    [FromTemplate] private readonly RectTransform _scrollViewRectTransform = null!;
    [FromTemplate] private readonly SceneObject _scrollViewTemplate = null!;
    [FromTemplate] private readonly UIButton _receiveAllButton = null!;
    [FromTemplate] private readonly SceneObject _textNoMailWarning = null!;
    [FromTemplate] private readonly UIText _textTooMuchMailWarning = null!;
    [FromTemplate] private readonly SceneObject _objectDeco = null!;

    private readonly List<UIEmailItem> _emailList = [];
    /// <summary>
    /// Total reported by the server, which can be larger than the number of letters in _emailList.
    /// </summary>
    private int _emailCount;
    private bool _loading;

    protected override void OnCreated()
    {
        _receiveAllButton.Click.Add(ButtonReceiveAllOnClick);
        Reset();
    }

    protected override void OnEnabled()
    {
        _scroll.VerticalPosition = 1; // may have been scrolled at the last visit
        LoadMails().Forget();
        new ZentorEventPlayerInfoEnterMailPageArgs().SendEvent();
    }

    private void Reset()
    {
        foreach (UIEmailItem item in _emailList)
            item.Object.Destroy();
        _emailList.Clear();
        _emailCount = 0;
        ShowCount();
        // ShowCount has just turned this on because the count is 0, but nothing is known before
        // the server has answered.
        _textNoMailWarning.SetActive(false);
    }

    private void ShowCount()
    {
        // Claiming all needs at least two letters; for a single one its own button is enough.
        _receiveAllButton.Object.SetActive(_emailCount >= 2);
        _objectDeco.SetActive(_emailCount >= 2);
        _textTooMuchMailWarning.Object.SetActive(_emailCount >= MAX_EMAIL_PER_RECEIVE_FROM_SERVER);
        _textNoMailWarning.SetActive(_emailCount == 0);
    }

    private async Task LoadMails()
    {
        // A call during a running load is dropped, not queued.
        if (_loading)
            return;
        _loading = true;
        try
        {
            ZClient client = ZClient.Instance!;
            client.SetCacheDirty(ZClient.MailCache);
            NetMailCountAck count = await client.MailCount();
            // The page may have been destroyed during the wait, so this is checked after each
            // answer before anything is touched.
            if (!count.Succeed() || !this.Exists())
                return;
            _emailCount = count.TotalCount;
            ShowCount();
            if (_emailCount == 0)
                return;
            const int most = MAX_EMAIL_PER_RECEIVE_FROM_SERVER;
            // Start and number of the last 20 letters: a count of 35 gives 15 and 20, a count of 7
            // gives 0 and 7.
            NetMailListAck list = await client.MailList(
                (ushort)Math.Max(_emailCount - most, 0), (ushort)Math.Min(_emailCount, most), false);
            if (!list.Succeed() || !this.Exists())
                return;
            _textNoMailWarning.SetActive(list.Mails.Length == 0);
            // Letters from earlier loads keep their objects. A closed one that the server still
            // sends isn't added a second time.
            foreach (MailContent mail in list.Mails)
                if (!_emailList.Exists(item => item.getMailID == mail.MailID))
                    Add(mail);
        }
        finally
        {
            // Also reached by the early returns and by exceptions; otherwise the page could never
            // load again.
            _loading = false;
        }
    }

    private void Add(MailContent mail)
    {
        Log.Info($"FromServer newMail={mail.MailID}");
        SceneObject copy = _scrollViewTemplate.Copy(_scrollViewRectTransform.Object);
        copy.SetActive(true);
        UIEmailItem item = copy.Get<UIEmailItem>()!;
        item.Assign(mail);
        item.SetOnClickAction(receiveMail);
        _emailList.Add(item);
    }

    /// <summary>
    /// The argument is ignored: claim and expiry lead to the same reload.
    /// </summary>
    private void receiveMail(long pass) => ReloadAfterClaim().Forget();

    private async Task ReloadAfterClaim()
    {
        if (!_emailList.Exists(item => item.IsItemEnable))
        {
            // Longer than the 0.3 seconds in which a letter shrinks, so Reset doesn't destroy it
            // halfway.
            await Wait.Seconds(0.5, Destroyed); // the last letter disappears first
            Reset();
        }

        await LoadMails();
    }

    private Task ButtonReceiveAllOnClick() =>
        ZUtility.Ask(ZDefine.LOCALIZATION_MAIL_RECEIVE_CONFIRM_TITLE, ZDefine.LOCALIZATION_MAIL_RECEIVE_CONFIRM_MESSING,
            () => ButtonReceiveAll().Forget());

    private async Task ButtonReceiveAll()
    {
        // Chosen after the confirmation, so letters that expired during the question are left out.
        UIEmailItem[] open = [.. _emailList.Where(item => item.IsItemEnable).Take(MAX_EMAIL_PER_RECEIVE_FROM_SERVER)];
        if (open.Length == 0)
            return;
        NetReceiveMailAck ack = await ZClient.Instance!.ReceiveMail([.. open.Select(item => item.getMailID)]);
        if (!ack.Succeed())
            return;
        // All requested letters close, but only those in the answer count as claimed: with 5 sent
        // and 4 returned, 5 vanish and 4 give rewards. Closing comes before receiveMail, which
        // checks for open letters.
        foreach (UIEmailItem item in open)
            item.Close();
        // A letter that expired while the computer slept has brought nothing.
        UIEmailItem[] claimed = [.. open.Where(item => ack.RecvMailContentList.Any(mail => mail.MailID == item.getMailID))];
        UIEmailItem.UpdateToSendEvent(claimed);
        receiveMail(0);
        UIEmailItem.ShowOutcome([.. claimed.SelectMany(item => item.Rewards)]);
        new ZentorEventPlayerInfoReceiveMailArgs().SendEvent();
    }
}
