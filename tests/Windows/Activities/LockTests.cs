using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Activities;

public sealed class LockTests
{
    [Fact]
    public void What_opens_with_the_end_of_the_tutorial_is_open_in_the_lobby_that_is_there()
    {
        const long Base = 41000200;
        using var game = new HeadlessGame();
        game.SignIn();
        Account account = ZClient.Account!;
        string told = account.Prefs;
        (account.Tutorial_Steps, account.Prefs) = (9999, "{}");
        UISystemLocker locker = game.Start(() => new Template("t", "<Use template=\"mission/WayLock\"/>").Instantiate().GetBelow<UISystemLocker>(includeInactive: true)!);
        game.Start(() => locker.Assign(Base));
        Assert.True(locker.Object.ActiveSelf);

        (account.Tutorial_Steps, account.Prefs) = (10_000, told);
        new ZentorEventTutorialStepSyncedArgs(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0).SendEvent();
        Assert.False(locker.Object.ActiveSelf);
    }
}
