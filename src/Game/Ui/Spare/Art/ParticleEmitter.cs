using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets all particles on its object and below it burst out together.</summary>
public sealed class ParticleEmitter : IEmitter
{
    [FromTemplate] private readonly int m_emitCountMin = 1;

    /// <summary>Upper limit of the number, itself excluded. The same as the lower limit for a fixed number.</summary>
    [FromTemplate] private readonly int m_emitCountMax = 1;

    private List<Particles> _particleSystems = [];

    protected override void OnCreated() => _particleSystems = Object.AllBelow<Particles>();

    protected override void Emit()
    {
        if (m_emitCountMin < 1 || m_emitCountMax < 1)
            return;
        foreach (Particles particles in _particleSystems)
            if (particles.Exists())
                particles.Emit(m_emitCountMax > m_emitCountMin ? Random.Shared.Next(m_emitCountMin, m_emitCountMax) : m_emitCountMin);
    }
}
