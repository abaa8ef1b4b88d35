namespace Zentor.Design;

/// <summary>
/// A helmet or a skin that the player already has comes as duskstone. Used by servers and client, so that windows promise what comes.
/// </summary>
public static class SecondOfAKind
{
    public const int Stones = 50;
}
