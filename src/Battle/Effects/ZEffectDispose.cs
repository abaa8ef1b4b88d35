/*
 * Hands each target and then the owner to the world's DisposeEntity, without the Death call and
 * hit report of ZEffectDirectDeath; having no data, one shared instance is enough.
 */
namespace Zentor.Battle;

/// <summary>Takes entities out of the battle without killing them.</summary>
public sealed class ZEffectDispose : ZEffect
{
    public static readonly ZEffectDispose Default = new();

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                skill.World.DisposeEntity(target, false);
        }

        if (tar.Kind.Any(TargetKinds.Self))
            skill.World.DisposeEntity(skill.Owner, false);
    }
}
