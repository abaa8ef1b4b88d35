namespace Quorvane.Event;

/// <summary>
/// Base of all events. Each class has a fixed number, so a callback that is registered for a number knows which class it gets.
/// </summary>
public abstract class GameEventArgs(EGameEvent eventID)
{
    public EGameEvent EventID { get; protected set; } = eventID;

    /// <summary>The object that the event is about; null for none.</summary>
    public virtual object? GetMainObject() => null;

    /// <summary>Calls all callbacks that are registered for this event, then returns.</summary>
    public void SendEvent()
    {
        if (EventID != EGameEvent.NONE)
            GameEventManager.SendEvent(this);
    }
}
