/*
 * Copies the entity's world position and rotation onto this object in OnUpdateManaged, for which
 * it is registered with UpdateManager only while enabled. It destroys its own object once the
 * visual or its entity is gone or the entity is disposed.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Marks the entity's position in the battle's last frame, without the movement that the picture adds.</summary>
public sealed class ZEntityVisualCollider : Component, IUpdateHandler
{
    [FromTemplate]
    public ZEntityBehaviour Behaviour { get; set; } = null!;

    public void OnUpdateManaged()
    {
        if (Behaviour.OrNone()?.Entity is not { Disposed: false, Transform: { } place })
        {
            Object.Destroy();
            return;
        }

        FVector2 at = place.worldPosition;
        Transform.Position = new Vector3(at.x, place.worldDepth, at.y);
        Transform.Rotation = ZEntityBehaviour.Facing(place.worldOrientedRotation);
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
