using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A rod with round ends of an entity's outline, drawn in the entity's template.</summary>
public sealed class CapsuleCollider : Component
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; }

    /// <summary>With both ends.</summary>
    public float Height { get; set; }

    /// <summary>The axis along which it lies: 0 for x, 1 for y, 2 for z.</summary>
    public int Direction { get; set; }
}
