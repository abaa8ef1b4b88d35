namespace Zentor.Battle;

/// <summary>Effects that a skill applies together to one set of targets.</summary>
public struct EffectGroup
{
    public EffectTarget Target;
    public ZEffect[] Effects;

    /// <summary>Chance in ten-thousandths. 0 always applies and takes no random number.</summary>
    public Fixed Prob;
}
