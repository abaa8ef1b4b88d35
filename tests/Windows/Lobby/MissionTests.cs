/*
 * Checks the lobby's mission page and the ways that lead to it. Two tests catch the first frame in
 * which something becomes visible, so they wait for a state and assert at once, without a pause
 * between. The other two watch the board for events: its text must change with the day, and its
 * lock must be gone when the guide points at something. Each test starts its own headless game,
 * signs in and only then enters the lobby.
 */
using Zentor.Game.Client;
using Zentor.Game.Tutorial;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class MissionTests
{
    [Fact]
    public void Boards_dont_flash_up_before_they_rise()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.EnterLobby();
        Go("Mission");
        // Fetched during a first visit, so that the second visit can watch the same board from the
        // moment it is active.
        SceneObject board = game.Find("MissionPage/Menu/Campaign");
        Go("Hangar");
        game.Run(() => Wait.Until(() => !board.ActiveInHierarchy)); // a busy machine takes longer
        game.Tap("MainPanel/PageBar/Row/Mission");
        game.Run(() => Wait.Until(() => board.ActiveInHierarchy));
        Assert.Equal(0, board.Get<CanvasGroup>()!.Alpha);

        void Go(string page)
        {
            game.Tap($"MainPanel/PageBar/Row/{page}");
            game.Wait(1);
        }
    }

    [Theory]
    [InlineData(UILobbyMissionPage.UISubPageType.Campaign, "UICampaignWindow")]
    [InlineData(UILobbyMissionPage.UISubPageType.PVP, "UIPVPWindow")]
    public void The_war_room_doesnt_flash_up_before_the_window_of_a_shortcut(UILobbyMissionPage.UISubPageType page, string window)
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Practise(ZClient.Account!.ID.ID);
        game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        game.EnterLobby();
        game.Wait(1);
        UIImage curtain = game.Find("Curtain").Get<UIImage>()!;
        game.Do(() => UIShortcut.GoMission(page));
        game.Run(() => Wait.Until(() => curtain.Colour.A == 1));
        // The first wait sees the curtain closed, this one sees it begin to open. The window must
        // be there by then, or the page behind it would be seen.
        game.Run(() => Wait.While(() => curtain.Colour.A == 1));
        Assert.True(game.Windows.FindWindow(window)?.Object.ActiveSelf);
    }

    [Fact]
    public void A_new_day_brings_its_own_event_to_the_boards()
    {
        using var game = new HeadlessGame();
        MovedClock clock = MovedClock.On(DayOfWeek.Saturday);
        game.SignIn(clock);
        game.EnterLobby();
        game.Tap("MainPanel/PageBar/Row/Mission");
        game.Wait(1);
        string saturday = Event();
        // Clock and server both have to move on: Saturday becomes Sunday, and only then is the new
        // day announced.
        clock.Pass(TimeSpan.FromDays(1));
        game.BeginDay();
        game.Run(() => Wait.Until(() => Event() != saturday));
        Assert.Empty(game.Errors);

        string Event() => game.Find("MissionPage/Menu/Events").AllBelow<UIText>()[1].Text;
    }

    [Fact]
    public void The_letter_about_events_comes_when_their_lock_has_broken()
    {
        const long Events = 41000800;
        using var game = new HeadlessGame();
        game.SignIn();
        SceneObject.Create("MASTER").Add<GuideManager>();
        game.EnterLobby();
        ZClient.Account!.Prefs = "{}";
        ZClient.Account.SystemUnlocks = [new CoreID(SystemUnlock.Category, Events)];
        game.Tap("MainPanel/PageBar/Row/Mission");
        // Not waited for, because the guide is still running when its pointer appears.
        game.Start(() => GuideManager.Instance!.Run("unlock-events")).Forget("guide");
        game.Run(() => Wait.Until(() => Scenes.FindComponent<UIPointer>() != null));
        Assert.Empty(game.Find("MissionPage/Menu/Events").AllBelow<UISystemLocker>(includeInactive: false));
    }
}
