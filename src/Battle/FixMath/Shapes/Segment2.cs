/*
 * Holds a segment in single precision, with its ends worked out from centre, direction and extent.
 * Nothing keeps the fields in step after construction.
 */
using System.Numerics;

namespace Zentor.Battle;

/// <inheritdoc cref="FSegment2"/>
public struct Segment2
{
    public Vector2 P0;
    public Vector2 P1;
    public Vector2 Center;
    public Vector2 Direction;
    public float Extent;

    public Segment2(Vector2 center, Vector2 direction, float extent)
    {
        Center = center;
        Direction = direction;
        Extent = extent;
        Vector2 half = direction * extent;
        P0 = center - half;
        P1 = center + half;
    }
}
