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
}
