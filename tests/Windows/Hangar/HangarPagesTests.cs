/*
 * Tests the hangar's main window: how its pages change and go back, its aircraft list and menus,
 * and the details window with the aircraft that flies in it. The constructor signs in, opens the
 * hangar and waits until an aircraft is selected and its model loaded, so each test starts from a
 * home page at rest. Tests then move pages or change the client's data, let game time pass and
 * look at the nodes that are left. Await is the shared way to wait for a condition.
 */
using System.Runtime.CompilerServices;
using Google.Protobuf;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Hangar;

public sealed class HangarPagesTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly UIHangarMainMenuWindow _hangar;

    public HangarPagesTests()
    {
        _game.SignIn();
        _hangar = _game.Open<UIHangarMainMenuWindow>();
        // Tests read SelectedAircraft without a check for null, so none may begin before the
        // selection is there.
        Await(() => _hangar.SelectedAircraft != null && !_hangar.IsAircraftModelLoading);
        _game.Wait(1);
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0)] // the first page still leaves
    [InlineData(0.2)]
    [InlineData(0.4)]
    public void Escape_while_a_page_comes_in_leads_back_after_it(double seconds)
    {
        SceneObject sign = _hangar.Object.GetBelow<UIRarity>()!.Object.Parent!;
        _game.Do(() => _hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.PurchaseCategory, false));
        _game.Wait(seconds);
        // Going back is asked for while the page change may still be running. The three seconds
        // after it let both changes play out before anything is checked.
        _game.Run(_hangar.GoBack);
        _game.Wait(3);
        Assert.IsType<UIHangarMainMenuHomePage>(
            Assert.Single(_hangar.Object.AllBelow<IUIHangarPageBase>(), page => page.Object.ActiveInHierarchy));
        Assert.True(sign.ActiveSelf);
        Assert.Same(_hangar, _game.Windows.TopWindow); // no question whether to quit
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void The_paint_shop_opens_before_the_player_who_hasnt_seen_it_open()
    {
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        // Empty preferences hold no record that the opening was seen, so it is due to be played.
        ZClient.Account!.Prefs = "{}";
        UISystemLocker locker = _hangar.Object.GetBelow<UISystemLocker>(includeInactive: true)!;
        Assert.False(locker.Object.ActiveSelf); // the tutorial's lessons take place here
        // The home page was already up when the account changed, so the test leaves it and
        // returns, to have the locker looked at anew.
        _game.Do(() => _hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.PurchaseCategory, false));
        _game.Wait(3);
        _game.Do(() => _hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.Home, false));
        // The locker has to appear before its going is awaited. It was hidden at the start, so the
        // second wait alone would pass at once.
        Await(() => locker.Object.ActiveInHierarchy);
        Await(() => !locker.Object.ActiveSelf);
        Assert.True(locker.IsUnlockPlayed());
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void An_aircraft_that_was_a_prize_is_listed_when_its_window_closes()
    {
        const long prize = 210500;
        UIAircraftTesselGridAdapter list = _hangar.Object.GetBelow<UIAircraftTesselGridAdapter>()!;
        // The second card is taken on purpose: a list that fell back to its first card after the
        // prize came would fail the last comparison.
        ZAircraftGridItemData chosen = list.Data[1];
        _game.Do(() => chosen.OnClick!(chosen));
        _game.Wait(1);
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, prize, 1);
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        // The prize is already in the client's data by now; closing this window is what should
        // make the hangar list it.
        _game.Close(_game.Open<UIHangarAircraftInfoWindow>(window => window.Assign(_hangar.SelectedAircraft!, 0)));
        _game.Wait(1);
        Assert.Contains(list.Data, card => card.Data!.DesignID == prize);
        Assert.Equal(chosen.Data!.Entity!.SerialNumber, _hangar.SelectedAircraft!.Entity!.SerialNumber);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Details_that_are_asked_for_while_they_close_show_their_aircraft()
    {
        // The first window's closing is begun but not awaited, so the second opening falls into
        // it. The world must still be there once that closing has ended.
        Task closed = _game.Start(Open().Close);
        UIHangarAircraftInfoWindow details = Open();
        _game.Run(() => closed);
        _game.Wait(1);
        Assert.NotNull(details.Object.GetBelow<Outlook>()!.World);
        Assert.Empty(_game.Errors);

        UIHangarAircraftInfoWindow Open() => _game.Open<UIHangarAircraftInfoWindow>(window => window.Assign(_hangar.SelectedAircraft!, 0));
    }

    [Fact]
    public void A_card_shows_what_its_aircraft_has_become()
    {
        ZAircraftGridItemData card = _hangar.Object.GetBelow<UIAircraftTesselGridAdapter>()!.Data[0];
        UIReadySign sign = _hangar.Object.GetBelow<UIAircraftTesselItem>()!.Object.GetBelow<UIReadySign>()!;
        Assert.Null(sign.Object.GetBelow<UIImage>());
        double armour = card.Data!.ArmorValue;
        UIHangarAircraftUpgradeWindow upgrade = _game.Open<UIHangarAircraftUpgradeWindow>(window => window.Assign(card.Data));
        // Changed on the client's entity while the upgrade window is open, with no message from
        // the servers, so the card has to look again when that window closes.
        card.Data.Entity!.ArmorLv++;
        card.Data.Entity.EngineUpCD = 1; // done long ago
        _game.Close(upgrade);
        _game.Wait(0.5);
        Assert.True(card.Data.ArmorValue > armour);
        Assert.Same(card.Data, _hangar.SelectedAircraft);
        Assert.NotNull(sign.Object.GetBelow<UIImage>());
    }

    [Fact]
    public void Only_the_first_paint_has_the_stars_of_its_aircraft()
    {
        _game.Do(() => _hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.Skin, false));
        _game.Wait(3);
        // Of the first two cards, the first carries the aircraft's stars and the second shows a
        // rarity of 0.
        Assert.Equal([(int)_hangar.SelectedAircraft!.Design.Star, 0],
            _hangar.Object.AllBelow<UIAircraftSkinTesselItem>().Take(2).Select(card => card.Object.GetBelow<UIRarity>()!.Rarity));
    }

    [Fact]
    public void The_menu_of_orders_goes_with_whatever_the_player_does_next()
    {
        UIAircraftTesselSortMenu menu = _hangar.Object.GetBelow<UIAircraftTesselSortMenu>()!;
        CanvasGroup options = menu.Object.GetBelow<CanvasGroup>()!;
        SceneObject button = menu.Object.GetBelow<UIButton>()!.Object;
        // Each round opens the menu with its button and then closes it in another way: the same
        // button, Escape, or a tap on an aircraft's card.
        foreach (Action next in (Action[])
        [
            () => _game.Tap(button.Rect),
            () => Assert.True(OpenMenu.GoBack()),
            () => _game.Tap(_hangar.Object.GetBelow<UIAircraftTesselItem>()!),
        ])
        {
            _game.Tap(button.Rect);
            Assert.True(options.Interactable);
            next();
            Assert.False(options.Interactable);
            // GoBack returns true only when it had a menu to close, so false here shows that none
            // is still registered as open.
            Assert.False(OpenMenu.GoBack()); // Escape is the page's again
        }
    }

    [Fact]
    public void Escape_closes_the_menu_of_tiers_before_it_leaves_the_page()
    {
        _game.Do(() => _hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.PurchaseCategory, false));
        _game.Wait(3);
        _game.Tap("btnFilterMenu");
        SceneObject menu = _game.Find("goFilterMenu");
        // The first call closes the menu and says so; the second finds none, which leaves Escape
        // to the page.
        Assert.True(OpenMenu.GoBack());
        Assert.False(menu.ActiveSelf);
        Assert.False(OpenMenu.GoBack());
    }

    [Fact]
    public void A_flight_is_named_for_a_blueprint_until_its_first_win()
    {
        const long ForTheBellows = 53000009, OldKeelhaul = 20000105;
        // The same stage is reported twice and only the win differs. Without a win its id comes
        // back; once it is won there is no flight to name and the answer is 0.
        foreach ((bool won, long expected) in new[] { (false, OldKeelhaul), (true, 0) })
        {
            ZUtility.UpdateStageStatus([new Networking.StageStatus(OldKeelhaul, won, 1, 1)]);
            Assert.Equal(expected, ZUtility.FindStageWithExtra(ForTheBellows));
        }
    }

    [Fact]
    public void Details_count_aloud_for_as_long_as_their_bars_run()
    {
        UIHangarAircraftInfoWindow details =
            _game.Open<UIHangarAircraftInfoWindow>(window => window.Assign(ZUtility.GetOwnedAircraft()[0], 0));
        // Looked at right after opening, while the bars still run. Two seconds later no looping
        // sound may be left.
        Assert.Contains(details.Object.AllBelow<AudioSource>(), sound => sound.Loops);
        _game.Wait(2);
        Assert.DoesNotContain(details.Object.AllBelow<AudioSource>(), sound => sound.Loops);
    }

    [Fact]
    public void In_the_details_an_aircraft_flies_with_its_modules()
    {
        const long ForArmourOfCorby = 51002021;
        ZAircraftData corvid = ZUtility.GetOwnedAircraft().First(aircraft => aircraft.Design.Series == "Corby");
        // SlotPData holds the slots as a serialized message in Base64, so the module is fitted by
        // writing that text, without asking the servers.
        corvid.Entity!.SlotPData = Convert.ToBase64String(
            new Design.AirplaneSlots { ArmorSlots = { new Design.LevelSlot { Common = { ForArmourOfCorby } } } }.ToByteArray());
        _game.Open<UIHangarAircraftInfoWindow>(window => window.Assign(corvid, 0));
        _game.Wait(1);
        // Shows first that the module counts at all, by comparing with the bare armour of level 1.
        // Without this the next check would also pass if both sides ignored the module.
        Assert.True(
            corvid.ArmorValue > corvid.GetEquipmentDesignData(Networking.EAirplaneEquipmentType.EAirplaneEquipmentType_Armor, 1)!.HP);
        // Compared to one decimal place, between the hangar's figure and the entity that really
        // flies.
        Assert.Equal(corvid.ArmorValue,
            (double)Scenes.FindComponent<ZWorldBehaviourSimulator>()!.Object.GetBelow<ZEntityBehaviour>()!.Entity!.Attributes!.HP.Max, 1);
    }

    [Fact]
    public void What_flies_in_the_details_goes_with_them()
    {
        // The second visit shows that a new world comes up after the first one was taken down.
        for (int visit = 0; visit < 2; visit++)
        {
            UIHangarAircraftInfoWindow details =
                _game.Open<UIHangarAircraftInfoWindow>(window => window.Assign(ZUtility.GetOwnedAircraft()[0], 0));
            _game.Wait(1);
            Assert.NotNull(Scenes.FindComponent<ZWorldBehaviourSimulator>()!.Object.GetBelow<ZEntityBehaviour>());
            _game.Close(details);
            _game.Step();
            Assert.Null(Scenes.FindComponent<ZWorldBehaviourSimulator>());
        }

        Assert.Empty(_game.Errors);
    }

    /// <summary>
    /// The compiler fills in what with the source text of the condition, so a wait is described by
    /// the very expression it waits for.
    /// </summary>
    private void Await(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        _game.Run(() => Wait.Until(condition), what);
}
