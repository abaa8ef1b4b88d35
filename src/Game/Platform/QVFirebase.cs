using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Holds the token under which this device gets push messages. A desktop has none.</summary>
public sealed class QVFirebase : Component
{
    public static QVFirebase? Instance { get; private set; }

    /// <summary>Empty until there is one.</summary>
    public string notificationToken { get; private set; } = "";

    protected override void OnStart() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }
}
