namespace Zentor.Battle;

/// <summary>Everything within a radius of a segment.</summary>
public struct FCapsule2(FSegment2 segment, Fixed radius)
{
    public FSegment2 Segment = segment;
    public Fixed Radius = radius;
}
