/*
 * Plays all particles at or below the selected effect, then holds the selection for LifeTime
 * seconds before its disposal destroys a copy.
 */
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

public sealed class ZEntityBehaviourPlayParticles : ZEntityBehaviourComponentSelector<Particles>
{
    public float LifeTime { get; set; } = 1;

    /// <summary>
    /// Matches the wait in Play, so the visual outlasts its particles.
    /// </summary>
    public override Fixed Length => LifeTime;

    public override void OnEvent(ZWorldBehaviour world) => Play(world).Forget();

    private async Task Play(ZWorldBehaviour world)
    {
        using ZEntityBehaviourSelection<Particles> selection = Select(world);
        foreach (Particles particles in selection.Asset.Object.AllBelow<Particles>())
            particles.Play();
        await Wait.Seconds(LifeTime, world.Destroyed);
    }
}
