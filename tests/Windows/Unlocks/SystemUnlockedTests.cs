using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Unlocks;

public sealed class SystemUnlockedTests
{
    [Fact]
    public void Escape_ends_the_news_and_closes_them_once()
    {
        const long Bar = 41000200;
        using var game = new HeadlessGame();
        game.SignIn();
        int closed = 0;
        GameEventManager.RegisterEvent(EGameEvent.WINDOW_CLOSED, _ => closed++, this);
        try
        {
            Task told = game.Start(() => ZUtility.TryPlaySystemUnlockWindow(Bar, waitFinish: true));
            game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UISystemUnlockedWindow))));
            game.Wait(0.2);
            game.Do(() => game.Windows.TopWindow!.GoBack().Forget());
            game.Wait(0.5);
            Assert.True(told.IsCompleted);
            game.Wait(4);
            Assert.Equal(1, closed);
            Assert.Empty(game.Errors);
        }
        finally
        {
            GameEventManager.UnregisterEvent(this);
        }
    }
}
