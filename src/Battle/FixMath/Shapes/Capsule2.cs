/*
 * Holds a segment and a radius in single precision.
 */
namespace Zentor.Battle;

/// <inheritdoc cref="FCapsule2"/>
public struct Capsule2(Segment2 segment, float radius)
{
    public Segment2 Segment = segment;
    public float Radius = radius;
}
