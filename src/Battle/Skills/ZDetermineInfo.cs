namespace Zentor.Battle;

/// <summary>One hit of the current frame, kept on its receiver.</summary>
public struct ZDetermineInfo
{
    /// <summary>Bit of <see cref="Attributes"/>: the hit came from a skill whose hits count.</summary>
    public const int KNC = 1;

    public Int32Flags Attributes;
    public ZEntity Caster;
    public ZEntity Receiver;
    public ZDamage Damage;

    public static ZDetermineInfo FromSkill(ZSkill caster, ZEntity receiver, ZDamage dmg) => new()
    {
        Attributes = caster.Attributes.Any(ZSkillAttributes.KNC) ? KNC : 0,
        Caster = caster.Owner,
        Receiver = receiver,
        Damage = dmg,
    };
}
