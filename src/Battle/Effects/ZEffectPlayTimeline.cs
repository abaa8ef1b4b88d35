/*
 * Resolves its timeline when it is built and, on each firing, starts that same asset through the
 * world's director, once for the owner and once for each target, if those kinds are set.
 */
namespace Zentor.Battle;

/// <summary>Lets a timeline move its targets.</summary>
public sealed class ZEffectPlayTimeline : ZEffect
{
    public ZTimelineAsset TimelineAsset = null!;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        ZTimelineDirector director = skill.World.TimelineDirector;
        if (tar.Kind.Any(TargetKinds.Self))
            director.Play(TimelineAsset, skill.Owner, false);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                director.Play(TimelineAsset, target, false);
        }
    }

    public static ZEffectPlayTimeline FromDesign(long id) => new() { TimelineAsset = ZTimelineAsset.FromDesign(id) };
}
