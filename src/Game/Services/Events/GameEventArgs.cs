namespace Quorvane.Event;

/// <summary>Base of every event. Each class fixes its number, so whoever registered for a number knows what arrives.</summary>
public abstract class GameEventArgs(EGameEvent eventID)
{
    public EGameEvent EventID { get; protected set; } = eventID;

    /// <summary>What the event is about, if it is about one object.</summary>
    public virtual object? GetMainObject() => null;

    /// <summary>Calls everybody who registered for this event, then returns.</summary>
    public void SendEvent()
    {
        if (EventID != EGameEvent.NONE)
            GameEventManager.SendEvent(this);
    }
}
