using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Highlights;

public sealed class TutorialTests
{
    [Fact]
    public void Nothing_is_marked_before_the_tutorial_has_ended()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        ZClient.Account!.Tutorial_Steps = 9999; // whatever the servers begin with
        game.Run(ZUtility.InitHighlightInfo);
        UIHighlight mark = game.Start(() => new Template("t", "<Use template=\"shared/Highlight\" node=\"PlayerInfo\"/>").Instantiate().GetBelow<UIHighlight>()!);
        Assert.True(game.Run(() => Highlight.Manager.Instance!.Check("PlayerInfo")) > 0); // letters
        game.Step(30);
        Assert.False(mark.Object.Children[0].ActiveSelf);
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        game.Run(() => Wait.Until(() => mark.Object.Children[0].ActiveSelf));
    }
}
