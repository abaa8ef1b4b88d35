/*
 * Plays the formation window and the rules for fleets behind it: filling a fleet, moving people
 * between places, choosing skills, taking off, and which fleet a chapter flies with when it has
 * none of its own. The constructor signs in a new player and names the stage; tests that need more
 * people endow the player and fetch the result. Move goes through the windows by which somebody
 * changes places, and AwaitTop waits between the taps. In the lists of a fleet 0 is an empty
 * place, and aircraft and pilots with the same index belong together.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Formation;

public sealed class FormationTests : IDisposable
{
    /// <summary>
    /// Numbers of texts. The tests look the words up and tap or seek what is written there, so they
    /// don't depend on the wording.
    /// </summary>
    private const long Yes = 800000050, TakeOff = 810005027, JoinTheFleet = 810005506, PlacesAreEmpty = 810005524, SecondSkill = 810005508;

    private readonly HeadlessGame _game = new();

    public FormationTests()
    {
        _game.SignIn();
        // The stage is passed on through GameData and has to be there before a test opens the
        // window.
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20000101L);
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(UIFormationAutoWindow.AutoType.Balance)]
    [InlineData(UIFormationAutoWindow.AutoType.Defence)]
    [InlineData(UIFormationAutoWindow.AutoType.Attack)]
    public void A_new_player_gets_a_whole_fleet_at_once_and_keeps_it(UIFormationAutoWindow.AutoType plan)
    {
        UIFormationWindow window = _game.Open<UIFormationWindow>();
        _game.Do(() => window.FormationAutoTypeSelected(plan));
        Assert.True(window.CheckFormationValid());
        // MayLeave has to finish before the saved fleet is read below.
        Assert.True(_game.Run(window.MayLeave));

        ZFleetData saved = ZUtility.GetFleetData(EFleetType.EFleetType_FleetMain, 0)!;
        long[] flying = [saved.LeaderAircraft, .. saved.AircraftsList.Where(aircraft => aircraft != 0)];
        Assert.Equal(3, flying.Distinct().Count()); // all that a new player has, each once
        // Both lists must be filled at the same places: no aircraft without a pilot and no pilot
        // without an aircraft.
        Assert.Equal(saved.AircraftsList.Select(aircraft => aircraft != 0), saved.PilotList.Select(pilot => pilot != 0));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void An_empty_place_is_told_while_the_player_has_somebody_for_it()
    {
        UIFormationWindow window = _game.Open<UIFormationWindow>();
        Assert.False(IsTold()); // everybody flies already
        _game.Close(window);

        // New people arrive on the servers, so the client fetches them and the window is opened
        // afresh before the note is expected.
        _game.Servers.Patron.Endow(Game.Client.ZClient.Account!.ID.ID);
        _game.Run(Game.Client.ZClient.Instance!.GetPlayerInfo);
        window = _game.Open<UIFormationWindow>();
        Assert.True(IsTold());
        _game.Do(() => window.FormationAutoTypeSelected(UIFormationAutoWindow.AutoType.Balance));
        Assert.False(IsTold());

        bool IsTold() => _game.Shows(LocalizationManager.Get(PlacesAreEmpty));
    }

    [Fact]
    public void A_fleet_is_worth_the_same_wherever_it_is_told()
    {
        const int NobodyWasHere = 2; // a chapter without a fleet of its own
        ZFleetData fleet = ZUtility.GetLatestMainFleetData()!;
        int pair = fleet.AircraftsList.FindIndex(aircraft => aircraft != 0);
        // Might and speed must treat such a pilot alike in the window, in the fleet for a chapter
        // and in the arena's team.
        fleet.AircraftsList[pair] = 0; // its pilot stays behind, on foot
        // The same fleet is kept twice, for the first chapter and for the arena, so that both can
        // be compared.
        Assert.True(_game.Run(() => ZUtility.ServerNormalFleetChange(fleet, EFleetType.EFleetType_FleetMain, 0)));
        Assert.True(_game.Run(() => ZUtility.ServerPVPFleetChange(fleet, 0)));

        GameData.SetData(ZDefine.KEY_FLEET_INDEX, NobodyWasHere);
        _game.Open<UIFormationWindow>();
        _game.Wait(2); // the figures count up
        ZFleetData flies = ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetMain, NobodyWasHere)!;
        // Rules out an agreement of mere zeros, and makes sure that the pilot without an aircraft
        // really is in the fleet.
        Assert.True(flies.Might > 0 && flies.PilotList[pair] != 0);
        Assert.Equal((true, true), (_game.Shows($"{flies.Might}"), _game.Shows($"{flies.Speed}")));
        ZUtility.GetPVPFleetMightAndSpeed(ZUtility.GetPVPFleetEntity(0), out int might, out int speed);
        Assert.Equal((flies.Might, flies.Speed), (might, speed));
        // GameData is shared beyond this test, so the chosen chapter is taken out again.
        GameData.RemoveData(ZDefine.KEY_FLEET_INDEX);
    }

    [Fact]
    public void Chapters_that_a_save_has_skipped_open_with_the_latest_fleet()
    {
        // Chapter 0 has the new player's fleet and chapter 3 gets one here, while chapter 2 in
        // between has none and should fly with that of chapter 3.
        const int Skipped = 2, Saved = 3;
        ZFleetData fleet = ZUtility.GetLatestMainFleetData()!;
        // The emptied place is the mark by which the fleet of chapter 3 is told from that of
        // chapter 0.
        fleet.PilotList[0] = fleet.AircraftsList[0] = 0; // unlike the first chapter's
        Assert.True(_game.Run(() => ZUtility.ServerNormalFleetChange(fleet, EFleetType.EFleetType_FleetMain, Saved)));
        ZFleetData flies = ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetMain, Skipped)!;
        Assert.Equal((fleet.LeaderAircraft, 0), (flies.LeaderAircraft, flies.AircraftsList[0]));
        Assert.NotEqual(0, ZUtility.GetFleetData(EFleetType.EFleetType_FleetMain, 0)!.AircraftsList[0]); // the first one keeps its own
    }

    [Fact]
    public void A_chapter_whose_fleet_was_sold_borrows_nobody_whose_tier_cant_fly_there()
    {
        const int Latest = 3;
        _game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        ZFleetData first = ZUtility.GetFleetData(EFleetType.EFleetType_FleetMain, 0)!;
        // The whole fleet of chapter 0 will be sold, which leaves that chapter nothing of its own
        // to fly with.
        long[] sold = [first.LeaderAircraft, .. first.AircraftsList.Where(aircraft => aircraft != 0)];
        // OfTier leaves out what is about to be sold, because the player still owns it at this
        // point. One aircraft of the low tier and two of the high one are needed.
        long[] low = OfTier(Tier.Tier1), high = OfTier(Tier.Tier4),
            pilots = [.. ZUtility.GetJoinedPilot().Select(pilot => pilot.Entity!.SerialNumber)];
        // The leader and the second wingman are of tier 4, the first wingman of tier 1. Chapter 0
        // can borrow the first wingman alone, so its fleet becomes no leader, low[0] and an empty
        // place, and the pilot of the second wingman stays away together with the aircraft.
        var latest = new ZFleetData { LeaderAircraft = high[0], AircraftsList = { low[0], high[1] }, PilotList = { pilots[0], pilots[1] } };
        Assert.True(_game.Run(() => ZUtility.ServerNormalFleetChange(latest, EFleetType.EFleetType_FleetMain, Latest)));
        Assert.True(_game.Run(() => ZClient.Instance!.SellingAirplane(sold)).Succeed());

        ZFleetData flies = ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetMain, 0)!;
        Assert.Equal([0, low[0], 0], [flies.LeaderAircraft, .. flies.AircraftsList.Take(2)]);
        Assert.Equal([pilots[0], 0], flies.PilotList.Take(2));

        long[] OfTier(Tier tier) => [.. ZUtility.GetOwnedAircraft().Where(aircraft => aircraft.Design.Tier == tier)
            .Select(aircraft => aircraft.Entity!.SerialNumber).Except(sold)];
    }

    [Fact]
    public void A_change_outlives_the_game_that_is_closed_at_once()
    {
        // Nobody leaves the window here; the change has to reach the servers by itself.
        TakeFromTheLead();
        _game.Wait(1); // for the servers
        // A missing fleet would give null, which isn't 0, so the test fails for it as well.
        Assert.Equal(0, ZUtility.GetFleetData(EFleetType.EFleetType_FleetMain, 0)?.LeaderAircraft);
    }

    [Fact]
    public void Whoever_is_taken_from_the_lead_leaves_a_fleet_that_cant_fly()
    {
        UIFormationWindow window = TakeFromTheLead();
        Assert.False(window.CheckFormationValid());

        // Noted before the attempt, since a refused flight must not cost energy.
        int energy = GameTools.GetCurrentAP();
        _game.TapText(LocalizationManager.Get(TakeOff));
        AwaitTop<UIFloatingWindow>();
        Assert.True(_game.Shows(LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_ILLEGAL_FLEET)));
        Assert.Equal(energy, GameTools.GetCurrentAP());
    }

    /// <summary>
    /// The pilot of place 1 is called to another aircraft. The one left behind has nobody to fly
    /// it, which makes the fleet invalid.
    /// </summary>
    [Fact]
    public void A_pilot_who_takes_another_aircraft_leaves_the_first() =>
        Assert.False(Move("Wing1/PilotBtn", from: 1).CheckFormationValid());

    [Fact]
    public void A_skill_that_a_promotion_teaches_can_be_chosen_at_once()
    {
        const long Second = 61000002;
        ZClient client = ZClient.Instance!;
        _game.Servers.Patron.Practise(ZClient.Account!.ID.ID);
        // Rank and reputation are set on the servers and then fetched, so that the promotion
        // further down can go through.
        _game.Servers.Patron.Look(ZClient.Account.ID.ID, able => (able.Account.Commission, able.Account.Reputation) = (2, 5000));
        _game.Run(client.GetPlayerInfo);
        _game.Open<UIFormationWindow>();
        Assert.True(_game.Find("SkillBBtn").Find("SkillBLock")!.ActiveSelf); // nothing is left for that place
        _game.Tap("SkillBBtn");
        AwaitTop<UIFormationEditWindow>();
        Assert.False(IsOffered());
        // The promotion comes while the list is open, so the skill has to appear there without a
        // new visit, and the lock in the window beneath has to go too.
        _game.Run(client.CommissionUpgrade);
        Assert.True(IsOffered());
        Assert.False(_game.Find("SkillBBtn").Find("SkillBLock")!.ActiveSelf);

        // Being in the list is not enough: the skill must also be marked as unlocked.
        bool IsOffered() => _game.Windows.TopWindow!.Object.GetBelow<UISkillTesselGridAdapter>()!.Data
            .Exists(item => item.Data is { DesignID: Second, Unlocked: true });
    }

    [Fact]
    public void Who_leaves_while_a_tab_turns_finds_the_list_whole_the_next_time()
    {
        _game.Open<UIFormationWindow>();
        _game.Tap("Wing1/AircraftBtn");
        AwaitTop<UIFormationEditWindow>();
        _game.Wait(0.5);
        _game.Tap("uiTabBtnPilot/btn");
        // Two steps are too few for the tab to finish turning, so closing breaks its animation off
        // halfway. The next visit must show the list at full alpha and not as it was left.
        _game.Step(2);
        _game.Close(_game.Windows.TopWindow!);
        _game.Tap("Wing1/AircraftBtn");
        AwaitTop<UIFormationEditWindow>();
        _game.Wait(0.5);
        Assert.Equal(1, _game.Find("timelineCtrl").Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void Without_energy_there_is_an_offer_and_no_flight()
    {
        _game.Open<UIFormationWindow>();
        (Account account, int full) = (Game.Client.ZClient.Account!, Game.Client.ZClient.Account!.ActionPoint);
        account.ActionPoint = 0;
        // Moved to the servers' present along with the energy, so that no time gone by is left to
        // count as refilled energy.
        account.ActionPointRefreshDate = (int)Game.Client.ZClient.Instance!.ServerTime;
        _game.TapText(LocalizationManager.Get(TakeOff));
        AwaitTop<UIEnergyChargingWindow>();
        // The test puts the earlier energy back once the offer has appeared.
        account.ActionPoint = full;
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_fleet_that_the_servers_refuse_holds_nobody()
    {
        GameData.SetData(ZDefine.KEY_FLEET_INDEX, 50); // more than they keep
        UIFormationWindow window = _game.Open<UIFormationWindow>();
        // Started and not run to its end, because leaving waits for answers that the test gives
        // further down; waiting for it here would never finish.
        Task left = _game.Start(window.GoBack);
        _game.Run(() => Wait.Until(() => MessageBox.Instance!.Object.ActiveSelf)); // the servers say why
        _game.Run(MessageBox.Instance!.ButtonConfirmOnClick);
        AwaitTop<UIMessageWindow>();
        // The player is asked whether to go without saving, and leaving rests on that answer. Only
        // after yes can the task be awaited.
        Assert.False(left.IsCompleted);
        _game.TapText(LocalizationManager.Get(Yes));
        _game.Run(() => left);
        Assert.False(_game.Windows.IsWindowOpened(nameof(UIFormationWindow)));
    }

    /// <summary>
    /// A 0 in the second column means that none of the three texts may appear, though the button is
    /// locked all the same.
    /// </summary>
    [Theory]
    [InlineData(RESULT.SUCCEED, 810005530)]
    [InlineData(RESULT.ERROR_PVP_REST_DAY, 810005531)]
    [InlineData(RESULT.ERROR_PVP_TEA_TIME, 810005532)]
    [InlineData(RESULT.ERROR_PVP_TABLE_LOCKED, 0)]
    [InlineData(RESULT.ERROR_PVP_ID_NOT_FOUND, 0)]
    public void The_arenas_team_has_a_button_that_says_how_the_arena_is(RESULT state, long says)
    {
        // The acknowledgement carries the code with its sign turned, so the window has to turn it
        // back before it can tell the states apart.
        GameData.SetData(ZDefine.KEY_PVP_INFO_IN_FORMATION,
            new NetPVPInfoAck { responseResult = new NetResult { ResponseCode = (RESULT)(-(int)state) } });
        _game.Open<UIFormationWindow>();
        Assert.Equal(state == RESULT.SUCCEED, _game.Find("btnPVPGrouping").Get<UIButton>()!.Interactable);
        // Compares the texts that are shown with the one expected, so a second text beside the
        // right one fails too.
        Assert.Equal(new[] { 810005530L, 810005531, 810005532 }.Where(text => text == says),
            new[] { 810005530L, 810005531, 810005532 }.Where(text => _game.Shows(LocalizationManager.Get(text))));
        Assert.False(_game.Shows(LocalizationManager.Get(TakeOff)));
    }

    [Fact]
    public void Skills_begin_at_the_chosen_one_however_far_the_player_scrolled_last_time()
    {
        // The second visit begins after the first was closed at offset 100, which must not be
        // remembered.
        for (int visit = 0; visit < 2; visit++)
        {
            _game.Run(() => UIFormationEditWindow.Open(new()
            {
                EditType = UIFormationEditWindow.UIEditType.LeaderSkill, PageType = UIFormationEditWindow.UIPageType.SkillA,
            }, _ => { }));
            UISkillTesselGridAdapter list = _game.Windows.TopWindow!.Object.GetBelow<UISkillTesselGridAdapter>()!;
            Assert.Equal(0, list.Offset); // none is chosen, which is the first card
            // Scrolled away on purpose, so that the 0 after the change of tab comes from the
            // window and not from a list that never moved.
            _game.Do(() => list.Offset = 100);
            _game.TapText(LocalizationManager.Get(SecondSkill));
            _game.Wait(1);
            Assert.Equal(0, list.Offset);
            _game.Do(() => list.Offset = 100);
            _game.Close(_game.Windows.TopWindow!);
        }
    }

    /// <summary>Moves the leader's aircraft to a wingman's place, which leaves the fleet without a leader.</summary>
    private UIFormationWindow TakeFromTheLead() => Move("Wing1/AircraftBtn", UIFormationWindow.Leader);

    /// <summary>
    /// Puts whoever flies at the place "from" into the place whose button is tapped. The card is
    /// found by the name on it, the question about the change is answered with yes, and the choice
    /// counts only after joining the fleet, which leads back to the formation window. That window
    /// is returned for the caller's checks.
    /// </summary>
    private UIFormationWindow Move(string button, int from)
    {
        UIFormationWindow window = _game.Open<UIFormationWindow>();
        _game.Tap(button);
        AwaitTop<UIFormationEditWindow>();
        _game.TapText(UIFormationWindow.GetUserName(from)); // on the card of who flies there
        AwaitTop<UIMessageWindow>();
        _game.TapText(LocalizationManager.Get(Yes));
        AwaitTop<UIFormationEditWindow>();
        _game.TapText(LocalizationManager.Get(JoinTheFleet));
        AwaitTop<UIFormationWindow>();
        return window;
    }

    /// <summary>
    /// Being on top is not enough: a window that is still coming or going is waited for, so that
    /// the next tap meets it at rest.
    /// </summary>
    private void AwaitTop<T>() where T : UIGenericWindow =>
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is T { Performing: false }));
}
