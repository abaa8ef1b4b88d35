/*
 * Scales the start size of a group of particles. Init settles the group and notes its sizes, which
 * DealSize looks up by index.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class ParticleSizer : IEffectSizer
{
    /// <summary>Empty: all particles on its object and below.</summary>
    [FromTemplate(Optional = true)] private Particles[] m_particleSystems = [];

    private float[] m_originStartSize = [];

    protected override void Init()
    {
        if (m_particleSystems.Length == 0)
            m_particleSystems = [.. Object.AllBelow<Particles>()];
        m_originStartSize = [.. m_particleSystems.Select(particles => particles.StartSize)];
    }

    protected override void DealSize(float scale)
    {
        // ANIMATION multiplies the present size, so calls compound: 2 scaled twice by 1.5 gives
        // 4.5, otherwise 3.
        for (int i = 0; i < m_particleSystems.Length; i++)
            m_particleSystems[i].StartSize =
                (m_type == NotifyType.ANIMATION ? m_particleSystems[i].StartSize : m_originStartSize[i]) * scale;
    }
}
