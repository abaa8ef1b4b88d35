namespace Zentor.Battle;

/// <summary>What the presentation hears of a buff.</summary>
public enum ZBuffBehaviourEvents
{
    Added = 0,
    Expired = 1,
    Hint = 2,
}
