namespace Zentor.Game.Services;

/// <summary>An event without a class of its own, as for the change of the day or the entry of a PVP page.</summary>
public sealed class ZentorEventArgs(EGameEvent gameEvent, string data) : GameEventArgs(gameEvent)
{
    public ZentorEventArgs(EGameEvent gameEvent) : this(gameEvent, "") { }

    public string Data { get; } = data;
}
