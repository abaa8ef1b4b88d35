namespace Zentor.Game.Services;

// Events for windows, badges and unlocked systems.

public sealed class ZentorEventResourceChangedArgs() : GameEventArgs(EGameEvent.RESOURCE_CHANGED);

public sealed class ZentorEventWindowOpenedArgs(string windowName) : GameEventArgs(EGameEvent.WINDOW_OPENED)
{
    public string WindowName { get; } = windowName;
}

public sealed class ZentorEventWindowClosedArgs(string windowName, bool invokeOnFocus) : GameEventArgs(EGameEvent.WINDOW_CLOSED)
{
    public string WindowName { get; } = windowName;

    public bool InvokeOnFocus { get; } = invokeOnFocus;
}

public sealed class ZentorStageItemUnlockedEvent() : GameEventArgs(EGameEvent.STAGE_ITEM_UNLOCKED);

public sealed class ZentorHighlightEvent(string nodeName) : GameEventArgs(EGameEvent.HIGH_LIGHT_CHECK)
{
    public string NodeName { get; } = nodeName;
}

/// <summary>For three events: a system was unlocked, its unlocking was shown to the end, and an item of a system was unlocked.</summary>
public sealed class ZentorSystemUnlockedEvent(EGameEvent gameEvent, long id) : GameEventArgs(gameEvent)
{
    public long SystemID { get; } = id;
}
