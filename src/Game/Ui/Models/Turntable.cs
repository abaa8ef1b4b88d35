using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Carries a camera rig and what the rig looks at, and turns against the rig: the camera keeps its place before the scenery,
/// and it is the thing on show that turns, with the light sweeping over it.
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
