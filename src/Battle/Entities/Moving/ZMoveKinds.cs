namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZMove.Kinds"/>.</summary>
public static class ZMoveKinds
{
    /// <summary>The velocity is given along the plane's axes.</summary>
    public const int WorldSpace = 1;

    /// <summary>Faster when the stage scrolls faster, never slower than usual.</summary>
    public const int AffectsByMoveRate = 2;
}
