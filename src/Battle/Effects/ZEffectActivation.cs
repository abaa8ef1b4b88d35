/*
 * Two shared instances cover both directions, and Create picks one. Assign passes the skill's
 * owner, the listed entities or both to Apply, as the target kinds say.
 */
namespace Zentor.Battle;

/// <summary>Switches entities on or off.</summary>
public sealed class ZEffectActivation : ZEffect
{
    public static readonly ZEffectActivation Activate = new() { IsActivate = true };
    public static readonly ZEffectActivation Inactivate = new();

    /// <summary>
    /// Must not change after construction, since every skill shares the two instances.
    /// </summary>
    public bool IsActivate;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (tar.Kind.Any(TargetKinds.Self))
            Apply(skill.World, skill.Owner);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                Apply(skill.World, target);
        }
    }

    private void Apply(ZWorld world, ZEntity e)
    {
        // Switching off only sets the bit, while switching on wakes the group and queues an event
        // just for entities that were inactive.
        if (!IsActivate)
        {
            e.Phases = e.Phases.Set(ZEntityPhases.Inactive);
        }
        else if (e.Phases.TryReset(ZEntityPhases.Inactive))
        {
            e.Group?.Reactive();
            world.Commands.EntityEvents.Add(new ZEntityEventArg(e, ZEntityEvents.Reactive));
        }
    }

    public static ZEffectActivation Create(bool isActivate) => isActivate ? Activate : Inactivate;
}
