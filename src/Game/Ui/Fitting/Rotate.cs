using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Turns its object about the vertical axis, 100 degrees a second.</summary>
public sealed class Rotate : Component, IUpdated
{
    private Vector3 angle;

    public void Update()
    {
        angle.Y += 100 * Time.Delta;
        Transform.LocalAngles = angle;
    }

    protected override void OnStart() => angle = Transform.LocalAngles;
}
