/*
 * Plays the deployment window against the test's own servers: filling crews, exchanging errands
 * for stones, sending a crew off and seeing it come home. The constructor signs in, endows the
 * player, fetches the result and opens the window, whose list of errands the tests then read. Fill
 * and Tap wait through Ready until touches arrive, because a tap during a request or while a
 * window moves would be lost. Await keeps the game running until a condition holds.
 */
using System.Runtime.CompilerServices;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;
using Zentor.Server;
using Zentor.Server.Lobby;

namespace Zentor.Windows.Tests.Dispatch;

public sealed class DispatchTests : IDisposable
{
    private const long Yes = 800000050;

    private readonly HeadlessGame _game = new();
    private readonly UIDeploymentWindow _window;
    /// <summary>
    /// Taken from the grid once; the tests rely on this same list showing changes after a refresh
    /// and after the window is opened again.
    /// </summary>
    private readonly List<ZDeploymentGridItemData> _errands;

    public DispatchTests()
    {
        _game.SignIn();
        _game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        _window = Open();
        _errands = _window.Object.GetBelow<UIDeploymentTesselGridAdapter>()!.Data;
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Six_different_errands_promise_what_the_servers_reckon_and_share_nobody()
    {
        // The servers' own rule, built here a second time, reckons the chance that the window's
        // figure is compared with.
        var rule = new Errands(ZentorDocument.Instance!, new GameClock(TimeProvider.System, ZentorDocument.Instance!), new Random());
        // The condition of the loop takes each crew off this number as it comes to the errand:
        // with 10 pilots and crews of 4 it leaves 6, then 2, and stops at the third.
        int free = ZUtility.GetJoinedPilot().Count;
        // Stop when no pilots are left: the player has fewer than six long errands need.
        foreach (ZDeploymentGridItemData errand in _errands.TakeWhile(errand => (free -= errand.Number) >= 0))
        {
            Fill(errand);
            double chance = rule.ChanceOf(DispatchEntity.Resolve(errand.DispatchEntityID)!,
                [.. errand.AirplaneArray.OfType<ZAircraftData>().Select(one => one.Entity!)],
                [.. errand.PilotArray.OfType<ZPilotData>().Select(one => one.Entity!)]);
            // The rule gives a fraction and the window a percentage, so 0.85 has to appear as 85,
            // give or take 0.01.
            Assert.InRange(errand.Chance, chance * 100 - 0.01, chance * 100 + 0.01);
            if (errand != _errands[^1])
                Tap("btnNext");
            _game.Wait(0.5);
        }

        Assert.Equal(6, _errands.Select(errand => errand.DispatchID).Distinct().Count());
        // Serial numbers stand for single aircraft, so two of the same design may fly but no
        // aircraft twice.
        long[] flying = [.. _errands.SelectMany(errand => errand.AirplaneArray.OfType<ZAircraftData>())
            .Select(one => one.Entity!.SerialNumber)];
        Assert.Equal(flying.Distinct(), flying);
    }

    [Fact]
    public void Another_errand_comes_for_nothing_once_and_crews_that_have_left_come_back_before_the_next()
    {
        // The first refresh leaves the stones as they are and raises the price of the next one to
        // 50.
        int stones = ZClient.Account!.Stone;
        long first = _errands[0].DispatchID;
        Tap("ButtonRefresh");
        Await(() => _errands[0].DispatchID != first);
        Assert.Equal((stones, 50), (ZClient.Account.Stone, _errands[0].Cost));

        // Only the client's figure is emptied. It is put back before the next refresh, which has
        // to be able to pay.
        ZClient.Account.Stone = 0; // without enough stones the player is led to the shop
        Tap("ButtonRefresh");
        Await(() => _game.Windows.TopWindow is UIMallGeneralContentWindow { Performing: false });
        _game.Close(_game.Windows.TopWindow!);
        ZClient.Account.Stone = stones;

        long second = _errands[0].DispatchID;
        Tap("ButtonRefresh");
        Await(() => _game.Windows.TopWindow is UIMaterialConsumedConfirmWindow { Performing: false });
        Tap("ButtonConfirm");
        Await(() => _errands[0].DispatchID != second);
        Assert.Equal(stones - 50, ZClient.Account.Stone);

        Fill(_errands[0]);
        Tap("btnStart");
        // Tap waits for the window to take touches again, so this second tap comes after the first
        // has been dealt with. The errand must still count down, without errors.
        Tap("btnStart");
        Await(() => _errands[0].State == eDispatchStatus.eDispatchStatus_Countdown);
        // The errors are read once nothing blocks the game any more, so that one from the end of
        // the request is noticed too.
        Await(() => !_game.IsBlocked);
        Assert.Empty(_game.Errors);
        Assert.Contains(LocalizationManager.Get(ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_DEPLOYMENT_ENDED),
            _game.Start(() => UIOptionNoticeWindow.GetReminders().Select(one => one.Message).ToArray()));
    }

    [Fact]
    public void Whoever_was_sold_is_in_no_crew_any_more()
    {
        Fill(_errands[0]);
        ZAircraftData sold = _errands[0].AirplaneArray[0]!;
        _game.Close(_window);
        // The sale happens while the window is closed, so opening it again has to find the gap.
        // The pilot keeps the place, but the crew is no longer ready.
        Assert.True(_game.Run(() => ZClient.Instance!.SellingAirplane([sold.Entity!.SerialNumber])).Succeed());
        Open();
        Assert.Null(_errands[0].AirplaneArray[0]);
        Assert.NotNull(_errands[0].PilotArray[0]);
        Assert.False(_errands[0].IsReady);
    }

    [Fact]
    public void A_crew_that_comes_home_is_on_its_tab_whichever_letter_is_open()
    {
        // The errand is set on its way by hand, to end one second after the servers' present. Its
        // tab has to change although another errand is open.
        _errands[3].State = eDispatchStatus.eDispatchStatus_Countdown;
        _errands[3].FinishTimeStamp = ZClient.Instance!.ServerTime + 1;
        Await(() => _window.Object.AllBelow<UIDeploymentTabsStatus>()[3].Status
            == UIDeploymentTabsStatus.DeploymentTabsStatus.CAN_REPORT_UNSELECTED);
    }

    private UIDeploymentWindow Open() =>
        _game.Run(() => _game.Windows.OpenWindow<UIDeploymentWindow>(opened => opened.InitDeploymentInfo()))!;

    /// <summary>
    /// The errand must be the one that is open, since the button fills that one. The question that
    /// follows is answered with yes, and the crew is complete only when the deployment window is on
    /// top again.
    /// </summary>
    private void Fill(ZDeploymentGridItemData errand)
    {
        Tap("btnAutoComplete");
        Await(() => _game.Windows.TopWindow is UIMessageWindow { Performing: false });
        Ready();
        _game.TapText(LocalizationManager.Get(Yes));
        Await(() => errand.IsReady && _game.Windows.TopWindow is UIDeploymentWindow);
    }

    private void Tap(string name)
    {
        Ready();
        _game.Tap(name);
    }

    /// <summary>Until touches arrive: not while the servers are asked, and not while a window comes or goes.</summary>
    private void Ready() => Await(() => !_game.IsBlocked && !ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE)
        && _game.Windows.TopWindow is { Performing: false } and not UIDeploymentWindow { IsBusy: true });

    /// <summary>
    /// The text of the condition goes along to Run, so a wait is named by what it waits for.
    /// </summary>
    private void Await(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        _game.Run(() => Wait.Until(condition), what);
}
