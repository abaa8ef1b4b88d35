/*
 * Opens the windows around pilots, their training, joining and legends, and checks that they
 * follow the data while it changes. Each test owns its game in a using variable: EveningGame where
 * its waits are needed, otherwise a HeadlessGame that the test signs in itself. Most prepare the
 * player on the servers through Patron, fetch that with GetPlayerInfo or GetPlayerUpdate, and only
 * then open the window or look again. Run serves for calls that take time to answer, Do for those
 * that are done at once.
 */
using System.Globalization;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Pilots;

public sealed class PilotWindowTests
{
    /// <summary>Players close the window while it still counts, and look at the next pilot or at the same one again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_levels_are_counted_up_once_and_for_their_pilot_alone(bool again)
    {
        const long Manual = 50920005;
        using var evening = new EveningGame();
        HeadlessGame game = evening.Game;
        // Only the servers have the manuals at first; the window can offer them once GetPlayerInfo
        // has brought them to the client.
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, Manual, 20);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        List<ZPilotData> pilots = ZUtility.GetJoinedPilot();
        UIPilotTrainItem window = game.Open<UIPilotTrainItem>(opened => opened.Assign(pilots[0], false, true));
        game.Do(() => game.Find($"Manual_{Manual}").GetBelow<UISlider>()!.Value = 20);
        game.Tap("UpgradeButton");
        evening.AwaitWindow(nameof(UIMaterialConsumedConfirmWindow));
        game.Wait(0.5);
        game.Tap("ButtonConfirm");
        // Waits for the pilot's data and not for the label, so the window is closed as soon as the
        // level is there.
        evening.Await(() => pilots[0].Entity!.Lv > 10);
        game.Close(window);

