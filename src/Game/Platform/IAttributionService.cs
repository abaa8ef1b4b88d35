using Zentor.Core;

namespace Zentor.Game.Platform;

/// <summary>A company that measures where players come from.</summary>
public interface IAttributionService
{
    void Start();

    void SetUserID(string id);

    void LogEvent(string name);

    /// <summary>Lets the company notice that the game was removed.</summary>
    void SetUninstallToken(string token);
}

/// <summary>Tells the log instead: there is no contract with anybody.</summary>
internal sealed class NoAttribution(string name) : IAttributionService
{
    public void Start() => Log.Info($"[{name}] Nothing is reported to anybody");

    public void SetUserID(string id) { }

    public void LogEvent(string name) { }

    public void SetUninstallToken(string token) { }
}
