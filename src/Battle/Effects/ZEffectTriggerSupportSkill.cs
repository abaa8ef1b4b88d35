/*
 * Moves each support of the main team to the player's steering point and fires its skill, at once
 * or through the scheduler. Without a main team nothing happens, not even the event.
 */
namespace Zentor.Battle;

/// <summary>The dispersion: every support of the player's team fires its skill from where the player steers to.</summary>
public sealed class ZEffectTriggerSupportSkill : ZEffect
{
    public static readonly ZEffectTriggerSupportSkill Default = new();

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        ZWorld world = skill.World;
        if (world.MainTeam == null)
            return;
        world.Behaviour?.OnEvent(ZWorldEvents.SupportsCalled);
        foreach (SupportPair support in world.MainTeam.Supports!)
        {
            // A support without a transform is passed over and its skill doesn't fire.
            if (support.Entity.Transform is not { } transform)
                continue;
            transform.worldPosition = world.UserControl.MoveTo;
            // The support moves now, but its skill waits for its own Duration: at time 12 with a
            // Duration of 3 it fires at 15.
            if (support.Skill.Duration > Fixed.Zero)
            {
                world.Scheduler.Add(new ZTaskTriggerSkill
                {
                    AtTime = world.Timer.Now + support.Skill.Duration,
                    Target = support.Entity,
                    Skill = support.Skill.ID,
                    DeadOrDisposeCheck = true,
                });
            }
            else
            {
                world.TriggerEntitySkill(support.Entity, support.Skill.ID);
            }
        }
    }
}
