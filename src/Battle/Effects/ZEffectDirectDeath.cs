namespace Zentor.Battle;

/// <summary>Kills without damage, also while damage is off because the stage has been decided.</summary>
public sealed class ZEffectDirectDeath : ZEffect
{
    public static readonly ZEffectDirectDeath Default = new();

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                Kill(skill, target);
        }

        if (tar.Kind.Any(TargetKinds.Self))
            Kill(skill, skill.Owner);
    }

    private static void Kill(ZSkill skill, ZEntity e)
    {
        if (e.IsDeadOrWillDispose)
            return;
        e.Death();
        ZEffectHit.Report(skill, e, ZDamage.Kill);
    }
}
