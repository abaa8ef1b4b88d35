namespace Zentor.Battle;

public enum ZWorldEvents
{
    StartGame = 0,

    /// <summary>The supports fire, called by the player or by a pilot's skill.</summary>
    SupportsCalled = 1,
}
