using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Turns its object about the world's vertical axis, 100 degrees a second.</summary>
public sealed class Rotate : Component, IUpdated
{
    private Vector3 angle;

    public void Update()
    {
        angle.Y += 100 * Time.Delta;
        Transform.Rotation = Angles.ToRotation(angle);
    }

    protected override void OnStart() => angle = Angles.FromRotation(Transform.Rotation);
}
