/*
 * Starting the clip plays the particles found below its target, and stopping it stops the same
 * list.
 */
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Plays all particles below its target while the clip runs.</summary>
public sealed class PlayableParticleControllerAsset : TimelineClip
{
    private List<Particles>? _particles;

    public bool Emitter { get; set; } = true;

    protected override void OnStart()
    {
        // Searched only once: a target missing at the first start leaves the list empty for later
        // starts too.
        _particles ??= Target.OrNone()?.AllBelow<Particles>(includeInactive: true) ?? [];
        Switch(true);
    }

    protected override void OnStop() => Switch(false);

    private void Switch(bool on)
    {
        if (!Emitter)
            return;
        foreach (Particles particles in _particles!)
        {
            // The list outlives single runs, so some may be destroyed by now.
            if (!particles.Exists())
                continue;
            if (on)
                particles.Play();
            else
                particles.Stop();
        }
    }
}
