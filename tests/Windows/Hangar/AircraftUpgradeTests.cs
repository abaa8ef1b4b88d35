/*
 * Tests the hangar's upgrade window and the smaller windows and questions around it: what they
 * show, which buttons they allow and what they send. Each test has its own headless game with a
 * signed-in player. Items are given on the servers' side through Patron and reach the client only
 * with GetPlayerUpdate, so a window is opened after that; OpenCorvidWith does these steps in
 * order. Some tests change the client's entity alone, to make it differ from what the servers
 * know.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;
using Zentor.Workbench.Driving;

namespace Zentor.Windows.Tests.Hangar;

public sealed class AircraftUpgradeTests : IDisposable
{
    private const long Corvid = 210200;

    private readonly HeadlessGame _game = new();

    public AircraftUpgradeTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_window_opens_on_the_next_level_and_stays_within_the_six()
    {
        UIHangarAircraftUpgradeWindow window =
            _game.Open<UIHangarAircraftUpgradeWindow>(opened => opened.Assign(ZUtility.GetOwnedAircraft()[0]));
        var heard = new List<int>();
        // Registered after the window has opened, so the list holds only the changes that the
        // clicks cause.
        GameEventManager.RegisterEvent(EGameEvent.HANGAR_UPGRADE_VIEWING_CHANGED,
            args => heard.Add(((ZentorEventHangarUpgradeViewingChangedArgs)args).ViewingLevel), this);
        Assert.Equal(2, window.GetViewingEquipmentLevel(Networking.EAirplaneEquipmentType.EAirplaneEquipmentType_Engine));
        // The view starts at level 2, so four of the six clicks lead to 3, 4, 5 and 6. The other
        // two must raise no event.
        for (int i = 0; i < 6; i++)
            _game.Do(window.ButtonNextEquipLevelArrowOnClick);
        Assert.Equal([3, 4, 5, 6], heard);
        GameEventManager.UnregisterEvent(this);
    }

    [Fact]
    public void A_plus_leads_to_the_part_that_has_room_for_what_the_player_owns()
    {
        const long ForItsRockets = 51002051;
        UIHangarAircraftUpgradeWindow window = OpenCorvidWith(ForItsRockets);
        // Assert.Single fails when no part is marked and also when a second one is, so the gift
        // may light the rocket's plus and no other.
        UIEquipmentItem marked = Assert.Single(window.Object.AllBelow<UIEquipmentItem>(), part => part.Fits!.ActiveSelf);
        Assert.Equal(Networking.EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket, marked.Type);
    }

    [Fact]
    public void An_empty_slot_says_why_a_component_of_another_series_does_not_fit()
    {
        const long ForItsGun = 51002041, OfAnotherSeries = 51004041;
        OpenCorvidWith(OfAnotherSeries);
        // The window is asked about the Corby gun component while the gift is of the Halden
        // series, so the text has to name both the series that fits and the one owned.
        _game.Open<UIHangarAircraftUpgradeComponentNotEnoughWindow>(window => window.Assign(ForItsGun, 0, 1, Design.Tier.Tier1));
        Assert.True(_game.Shows("Only Common modules of the Corby series fit here.\nThose you have are for another series: Halden."));
    }

    [Fact]
    public void One_component_lights_every_slot_that_it_fits()
    {
        const long ForItsEngine = 51002011;
        UIHangarAircraftUpgradeWindow window = OpenCorvidWith(ForItsEngine);
        // The window opens one level ahead, so this steps back to the level that the aircraft has.
        _game.Do(window.ButtonPreEquipLevelArrowOnClick);
        _game.Wait(1);
        UIComponentsItem[] slots = [.. window.Object.AllBelow<UIComponentsItem>().Where(slot => slot.Object.ActiveInHierarchy)];
        // With a single slot the check below would hold without showing that one component lights
        // several.
        Assert.True(slots.Length > 1);
        Assert.All(slots, slot => Assert.True(slot.Object.Find("button/goEmpty")!.ActiveSelf));
    }

    /// <summary>
    /// Value and gain share one form. As a factor, 1 and 0.02 become 100% and +2%. The other
    /// component keeps its decimal when detail is set, as in 120.5 and +3.2; without it 1234.6 is
    /// rounded to 1,235.
    /// </summary>
    [Theory]
    [InlineData(51002031, 1, 0.02, true, "100%", "+2%")] // fire control is a factor
    [InlineData(51002021, 120.5, 3.2, true, "120.5", "+3.2")]
    [InlineData(51002021, 1234.6, 60, false, "1,235", "+60")]
    public void A_question_before_a_component_goes_in_writes_both_values_alike(
        long component, double basic, double gain, bool detail, string says, string adds)
    {
        _game.Open<UIHangarAircraftUpgradeComponentInstallWindow>(window => window.Assign(0, component, basic, 0, gain, 3, 1, detail));
        Assert.Equal((true, true), (_game.Shows(says), _game.Shows(adds)));
    }

    [Theory]
    [InlineData(51001013, false)] // the player has none
    [InlineData(ZDefine.ITEM_RDRES_EPIC, true)]
    public void A_question_about_an_item_takes_a_yes_only_from_who_has_it(long item, bool has)
    {
        int yes = 0;
        // This question is a bare template and no window of the window manager, so the test makes
        // it and shows it by hand.
        SceneObject root = Assets.Find<Template>("upgrade/ItemConfirm")!.Instantiate();
        UIAircraftUpgradeConfirm question = root.Get<UIAircraftUpgradeConfirm>()!;
        _game.Do(() =>
        {
            question.SetOnClickAction(() => yes++);
            question.Show();
            question.Assign(item);
        });
        _game.Wait(0.5);
        _game.Tap("btnConfirm");
        _game.Wait(0.5);
        Assert.Equal(has ? 1 : 0, yes);
        // A yes closes the question. Without the item the tap does nothing and the question stays,
        // so root is active just when has is false.
        Assert.Equal(!has, root.ActiveSelf);
    }

    /// <summary>
    /// The price is the player's coins plus missing, which puts the rows on both sides of the
    /// limit: a price equal to the balance can be paid, one coin more can't.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void An_upgrade_may_take_the_last_coin(int missing, bool can)
    {
        _game.Open<UIHangarAircraftUpgradeConfirmWindow>(window => window.Assign(
            UIHangarAircraftUpgradeConfirmWindow.ComfirmType.Upgrade, ZDefine.ITEM_COIN, ZClient.Account!.Coin + missing, 60));
        Assert.Equal(can, _game.Find("btnConfirm").Get<UIButton>()!.Interactable);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(99, true)]
    public void A_refit_has_its_arrow_when_the_player_can_pay_it(int owned, bool shown)
    {
        const EAirplaneEquipmentType Engine = EAirplaneEquipmentType.EAirplaneEquipmentType_Engine;
        // Searches the levels from 1 up to one below the maximum for the first whose engine refit
        // costs something other than stone. A level without a refit yields item 0 and is passed
        // over. Only the first item of a cost is looked at, and First throws if no level
        // qualifies.
        ZAircraftData aircraft = ZUtility.GetOwnedAircraft()[0];
        (int level, long item) = Enumerable.Range(1, UIHangarAircraftUpgradeWindow.EQUIP_MAX_LEVEL - 1)
            .Select(now => (now,
                aircraft.GetEquipmentLvInfo(Engine, now) is { UR: not 0 } row ? ZUtility.GetGiveCostData(row.UR)!.Item.Keys.First() : 0))
            .First(refit => refit.Item2 is not (0 or ZDefine.ITEM_STONE));
        if (owned > 0)
            _game.Servers.Patron.Give(ZClient.Account!.ID.ID, item, owned);
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        // Set on the client's data alone, and before the window is assigned the aircraft, so that
        // it shows the level whose refit was found above.
        _game.Do(() => aircraft.Entity!.EngineLv = level);
        _game.Open<UIHangarAircraftUpgradeWindow>(window => window.Assign(aircraft));
        _game.Wait(1);
        // Inactive nodes are included because a hidden arrow must still be found; otherwise Single
        // would throw in the case where shown is false.
        Assert.Equal(shown, _game.Find("btnUpgradeItem").AllBelow<UIImage>(includeInactive: true)
            .Single(image => image.Object.Name == "goUpgradeArrowItem").Object.ActiveSelf);
    }

    [Fact]
    public void A_part_that_rises_and_a_component_that_goes_in_are_heard()
    {
        UIHangarAircraftUpgradeWindow window =
            _game.Open<UIHangarAircraftUpgradeWindow>(opened => opened.Assign(ZUtility.GetOwnedAircraft()[0]));
        _game.Wait(1);
        // The effects are played directly, with no upgrade or fitting behind them, so this covers
        // the sounds and not what triggers them.
        _game.Do(window.Object.AllBelow<UIEquipTesselItem>().First().PlayEffect);
        _game.Do(window.Object.AllBelow<UIComponentsItem>().First().PlayEffect);
        string[] heard = [.. HeadlessGame.Sounds.Select(sound => sound.Clip!.Name)];
        Assert.Equal((true, true), (heard.Contains("levelup"), heard.Contains("strike")));
    }

    [Fact]
    public void When_modules_are_refused_the_player_reads_so_once()
    {
        const long ForItsEngine = 51002011;
        UIHangarAircraftUpgradeWindow window = OpenCorvidWith(ForItsEngine, 9);
        ZAircraftData aircraft = ZUtility.GetOwnedAircraft().First(owned => owned.DesignID == Corvid);
        // The client now believes there is room that the servers don't grant, which is what makes
        // them refuse the modules.
        _game.Do(() => aircraft.Entity!.EngineLv = 3); // the servers know only the first
        Task fitted = Task.CompletedTask;
        // The task is only kept here, not awaited, since it can't end before the message is
        // confirmed further down.
        _game.Do(() => fitted = window.ButtonAutoInstallCompontentsFullyOnClick([]));
        _game.Run(() => Wait.Until(() => _game.Shows("That's more than is allowed.")));
        _game.Tap("confirmBtn");
        _game.Wait(1);
        // One tap on the message must be enough to end the task; a second message would find
        // nobody to confirm it.
        Assert.True(fitted.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_server_that_says_yes_and_fits_nothing_is_not_asked_for_ever()
    {
        const long ForItsEngine = 51002011;
        UIHangarAircraftUpgradeWindow window = OpenCorvidWith(ForItsEngine, 9);
        const int FitIn = (int)NetEventID.EVTID_AIRPLANE_SLOT_IN;
        // Stands between client and lobby and spoils one exchange. The request to fit in goes on
        // with its body zeroed, so nothing is fitted, and the RESULT at the head of the answer,
        // whose id is one higher, is zeroed so that it reads as a yes. Other messages pass
        // unchanged.
        using var line = new FaultyLine(_game.Servers.LobbyAddress)
        {
            Request = static (id, body) => id == FitIn ? new byte[body.Length] : body,
            Answer = static (id, body) => id == FitIn + 1 ? [.. new byte[sizeof(RESULT)], .. body[sizeof(RESULT)..]] : body,
        };
        // Must be set before Reconnect, so that the new connection goes through the faulty line.
        _game.Servers.AnnouncedLobby = line.Address;
        _game.Run(ZClient.Instance!.Reconnect);
        _game.Run(() => window.ButtonAutoInstallCompontentsFullyOnClick([]));
        // Nine components are at hand and none goes in, so a loop that went by the yes alone would
        // send more than this one request.
        Assert.Single(line.Seen, FitIn);
    }

    /// <summary>
    /// Gives the component on the servers, fetches it to the client, and only then looks up the
    /// Corvid, so the window starts with the gift in the player's stock. Throws if the player owns
    /// no Corvid.
    /// </summary>
    private UIHangarAircraftUpgradeWindow OpenCorvidWith(long component, int count = 1)
    {
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, component, count);
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        return _game.Open<UIHangarAircraftUpgradeWindow>(opened =>
            opened.Assign(ZUtility.GetOwnedAircraft().First(aircraft => aircraft.DesignID == Corvid)));
    }
}
