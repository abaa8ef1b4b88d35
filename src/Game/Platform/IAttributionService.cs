using Zentor.Core;

namespace Zentor.Game.Platform;

/// <summary>A service that measures where players have come from.</summary>
public interface IAttributionService
{
    void Start();

    void SetUserID(string id);

    void LogEvent(string name);

    /// <summary>Lets the service notice that the game was uninstalled.</summary>
    void SetUninstallToken(string token);
}

/// <summary>Writes to the log instead, because no such service is set up.</summary>
internal sealed class NoAttribution(string name) : IAttributionService
{
    public void Start() => Log.Info($"[{name}] Nothing is reported to anybody");

    public void SetUserID(string id) { }

    public void LogEvent(string name) { }

    public void SetUninstallToken(string token) { }
}
