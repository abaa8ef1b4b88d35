namespace Zentor.Battle;

/// <summary>Events of a buff that the picture shows.</summary>
public enum ZBuffBehaviourEvents
{
    Added = 0,
    Expired = 1,
    Hint = 2,
}
