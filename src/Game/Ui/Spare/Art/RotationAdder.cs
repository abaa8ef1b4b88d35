using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Turns the object about its own axes, in degrees a second.</summary>
public sealed class RotationAdder : Mover
{
    [FromTemplate] private readonly bool m_realTimeUpdate = false;

    protected override void Move(Transform target) =>
        target.LocalRotation *= Angles.ToRotation(m_add * (m_realTimeUpdate ? Time.RealDelta : Time.Delta));
}
