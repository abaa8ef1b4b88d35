namespace Zentor.Game.Services;

/// <summary>An event that needs no class of its own: the day changed, a PVP page was entered.</summary>
public sealed class ZentorEventArgs(EGameEvent gameEvent, string data) : GameEventArgs(gameEvent)
{
    public ZentorEventArgs(EGameEvent gameEvent) : this(gameEvent, "") { }

    public string Data { get; } = data;
}
