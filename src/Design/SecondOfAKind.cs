namespace Zentor.Design;

/// <summary>
/// A helmet or a skin that the player already has comes as duskstone, and so do badges of a legend at the last star. Used by servers and
/// client, so that windows promise what comes.
/// </summary>
public static class SecondOfAKind
{
    public const int Stones = 50;

    /// <summary>With more than one, energy bought for an event that brings badges would pay for itself.</summary>
    public const int StonesForBadge = 1;
}
