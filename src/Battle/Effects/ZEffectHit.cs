namespace Zentor.Battle;

/// <summary>Base of the three damage effects: finds the targets, applies the damage and records the hit.</summary>
public abstract class ZEffectHit : ZEffect
{
    public sealed override void Assign(ZSkill skill, in ZTargets tar)
    {
        ZWorld world = skill.World;
        if (!tar.Kind.Any(TargetKinds.Entities) || world.Flags.Any(ZWorldFlags.Reacting))
            return;
        foreach (ZEntity receiver in tar.Entities!)
        {
            if (receiver.IsDeadOrWillDispose || receiver.Attributes == null)
                continue;
            ZDamage damage = TakeDamage(skill, receiver, receiver.Attributes);
            if (receiver.Attributes.HP.Value == Fixed64.Zero)
            {
                damage = damage with { Modifier = damage.Modifier.Set(DamageModifiers.Kill) };
                receiver.Death();
            }

            Report(skill, receiver, damage);
        }
    }

    protected abstract ZDamage TakeDamage(ZSkill skill, ZEntity receiver, ZEntityAttr attributes);

    /// <summary>Lets the conditions of this frame and the presentation know of a hit.</summary>
    internal static void Report(ZSkill skill, ZEntity receiver, ZDamage damage)
    {
        receiver.Determines?.Add(ZDetermineInfo.FromSkill(skill, receiver, damage));
        skill.World.MarkDetermineEntity(receiver);
        skill.World.OnEntityGotDamage(receiver, damage, skill.Owner);
    }
}
