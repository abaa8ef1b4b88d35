namespace Zentor.Battle;

/// <summary>The moments of an entity's life that its visual can play.</summary>
public enum ZEntityEventKind
{
    WillJoin = 0,
    Joined = 1,
    Dead = 2,
    Passive = 3,
    Debut = 4,
    Dispose = 5,
    Nothing = 6,
    Victory = 7,
}
