using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Moves the object along its own axes, in units a second.</summary>
public sealed class PositionAdder : Mover
{
    [FromTemplate] private readonly bool m_realTimeUpdate = false;

    protected override void Move(Transform target) =>
        target.LocalPosition += Vector3.Transform(m_add * (m_realTimeUpdate ? Time.RealDelta : Time.Delta), target.LocalRotation);
}
