using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Turns on about the object's own axes, so many degrees a second.</summary>
public sealed class RotationAdder : Mover
{
    [FromTemplate] private readonly bool m_realTimeUpdate = false;

    protected override void Move(Transform target) => target.LocalRotation *= Angles.ToRotation(m_add * (m_realTimeUpdate ? Time.RealDelta : Time.Delta));
}
