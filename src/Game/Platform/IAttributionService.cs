using Zentor.Core;

namespace Zentor.Game.Platform;

/// <summary>A service that measures where players have come from.</summary>
public interface IAttributionService
{
    /// <summary>Called once, before <see cref="Start"/>.</summary>
    void Configure(AttributionSettings settings);

    void Start();

    void SetUserID(string id);

    void LogEvent(string name);

    /// <summary>Lets the service notice that the game was uninstalled.</summary>
    void SetUninstallToken(string token);
}

/// <param name="Application">The game's number or name at the service.</param>
/// <param name="Key">The game's key at the service.</param>
/// <param name="IsTest">True for test versions: the service then explains what it does.</param>
/// <param name="Tell">Takes what the service learns about the player's way here, such as a link, or why it learns nothing.</param>
public sealed record AttributionSettings(string Application, string Key, bool IsTest, Action<string> Tell)
{
    /// <summary>Milliseconds to wait for a link that was followed before the game was installed.</summary>
    public int LinkTimeout { get; init; } = 5000;
}

/// <summary>Writes to the log instead, because no such service is set up.</summary>
internal sealed class NoAttribution(string name) : IAttributionService
{
    public void Configure(AttributionSettings settings) { }

    public void Start() => Log.Info($"[{name}] Nothing is reported to anybody");

    public void SetUserID(string id) { }

    public void LogEvent(string name) { }

    public void SetUninstallToken(string token) { }
}
