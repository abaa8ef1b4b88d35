namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZBuff.Kinds"/>.</summary>
public static class ZBuffKinds
{
    public const int Positive = 1;
    public const int Negative = 2;

    /// <summary>A cancel leaves it in place.</summary>
    public const int Immutable = 4;

    /// <summary>Acts on the world instead of its owner.</summary>
    public const int Global = 8;
}
