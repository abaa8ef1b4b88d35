using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The bar, where players meet pilots: first the counter, then the tables. It holds the list of today's pilots and the time when they
/// change.
/// </summary>
public sealed class UIBarWindow : UIGenericWindow
{
    public enum PageType
    {
        Counter,
        Room,
    }

    /// <summary>Seconds until the next attempt when the new pilots couldn't be loaded.</summary>
    private const int Patience = 10;

    [FromTemplate] private readonly UIBarCounterPage _uiCounterPage = null!;
    [FromTemplate] private readonly UIBarRoomPage _uiRoomPage = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;

    private double _freeTicketTime, _pilotTime;
    private string _musicBefore = "";

    /// <summary>True until the data is loaded. The lobby stays dark until then.</summary>
    public bool IsInitializing { get; private set; }

    /// <summary>True when the player has already chosen the first pilot. It is set when the bar opens.</summary>
    public bool IsBarTutorialFinished { get; private set; }

    /// <summary>Design ids of tonight's pilots.</summary>
    public long[] PilotList { get; private set; } = [];

    /// <summary>True when the pilots change by themselves.</summary>
    public bool HasCountDown { get; private set; }

    public double SecondsToFreeTicket => Math.Max(_freeTicketTime - Time.RealNow, 0);

    public double SecondsToNewPilots => Math.Max(_pilotTime - Time.RealNow, 0);

    public void MoveToPage(PageType pageType, bool playEffect)
    {
        _uiCounterPage.Object.SetActive(pageType == PageType.Counter);
        _uiRoomPage.Object.SetActive(pageType == PageType.Room);
        if (playEffect)
            _timelineController.Play(pageType == PageType.Room ? "enterRoom" : "leaveRoom").Forget();
    }

    public Task<bool> UpdatePilotInfo() => AskForPilots(EBarWingmanListType.BarWingmanListType_Get);

    /// <summary>Replaces the pilots at once. The servers take the price.</summary>
    public Task<bool> RefreshPilotInfo() => AskForPilots(EBarWingmanListType.BarWingmanListType_Refresh);

    public async Task UpdateFreeShotInfo()
    {
        NetBarFreeShotCoolDownAck ack = await ZClient.Instance!.BarFreeShotCoolDown();
        if (!ack.Succeed())
            return;
        _freeTicketTime = Time.RealNow + ack.remainingSec;
        UIOptionNoticeWindow.RegisterFreeShotNotification(ack.remainingSec);
    }

    public async Task GetFreeShot()
    {
        int before = ZClient.Account!.BarFreeShot;
        if ((await ZClient.Instance!.BarFreeShotGet()).Succeed())
            await UpdateFreeShotInfo();
        if (ZClient.Account.BarFreeShot - before is > 0 and var received)
            await UIWindowManager.Instance!.OpenWindow<UIBarTicketReceivedWindow>(window => window.Assign(received));
    }

    public Task CloseWithLobbyMask() => ZLobbyModule.CloseInTheDark(this);

    /// <summary>Goes back from a table to the counter, and from there out of the bar.</summary>
    public override async Task GoBack()
    {
        if (_uiRoomPage.Object.ActiveSelf && IsBarTutorialFinished)
            await _uiRoomPage.GoBack();
        else
            await CloseWithLobbyMask();
    }

    /// <summary>Updates the bar after the player has chosen the first pilot.</summary>
    public async Task BeginEvening()
    {
        IsBarTutorialFinished = ZUtility.HasTutorialPilot();
        if (ZLobbyModule.Instance is { } lobby)
            await lobby.InTheDark(Init);
    }

    protected override void OnWindowEnable()
    {
        IsBarTutorialFinished = ZUtility.HasTutorialPilot();
        _musicBefore = AudioManager.CurrentBGM;
        AudioManager.PlayMusic("slow-letter");
        Init().Forget();
    }

    protected override void OnWindowDisable()
    {
        AudioManager.PlayMusic(_musicBefore);
        ZLobbyModule.Instance?.ActivateMailPanel(true); // restores the main panel also when the player leaves without choosing a pilot
    }

    private async Task Init()
    {
        IsInitializing = true;
        try
        {
            _uiCounterPage.Object.SetActive(false);
            _uiRoomPage.Object.SetActive(false);
            if (IsBarTutorialFinished)
            {
                await Task.WhenAll(UpdatePilotInfo(), UpdateFreeShotInfo()); // the lobby stays dark until both have answered
            }
            else
            {
                ZLobbyModule.Instance?.ActivateMailPanel(false);
            }

            if (IsDestroyed)
                return; // the window was closed meanwhile
            MoveToPage(PageType.Counter, false);
            _timelineController.Play("init").Forget();
        }
        finally
        {
            IsInitializing = false;
        }
    }

    private async Task<bool> AskForPilots(EBarWingmanListType type)
    {
        NetBarWingmanListAck ack = await ZClient.Instance!.BarWingmanList(type);
        if (ack.Succeed())
        {
            PilotList = ack.WingmanList;
            HasCountDown = ack.remainingSec > 0;
            _pilotTime = Time.RealNow + ack.remainingSec;
        }
        else if (SecondsToNewPilots <= 0)
        {
            _pilotTime = Time.RealNow + Patience;
        }

        return ack.Succeed();
    }
}