        ZPilotData next = pilots[again ? 0 : 1];
        game.Open<UIPilotTrainItem>(opened => opened.Assign(next, false, true));
        // Twelve looks in three seconds. The label must be right from the first one, and a count
        // left over from the closed window would show in one of the later ones.
        for (double seconds = 0; seconds < 3; seconds += 0.25)
        {
            Assert.Equal($"{next.Entity!.Lv}", game.Find("PilotLevel").Get<UIText>()!.Text);
            game.Wait(0.25);
        }

        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Skills_promise_the_fleet_power_that_the_pilots_card_shows()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ZPilotData pilot = ZUtility.GetJoinedPilot()[0];
        ZUtility.GetWingmanTeamMightAndSpeed(null, pilot, out int might, out _);
        // Reads the number behind the last plus sign of each skill's text at level 1, so "+120"
        // adds 120, and sums them up. A text without a plain whole number there fails in the
        // parse.
        int promised = pilot.Design.UpgradeSkill.Sum(skill =>
            int.Parse(SkillFigures.Describe(skill.UpgradeID[0], 1).Split('+')[^1], CultureInfo.InvariantCulture));
        Assert.InRange(promised, might - 1, might + 1); // each is rounded
    }

    [Fact]
    public void Training_marks_who_can_learn_as_soon_as_a_letter_brings_the_coins()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        long player = ZClient.Account!.ID.ID;
        game.Servers.Patron.Endow(player);
        // Comes after Endow, so that the coins are zero whatever Endow gave, and coins are what
        // keeps the pilots from learning.
        game.Servers.Patron.Look(player, rich => rich.Account.Coin = 0);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        UIPilotTraining window = game.Open<UIPilotTraining>();
        game.Run(window.Init);
        // The list is taken once and read again after the letter. The marks therefore have to
        // change on the data that the open window already shows, without another Init.
        List<ZPilotGridItemData> pilots = window.Object.GetBelow<UIPilotTesselGridAdapter>()!.Data;
        Assert.DoesNotContain(pilots, pilot => pilot.IsUpgradable);
        long letter = game.Servers.Mails.Send(player, "", "", (ZDefine.ITEM_COIN, 1_000_000));
        game.Run(() => ZClient.Instance!.ReceiveMail([letter]));
        Assert.Contains(pilots, pilot => pilot.IsUpgradable);
    }

    [Fact]
    public void The_list_of_pilots_opens_at_the_selected_one()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIPilotTraining window = game.Open<UIPilotTraining>();
        game.Run(window.Init);
        UIPilotTesselGridAdapter list = window.Object.GetBelow<UIPilotTesselGridAdapter>()!;
        // Scrolls away from the start; the check below makes sure that the list is long enough to
        // move at all.
        game.Do(() => list.VerticalPosition = 0);
        Assert.True(list.Offset > 0);
        game.Close(window);
        game.Open<UIPilotTraining>();
        // Init and the offset are asked of the objects from the first opening, so the test relies
        // on the window being kept when it is closed.
        game.Run(window.Init);
        Assert.Equal(0, list.Offset);
    }

    [Fact]
    public void The_scene_around_somebody_who_joins_comes_with_the_window_and_not_before()
    {
        using var evening = new EveningGame();
        // Starts as true, so the test also fails if the callback never runs.
        bool isEarly = true;
        UIPilotJoinedWindow window = evening.Game.Open<UIPilotJoinedWindow>(opened =>
        {
            opened.Assign(ZUtility.GetJoinedPilot()[0].DesignID);
            isEarly = World(opened).ActiveSelf;
        });
        Assert.False(isEarly);
        Assert.True(World(window).ActiveSelf);

        static SceneObject World(UIGenericWindow window) => window.Object.GetBelow<Outlook>()!.World!;
    }

    [Fact]
    public void Legends_that_are_looked_at_over_night_know_the_new_days_events()
    {
        // The game gets this clock as it signs in, which lets the test move on to the next day by
        // itself.
        MovedClock clock = MovedClock.On(DayOfWeek.Sunday);
        using var game = new HeadlessGame();
        game.SignIn(clock);
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        UIBarLegendaryWindow window = game.Open<UIBarLegendaryWindow>();
        game.Run(window.InitBarLegendary);
        UIButton badges = game.Find("ButtonMedalCollection").Get<UIButton>()!;
        game.Run(() => Wait.Until(() => !badges.LooksDisabled)); // the weekend's event gives them
        clock.Pass(TimeSpan.FromHours(24.5)); // Monday, half past twelve
        game.BeginDay();
        game.Run(() => Wait.Until(() => badges.LooksDisabled));
        // Looks once more a second later, as the button must not come back after it was disabled.
        game.Wait(1);
        Assert.True(badges.LooksDisabled);
        game.Run(ZClient.Instance!.GetPlayerUpdate); // now the client knows the servers' time
        game.Run(window.InitBarLegendary);
        // The button still takes a touch while it looks disabled, and answers with the time left.
        // From Monday 12:30 to Tuesday 20:00 are 31.5 hours, shown as 1d 7h with the half hour
        // dropped.
        game.Tap("ButtonMedalCollection");
        // Wednesday begins on Tuesday at 20:00.
        game.Run(() => Wait.Until(() => game.Shows("\"Lost Presents\" has badges. Again in 1d 7h.")));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Nobody_offers_badges_for_a_legend_who_has_them_all()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        UIBarLegendaryWindow window = game.Open<UIBarLegendaryWindow>();
        game.Run(window.InitBarLegendary);
        SceneObject offer = window.Object.GetBelow<UIShopPackageShortcutItem>()!.Object, way = game.Find("ButtonMedalCollection");
        game.Run(() => Wait.Until(() => offer.ActiveSelf)); // four stars
        game.Tap("btnSelectNextArrow"); // five
        game.Wait(1);
        Assert.False(offer.ActiveSelf || way.ActiveSelf);
        game.Tap("btnSelectPreviousArrow");
        // Both have to come back, so that the look at the finished legend has not hidden them for
        // good.
        game.Run(() => Wait.Until(() => offer.ActiveSelf && way.ActiveSelf));
        game.Servers.Patron.Give(ZClient.Account.ID.ID, 50400001, 320); // all that she takes for the fifth
        game.Run(ZClient.Instance!.GetPlayerUpdate);
        // Going to the next legend and back makes the window show the first one anew. She still
        // has four stars, but the badges for the fifth are there, so neither the offer nor the way
        // to more may appear.
        game.Tap("btnSelectNextArrow");
        game.Tap("btnSelectPreviousArrow");
        game.Wait(1);
        Assert.False(offer.ActiveSelf || way.ActiveSelf);
        Assert.Empty(game.Errors);
    }
}
