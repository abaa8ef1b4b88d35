namespace Zentor.Engine;

/// <summary>Makes particles on the target and below it while the clip runs.</summary>
public sealed class PlayParticles : TimelineClip
{
    protected internal override void OnStart() => Target.OrNone()?.AllBelow<Particles>().ForEach(particles => particles.Play());

    protected internal override void OnStop()
    {
        if (Length > 0)
            Target.OrNone()?.AllBelow<Particles>().ForEach(particles => particles.Stop());
    }
}
