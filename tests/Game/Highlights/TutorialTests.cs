/*
 * Runs a signed-in headless game to check what the end of the tutorial changes: highlight marks
 * show, news of unlocked systems is counted and system locks disappear. Each test sets
 * Tutorial_Steps to 9999, arranges the account, looks at the state before, then sends step 10000
 * through SetTutorialSteps and looks again. Work on game objects is passed to HeadlessGame's Run
 * or Start.
 */
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Highlights;

public sealed class TutorialTests
{
    [Fact]
    public void Nothing_is_marked_before_the_tutorial_has_ended()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ZClient.Account!.Tutorial_Steps = 9999; // independent of the servers' first step
        game.Run(ZUtility.InitHighlightInfo);
        UIHighlight mark = game.Start(() =>
            new Template("t", "<Use template=\"shared/Highlight\" node=\"PlayerInfo\"/>").Instantiate().GetBelow<UIHighlight>()!);
        Assert.True(game.Run(() => Highlight.Manager.Instance!.Check("PlayerInfo")) > 0); // letters
        // The check above already counts something to show, so a mark still hidden after 30 steps
        // is held back by the tutorial and not by a lack of news.
        game.Step(30);
        Assert.False(mark.Object.Children[0].ActiveSelf);
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        game.Run(() => Wait.Until(() => mark.Object.Children[0].ActiveSelf));
    }

    [Fact]
    public void News_of_what_the_end_of_the_tutorial_unlocks_are_marked_at_once()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        Account account = ZClient.Account!;
        IReadOnlyList<CoreID> systems = account.SystemUnlocks!;
        account.Tutorial_Steps = 9999;
        account.PropertyPoint = 1;
        account.SystemUnlocks = [];
        game.Run(ZUtility.InitHighlightInfo);
        // PropertyPoint is 1, yet the count is 0 while SystemUnlocks is empty. Without this look
        // the 1 at the end could have been there from the start.
        Assert.Equal(0, game.Run(() => Highlight.Manager.Instance!.Check("Base.PlayerTraining")));
        account.SystemUnlocks = systems; // come with the answer
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        Assert.Equal(1, game.Run(() => Highlight.Manager.Instance!.Check("Base.PlayerTraining")));
    }

    [Fact]
    public void Locks_of_what_the_player_has_reached_are_gone_with_the_tutorial()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        Account account = ZClient.Account!;
        IReadOnlyList<CoreID> systems = account.SystemUnlocks!;
        // Has to be chosen before Prefs and SystemUnlocks are emptied below. First throws if no
        // system of the account counts as played.
        long open = systems.First(system => ZUtility.SystemUnlockPlayed(system.ID, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM)).ID;
        string prefs = account.Prefs;
        account.Tutorial_Steps = 9999;
        account.Prefs = "{}";
        account.SystemUnlocks = [];
        UISystemLocker locker =
            game.Start(() => new Template("t", $"<Use template=\"mission/WayLock\" _id=\"{open}\"/>").Instantiate().Get<UISystemLocker>()!);
        Assert.True(locker.Object.ActiveSelf);
        // These come with the answer.
        account.Prefs = prefs;
        account.SystemUnlocks = systems;
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        Assert.False(locker.Object.ActiveSelf);
    }
}
