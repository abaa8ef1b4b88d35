namespace Zentor.Battle;

/// <summary>A question to the player in the middle of the fight: a tap at the right time.</summary>
public sealed record ZQuestion(Design.QTEType Data, ZEntity Receiver, ZEntity Caster);

/// <summary>
/// Questions and their answers. An answer is input, like steering: it takes effect at the beginning of the next frame, so that
/// the battle is the same with and without a picture.
/// </summary>
public sealed partial class ZWorld
{
    private static readonly Fixed _questionGap = Fixed.One;

    private Fixed _nextQuestion;

    /// <summary>Asked in the last frame.</summary>
    public ZQuestion? Question { get; private set; }

    /// <summary>
    /// Whether the player tapped at the right time; null when there was no player to ask. Set by the picture or the observer.
    /// </summary>
    public bool? Answer { get; set; }

    /// <summary>One question at a time, not again within a second, and none to a team that was shot down.</summary>
    public void Ask(ZQuestion question)
    {
        if (Question != null || Timer.Now < _nextQuestion || Flags.Any(ZWorldFlags.TeamDefeated))
            return;
        Question = question;
        Behaviour?.PostAction(world => world.StartQTE(question.Data, question.Receiver.Behaviour, question.Caster.Behaviour));
    }

    private void HearAnswer()
    {
        if (Question is not { } asked)
            return;
        bool? answer = Answer;
        Question = null;
        Answer = null;
        _nextQuestion = Timer.Now + _questionGap;
        if (answer is not { } success || (success ? asked.Data.SuccessSkill : asked.Data.FailSkill) is not { Count: > 0 } skills)
            return;
        if (success)
            CalcuateScore?.IncreaseQTESucceed();
        Scheduler.Add(new ZTaskTriggerSkill { Target = asked.Receiver, SkillList = skills.ToInt32Array() });
    }
}
