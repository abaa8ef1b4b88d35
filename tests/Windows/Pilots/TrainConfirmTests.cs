namespace Zentor.Windows.Tests.Pilots;

public sealed class TrainConfirmTests
{
    [Fact]
    public void A_question_within_a_page_grows_tells_and_leaves_with_the_answer()
    {
        const long Second = 21200112, Third = 21200113; // levels of a skill
        using var game = new HeadlessGame();
        UISampleWindow page = game.Open<UISampleWindow>();
        UIPilotTrainSkillConfirm panel =
            game.Start(() => Assets.Find<Template>("pilots/SkillConfirm")!.Instantiate<UIPilotTrainSkillConfirm>(page.Object));
        long raised = -1;
        panel.SetOnClickAction(skill => raised = skill);
        foreach ((string answer, long expected) in new[] { ("buttonCancel", -1L), ("buttonConfirm", 1L) })
        {
            game.Do(() => panel.Show(1, Second, 1, Third));
            game.Wait(0.3);
            Assert.True(game.Shows("Lv2") && game.Shows("Lv3"));
            game.Tap(answer);
            game.Wait(0.3);
            Assert.Equal((expected, false), (raised, panel.Object.ActiveSelf));
        }

        Assert.Empty(game.Errors);
    }
}
