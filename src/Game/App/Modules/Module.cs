using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>Base for the root objects of title screen, download, lobby and battle. Only one of them exists at a time.</summary>
public abstract class Module : Component
{
    /// <summary>Awaited while the loading panel still covers the module.</summary>
    public virtual Task OnLoad => Task.CompletedTask;

    /// <summary>Awaited before the module is destroyed.</summary>
    public virtual Task OnUnload => Task.CompletedTask;

    /// <summary>Called when the loading panel is gone and the player sees the module.</summary>
    public virtual void OnLoaded() { }
}
