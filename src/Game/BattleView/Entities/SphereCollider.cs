using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A ball of an entity's outline, drawn in the entity's template.</summary>
public sealed class SphereCollider : Component
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; }
}
