namespace Zentor.Battle;

public enum IntersectionType
{
    /// <summary>The lines cross in one point.</summary>
    Point = 0,

    /// <summary>Both lie on one line.</summary>
    Segment = 1,

    Empty = 2,
}
