namespace Zentor.Battle;

/// <summary>Passes by chance, with one draw for each check.</summary>
public sealed class SkillProbTrigger : SkillTrigger
{
    /// <summary>In ten-thousandths. The draw may equal it, so 2500 passes 2501 draws of 10000.</summary>
    public Fixed Prob;

    public override int Kind => TriggerKind.Passive;

    public override bool Check(ZSkillBase skill) => skill.ValueSelector.NextProb(10000) <= Prob;

    public static SkillProbTrigger Create(double prob) => new() { Prob = prob * 10000 };
}
