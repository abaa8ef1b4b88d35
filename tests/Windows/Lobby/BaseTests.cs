/*
 * Goes to the lobby's base page twice in a headless game and checks the houses and the speech
 * bubble as soon as they become active, when they must still be transparent or nearly so.
 */
namespace Zentor.Windows.Tests;

public sealed class BaseTests
{
    [Fact]
    public void Houses_and_speech_bubble_dont_flash_up_before_they_appear()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.EnterLobby();
        UILobbyBarPage page = ZLobbyModule.Instance!.Object.GetBelow<UILobbyBarPage>(includeInactive: true)!;
        SceneObject house = page.Object.Find("Houses/btnBar")!, bubble = page.Object.Find("Tower/Bubble")!;
        // The second round comes back from the hangar, where a leftover of the first appearance
        // would show.
        for (int visit = 0; visit < 2; visit++)
        {
            game.Tap("MainPanel/PageBar/Row/Base");
            game.Run(() => Wait.Until(() => house.ActiveInHierarchy));
            // A house without a CanvasGroup gives null, which fails the comparison with 0 instead
            // of throwing.
            Assert.Equal((0, false), (house.Get<CanvasGroup>()?.Alpha, bubble.ActiveSelf));
            game.Run(() => Wait.Until(() => bubble.ActiveSelf));
            Assert.InRange(bubble.Get<CanvasGroup>()!.Alpha, 0, 0.5);
            game.Wait(1);
            game.Tap("MainPanel/PageBar/Row/Hangar");
            game.Wait(1);
        }
    }
}
