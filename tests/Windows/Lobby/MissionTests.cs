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
        SceneObject board = game.Find("MissionPage/Menu/Campaign");
        Go("Hangar");
        game.Tap("MainPanel/PageBar/Row/Mission");
        game.Run(() => Wait.Until(() => board.ActiveInHierarchy));
        Assert.Equal(0, board.Get<CanvasGroup>()!.Alpha);

        void Go(string page)
        {
            game.Tap($"MainPanel/PageBar/Row/{page}");
            game.Wait(1);
        }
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
        clock.Pass(TimeSpan.FromDays(1));
        game.BeginDay();
        game.Run(() => Wait.Until(() => Event() != saturday));
        Assert.Empty(game.Errors);

        string Event() => game.Find("MissionPage/Menu/Events").AllBelow<UIText>()[1].Text;
    }
}
