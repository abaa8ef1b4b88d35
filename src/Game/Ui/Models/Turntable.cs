using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Carries a camera rig and the object that it looks at, and turns against the rig. The scenery stays still in the picture, and the object
/// turns with the light sweeping over it.
/// </summary>
public sealed class Turntable : Component, ILateUpdated
{
    [FromTemplate] private readonly SceneObject _rig = null!;

    public void LateUpdate()
    {
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, _rig.Transform.LocalRotation);
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.Atan2(ahead.X, ahead.Z));
    }
}
