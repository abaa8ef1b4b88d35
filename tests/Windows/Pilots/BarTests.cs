/*
 * Plays evenings in the bar by touching its buttons, and checks what the windows show and what the
 * client knows after the servers' answers. The usual way is Enter, btnEnter for the choice of
 * guests, btnSelectConfirm for the table, and Drink for the order, with waits in between so that a
 * window is ready for the next touch. Servers.Patron changes what the servers hold, while writes
 * to ZClient.Account change only the client's side; tests then mostly fetch an answer or send an
 * event before they look. Known reads the result from the client's pilots.
 */
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Pilots;

/// <summary>A new player's first evening in the Slow Letter, on real servers.</summary>
public sealed class BarTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for every test, and EveningGame signs in as it is built, so
    /// ZClient.Account is there before a test's first line.
    /// </summary>
    private readonly EveningGame _evening = new();

    public void Dispose() => _evening.Dispose();

    private HeadlessGame _game => _evening.Game;

    [Fact]
    public void Somebody_is_treated_until_they_join()
    {
        Account player = ZClient.Account!;
        // Read before the free voucher is taken, as the later numbers count from here.
        int tickets = player.BarFreeShot;
        UIBarWindow bar = Enter();
        _game.Tap("btnTicket");
        _evening.AwaitWindow(ZDefine.WINDOW_BAR_TICKET_RECEIVED);
        Assert.Equal(tickets + 1, player.BarFreeShot);
        _game.Tap("btnConfirm");
        _game.Wait(0.5);

        foreach (string way in new[] { "btnEnter", "btnSelectCancel", "btnEnter" }) // the tables take touches at the second visit too
        {
            _game.Tap(way);
            _game.Wait(1);
        }

        long stranger = bar.PilotList[0]; // the first guest is one who hasn't joined
        Assert.DoesNotContain(ZUtility.GetJoinedPilot(), pilot => pilot.DesignID == stranger);
        _game.Tap("btnSelectConfirm");
        _game.Wait(1);
        Drink(tickets + 1); // with all vouchers at once
        _evening.Await(() => (Known(stranger).Star, Known(stranger).SExp) == (0, (tickets + 1) * 10));
        // Ten drinks of 10 points each make the first star, and the vouchers went first. With 3
        // tickets at the start, 4 drinks were free and 6 cost 1200 coins. The coins are read
        // before the order, since Drink spends them.
        int coins = player.Coin, drinks = 10 - tickets - 1;
        Drink(drinks); // the rest for coins
        _evening.Await(() => (Known(stranger).Star, player.Coin) == (1, coins - drinks * 200));
        Assert.True(_game.Find("btnOptionDrink").Get<UIButton>()!.LooksDisabled);
        _game.Tap("btnOptionGift"); // presents are counted on their own
        _evening.Await(() => _game.Find("GiftMenu").Get<CanvasGroup>()!.Interactable);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Whose_first_drink_was_given_on_another_computer_is_held_at_no_table()
    {
        long other = ZentorDocument.Instance!.GameConfigs.TutorialWingman[1];
        ZClient.Account!.WingmanBackpack = []; // as this computer knows it
        UIBarWindow bar = Enter();
        _game.Tap("btnEnterTutorial");
        _game.Wait(1);
        // Calls the page's handler in place of a touch, so that the pilot who is chosen is surely
        // the one whom the servers get to know below.
        _game.Do(() => Scenes.FindComponent<UIBarRoomPage>()!
            .PilotItemOnClick(new ZPilotGridItemData { Index = 1, Data = ZUtility.GetPilotDataInBar(other) }));
        _game.Tap("btnSelectConfirm");
        _game.Wait(1);
        _game.Servers.Patron.Give(ZClient.Account.ID.ID, other, 1); // so that the list of pilots comes with the next answer
        _game.Tap("btnOptionDrink");
        // Both rounds wait for the same condition. The name given here replaces the condition's
        // text that Await would otherwise pass on, and so tells the two boxes apart.
        foreach (string box in new[] { "the question", "the refusal" })
        {
            _evening.Await(() => MessageBox.Instance!.Object.ActiveSelf, box);
            _game.Run(() => MessageBox.Instance!.ButtonConfirmOnClick());
        }

        _evening.Await(() => bar.IsBarTutorialFinished);
    }

    [Fact]
    public void The_music_of_before_comes_back_when_the_bar_closes()
    {
        _game.Do(() => AudioManager.PlayMusic("lobby"));
        UIBarWindow bar = Enter();
        // Shows that the bar has changed the track; without this the last check would also pass if
        // the music had never stopped.
        Assert.NotEqual("lobby", AudioManager.CurrentBGM);
        _game.Close(bar);
        Assert.Equal("lobby", AudioManager.CurrentBGM);
    }

    [Fact]
    public void Whoever_sits_at_the_table_stays_there_over_night()
    {
        UIBarWindow bar = Enter();
        _game.Tap("btnEnter");
        _game.Wait(1);
        long[] guests = bar.PilotList;
        _game.Tap("btnSelectConfirm");
        _game.Wait(1);
        // Two rounds in which the servers' refresh date is set to zero and four hours pass while
        // the table is taken. The drinks below must still reach guests[0], who was chosen before.
        for (int change = 0; change < 2; change++)
        {
            _game.Servers.Patron.Look(ZClient.Account!.ID.ID, player => player.Account.BarWingmanRefreshDate = 0);
            _game.Step(4 * 3600.0);
            _game.Wait(0.5);
        }

        int tickets = ZClient.Account!.BarFreeShot;
        Drink(tickets);
        _evening.Await(() => Known(guests[0]).SExp == tickets * 10);
        // Takes what stands behind the label: from "label : 7 / 10" it returns "7 / 10", whatever
        // the language of the label.
        string Left() => _game.Find("textPilotShotCount").Get<UIText>()!.Text.Split(" : ")[1];
        Assert.Equal($"{10 - tickets} / 10", Left());
        // The day turns on both sides: the servers' record goes back by one, then the event tells
        // the client. The count of drinks left has to return to ten without leaving the table.
        _game.Servers.Patron.Look(ZClient.Account.ID.ID, player => player.Records[Server.State.Record.Day]--);
        _game.Do(() => new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent());
        _evening.Await(() => Left() == "10 / 10");
        _game.Tap("btnOptionCancel");
        // Arrays are compared by reference here, so this waits until the window holds a newly made
        // list, whoever is on it. Only leaving the table lets the new guests in.
        _evening.Await(() => bar.PilotList != guests && _game.Find("SelectMenu").Get<CanvasGroup>()!.Interactable);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Nobody_is_called_to_the_bar_or_pays_for_new_guests_when_all_pilots_have_their_last_star()
    {
        Account player = ZClient.Account!;
        // There are no marks before the end of the tutorial.
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Run(ZUtility.InitHighlightInfo);
        _game.Step(24 * 3600.0); // so that other guests have come
        // There must be marks first, or the zero below would prove nothing.
        Assert.True(Marks() > 0);
        _game.Servers.Patron.Complete(player.ID.ID);
        // Asks at least once, and again until the servers say that the player has heard all, so
        // that the marks are not counted from an older state of the pilots.
        do
            _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        while (!_game.Servers.Patron.HasHeardAll(player.ID.ID));
        _game.Do(() => new ZentorEventArgs(EGameEvent.BAR_STU_GAVE).SendEvent()); // the last drink
        Assert.Equal(0, Marks());
        Enter();
        _game.Tap("btnEnter");
        _game.Wait(1);
        Assert.False(_game.Find("btnPilotRefreshing").Get<UIButton>()!.Interactable);

        int Marks() => _game.Run(() => Highlight.Manager.Instance!.Check("Base.Bar"));
    }

    [Fact]
    public void Each_guest_has_their_own_bond_also_while_drinks_are_ordered()
    {
        UIBarWindow bar = Enter();
        _game.Tap("btnEnter");
        _game.Wait(1);
        UIBarRoomPage room = Scenes.FindComponent<UIBarRoomPage>()!;
        _game.Tap("btnSelectConfirm");
        _game.Wait(1);
        // Treats the first guest alone, so that the two bonds differ and their texts can tell the
        // guests apart.
        Drink(ZClient.Account!.BarFreeShot);
        string treated = _game.Start(() => Look(0));
        Assert.NotEqual(treated, _game.Start(() => Look(1)));
        // Look also selects the guest it reads. The first one has to be chosen again here, or the
        // order would be made at the second one's side.
        _game.Start(() => Look(0));
        _game.Tap("btnOptionDrink");
        _evening.AwaitWindow(ZDefine.WINDOW_BAR_SLIDER_CONFIRM);
        // Each event adds two texts, the second guest's and then the first one's, so even places
        // belong to the second guest and odd places to the first. Looking at the first one last
        // leaves the right guest selected for the drinks still to come.
        List<string> seen = [];
        // The event comes with each drink that is paid.
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, _ => seen.AddRange(Look(1), Look(0)), this);
        _game.Tap("btnConfirm");
        // More than two texts mean that the event has come at least twice, so the guests were also
        // changed between drinks.
        _evening.Await(() => seen.Count > 2);
        GameEventManager.UnregisterEvent(this);
        // At the first event the first guest's bond must read as it did before the order.
        Assert.Equal(treated, seen[1]);

        string Look(int guest)
        {
            room.PilotItemOnClick(new ZPilotGridItemData { Index = guest, Data = ZUtility.GetPilotDataInBar(bar.PilotList[guest]) });
            return _game.Find("textPilotBondExp").Get<UIText>()!.Text;
        }
    }

    [Fact]
    public void Nobody_is_offered_more_drinks_than_lead_to_the_last_star()
    {
        UIBarWindow bar = Enter();
        long guest = bar.PilotList[0], me = ZClient.Account!.ID.ID;
        int last = ZentorDocument.Instance!.Wingmen[guest].StarInfo.Count - 1;
        // Makes the guest known to the servers, as Single below throws if there is no such pilot
        // in the backpack.
        _game.Servers.Patron.Give(me, guest, 1);
        _game.Servers.Patron.Look(me, player =>
        {
            WingmanEntity pilot = player.All<WingmanEntity>(player.Account.WingmanBackpack).Single(pilot => pilot.Template == guest);
            // One star is missing, and 25 points to it. A drink gives 10, so two are too few and
            // the third reaches the star: 3 * 200 = 600 coins. Without vouchers all of them are
            // paid in coins.
            pilot.Star = last - 1;
            pilot.SExp = (int)ZentorDocument.Instance.Wingmen[guest].StarInfo[last - 1].STU - 25;
            player.Account.BarFreeShot = 0;
            return pilot;
        });
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        _game.Tap("btnEnter");
        _game.Wait(1);
        _game.Tap("btnSelectConfirm");
        _game.Wait(1);
        int coins = ZClient.Account.Coin;
        _game.Tap("btnOptionDrink");
        _evening.AwaitWindow(ZDefine.WINDOW_BAR_SLIDER_CONFIRM);
        Assert.True(_game.Shows("-  600"));
        _game.Tap("btnConfirm");
        _evening.Await(() => (Known(guest).Star, ZClient.Account.Coin) == (last, coins - 600));
    }

    [Fact]
    public void Whoever_needs_fewer_drinks_to_join_is_offered_just_these()
    {
        long bought = 0;
        ZUtility.Open<UIBarSliderConfirmWindow>(window =>
        {
            window.Assign(UIBarConfirmWindow.ConfirmType.Coin, ZDefine.ITEM_COIN, 200, 10);
            window.setItemMax(7);
            window.OfferToJoin(3);
            window.SetConfirmAction(count => bought = count);
        });
        _evening.AwaitWindow(ZDefine.WINDOW_BAR_SLIDER_CONFIRM);
        _game.Tap("btnPlus");
        _game.Tap("btnToJoin");
        // btnToJoin chooses 3 whatever btnPlus had set before, and this takes one away: 2 drinks,
        // or 400 coins. The 200 coins below pay for one only, and with 2000 the choice is 2 again.
        _game.Tap("btnMinus");
        ZClient.Account!.Coin = 200; // coins spent in another window and earned again: the chosen number of drinks returns with them
        ResourcesChanged();
        Assert.True(_game.Shows("-  200"));
        ZClient.Account.Coin = 2000;
        ResourcesChanged();
        Assert.True(_game.Shows("-  400") && _game.Find("btnToJoin").ActiveInHierarchy);
        _game.Tap("btnConfirm");
        _evening.Await(() => bought == 2);
    }

    [Fact]
    public void A_single_drink_is_given_to_who_can_pay_it()
    {
        int given = 0;
        // One coin short of the price: the touch opens the mall and gives nothing.
        ZClient.Account!.Coin = 199;
        ZUtility.Open<UIBarConfirmWindow>(window =>
        {
            window.Assign(UIBarConfirmWindow.ConfirmType.Coin, ZDefine.ITEM_COIN, 200);
            window.SetConfirmAction(() => given++);
        });
        _evening.AwaitWindow(ZDefine.WINDOW_BAR_CONFIRM);
        _game.Tap("btnConfirm");
        _evening.AwaitWindow(nameof(UIMallGeneralContentWindow));
        _game.Close(_game.Windows.TopWindow!);
        Assert.Equal(0, given);
        // Exactly the price is enough. The confirm window has stayed open behind the mall, so the
        // same button works now, gives one drink and closes it.
        ZClient.Account.Coin = 200;
        ResourcesChanged();
        _game.Tap("btnConfirm");
        _evening.Await(() => given == 1 && !_game.Windows.IsWindowOpened(ZDefine.WINDOW_BAR_CONFIRM));
    }

    [Fact]
    public void Nothing_more_is_on_the_house_once_a_letter_has_brought_enough()
    {
        Enter();
        Assert.True(_game.Find("btnTicket").Get<UIButton>()!.Interactable);
        // More than the five that the bar fills up to. The surplus is kept and shown as it is, not
        // cut to 5 / 5.
        ZClient.Account!.BarFreeShot = 7;
        ResourcesChanged();
        Assert.False(_game.Find("btnTicket").Get<UIButton>()!.Interactable);
        Assert.True(_game.Shows("7 / 5"));
    }

    [Fact]
    public void Whoever_flew_speaks_of_it_once()
    {
        const long Maren = 1001, Won = 10016;
        GameData.SetData(ZDefine.KEY_GAME_LAST_FLIGHT_WON, true);
        Enter();
        _game.Tap("btnEnter");
        _game.Wait(1);
        UIBarRoomPage room = Scenes.FindComponent<UIBarRoomPage>()!;
        var guest = new ZPilotGridItemData { Data = ZUtility.GetPilotDataInBar(Maren) };
        // The same guest is touched twice: the first touch brings the text about the flight, the
        // second must not, though nobody has removed the key in between.
        foreach (bool speaks in new[] { true, false })
        {
            _game.Do(() => room.PilotItemOnClick(guest));
            Assert.Equal(speaks, _game.Shows(LocalizationManager.Get(Won)));
        }

        GameData.RemoveData(ZDefine.KEY_GAME_LAST_FLIGHT_WON);
    }

    /// <summary>As the servers' answers say.</summary>
    private void ResourcesChanged()
    {
        // The tests write to the account directly, so the event is sent by hand afterwards, and
        // two seconds pass for the windows to follow.
        _game.Do(() => new ZentorEventResourceChangedArgs().SendEvent());
        _game.Step(2);
    }

    /// <summary>
    /// Owned pilots include guests without a star, whom GetJoinedPilot leaves out. Single throws
    /// unless exactly one has this design, so ask only after the guest has been treated or given.
    /// </summary>
    private static WingmanEntity Known(long design) => ZUtility.GetOwnedPilot().Single(pilot => pilot.DesignID == design).Entity!;

    private UIBarWindow Enter()
    {
        UIBarWindow bar = _game.Open<UIBarWindow>();
        // The window is open before it has finished loading, and its buttons and PilotList are
        // used right after this method.
        _evening.Await(() => !bar.IsInitializing);
        _game.Wait(1);
        return bar;
    }

    /// <summary>Gives as many drinks as the window offers, and passes the texts and windows that follow.</summary>
    private void Drink(int count)
    {
        _game.Tap("btnOptionDrink");
        _evening.AwaitWindow(ZDefine.WINDOW_BAR_SLIDER_CONFIRM);
        // The window must offer exactly this many by itself, as nothing here moves the slider: 3
        // drinks show "+30".
        Assert.True(_game.Shows($"+{count * 10}"));
        _game.Tap("btnConfirm");
        // Counts the time in which nothing came up, not the whole time. Whatever is handled sets
        // it back to zero, so the loop ends only after about four quiet seconds, and late texts or
        // windows are still caught.
        for (double quiet = 0; quiet < 4; quiet += 0.25)
        {
            _game.Wait(0.25);
            // One thing is passed per round, and the joined window comes before a chat or a reward
            // that is there at the same time.
            if (_game.Windows.IsWindowOpened(ZDefine.WINDOW_PILOT_JOINED))
                _game.Tap("closeButton");
            else if (UIChat.Instance is { Object.ActiveInHierarchy: true, IsChatFinished: false } chat)
                _game.Tap(chat);
            else if (_game.Windows.IsWindowOpened(ZDefine.WINDOW_REWARD))
                _game.Run(() => _game.Windows.CloseWindow(ZDefine.WINDOW_REWARD));
            else
                continue;
            quiet = 0;
        }
    }
}
