/*
 * Runs the bar's entry page with the tutorial state, waiting times and awaited calls of
 * UIBarWindow. Each time the page is enabled, Refresh picks the tutorial or the normal layout; for
 * the normal one it lets ShowTickets draw the voucher state and starts the countdowns. These call
 * ShowTickets and Update when they end, so an open page renews itself. During Claim, _isClaiming
 * holds back redrawing by the resource event, and Claim refreshes the page afterwards.
 */
using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The bar's first page: the barkeeper's lines, the free drinks, and the time until new pilots come.</summary>
public sealed class UIBarCounterPage : Component
{
    private const long FirstLine = ZDefine.TABLE_BAR_RANDOM_CHAT_START_INDEX;
    /// <summary>
    /// Next(4) gives 0 to 3, so the texts must have consecutive IDs beginning at FirstLine.
    /// </summary>
    private const int Lines = 4;
    private const float NodSeconds = 0.22f;

    private static readonly Vector3 _upright = new(0, 188, 0), _nod = new(9, 188, 0);

    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIText _textBarTenderChat = null!;
    [FromTemplate] private readonly SceneObject _goNormalUI = null!;
    [FromTemplate] private readonly SceneObject _goTutorialUI = null!;
    [FromTemplate] private readonly UIButton _btnTicket = null!;
    [FromTemplate] private readonly UIText _textOwnedTicketCount = null!;
    [FromTemplate] private readonly SceneObject _goFreeTicketCDRoot = null!;
    [FromTemplate] private readonly Countdown _textFreeTicketCD = null!;
    [FromTemplate] private readonly SceneObject _goFreeTicketReceivableRoot = null!;
    [FromTemplate] private readonly UIText _textReceivableCount = null!;
    [FromTemplate] private readonly SceneObject _goFreeTicketReachedMaxRoot = null!;
    [FromTemplate] private readonly UIButton _btnEnter = null!;
    [FromTemplate] private readonly SceneObject _goPilotUpdateCDRoot = null!;
    [FromTemplate] private readonly Countdown _textPilotUpdateCD = null!;
    [FromTemplate] private readonly UIButton _btnEnterTutorial = null!;

    [FromTemplate] private readonly Outlook _room = null!;
    [FromTemplate] private readonly UIButton _btnBarTender = null!;

    private UIBarWindow _uiBarWindow = null!;
    private long _said;

    /// <summary>True until the time of the next voucher is known, too.</summary>
    private bool _isClaiming;

    protected override void OnCreated()
    {
        _uiBarWindow = Object.GetInParents<UIBarWindow>()!;
        _btnCancel.Click.Add(_uiBarWindow.CloseWithLobbyMask);
        _btnEnter.Click.Add(Enter);
        _btnEnterTutorial.Click.Add(Enter);
        _btnTicket.Click.AddOnce(Claim);
        _btnBarTender.Click.AddOnce(async () =>
        {
            Speak();
            _room.Turn("Keeper", _nod, NodSeconds);
            // The turn back waits as long as the nod takes, or it would cut the nod short.
            await Wait.RealSeconds(NodSeconds, Disabled);
            _room.Turn("Keeper", _upright, NodSeconds);
        });
        this.Listen(EGameEvent.RESOURCE_CHANGED, () => // vouchers also come by mail
        {
            // During a claim the voucher count can rise before the next waiting time is known, and
            // the button would look ready for another claim.
            if (!_isClaiming && Object.ActiveInHierarchy && _uiBarWindow.IsBarTutorialFinished)
                ShowTickets();
        });
    }

    protected override void OnEnabled()
    {
        Refresh();
        Speak();
        new ZentorEventUIBarCounterEnteredArgs().SendEvent();
    }

    /// <summary>Shows a random line, never the same one twice in a row.</summary>
    private void Speak()
    {
        long line;
        // Draws again until the line differs from the last one. This ends only because there is
        // more than one line.
        do
            line = FirstLine + Random.Shared.Next(Lines);
        while (line == _said);
        _said = line;
        _textBarTenderChat.Object.GetOrAdd<TypewriterEffect>().Show(_textBarTenderChat, LocalizationManager.Get(line), 80, null, 0);
    }

    private void Refresh()
    {
        bool normal = _uiBarWindow.IsBarTutorialFinished;
        _goNormalUI.SetActive(normal);
        _goTutorialUI.SetActive(!normal);
        // The tutorial layout needs neither vouchers nor countdowns, so none are started.
        if (!normal)
            return;
        ShowTickets();
        _goPilotUpdateCDRoot.SetActive(_uiBarWindow.HasCountDown);
        if (_uiBarWindow.HasCountDown)
            _textPilotUpdateCD.Begin(_uiBarWindow.SecondsToNewPilots, () => Update().Forget(), ZUtility.GetClockString);
    }

    private void ShowTickets()
    {
        Design.GameConfig config = ZentorDocument.Instance!.GameConfigs;
        long held = ZClient.Account!.BarFreeShot, most = config.MaxWineTicket;
        double seconds = _uiBarWindow.SecondsToFreeTicket;
        _textOwnedTicketCount.Text = $"{NumberTexts.Grouped[held]} / {most}";
        _textReceivableCount.Text = $"x {config.GetWineTicketNum}";
        // Just one of the three states is shown. With no time left, 3 of 5 vouchers can be claimed
        // for more and 5 of 5 show the maximum; while time is left, the countdown is shown even at
        // 5 of 5.
        _goFreeTicketCDRoot.SetActive(seconds > 0);
        _goFreeTicketReceivableRoot.SetActive(seconds <= 0 && held < most);
        _goFreeTicketReachedMaxRoot.SetActive(seconds <= 0 && held >= most);
        _btnTicket.Interactable = seconds <= 0 && held < most;
        // At the end ShowTickets runs again and changes to the claimable or the full state.
        if (seconds > 0)
            _textFreeTicketCD.Begin(seconds, ShowTickets, ZUtility.GetClockString);
    }

    private async Task Update()
    {
        await _uiBarWindow.UpdatePilotInfo();
        // The page may have been left during the wait; OnEnabled refreshes it when the player
        // returns.
        if (Object is { IsDestroyed: false, ActiveInHierarchy: true })
            Refresh();
    }

    private void Enter()
    {
        if (ZUtility.RequestUIInteractable())
            _uiBarWindow.MoveToPage(UIBarWindow.PageType.Room, true);
    }

    private async Task Claim()
    {
        _isClaiming = true;
        // The flag is cleared even when the claim throws, or the resource event could no longer
        // update the vouchers.
        try
        {
            await _uiBarWindow.GetFreeShot();
        }
        finally
        {
            _isClaiming = false;
        }

        if (Object is { IsDestroyed: false, ActiveInHierarchy: true })
            Refresh();
    }
}
