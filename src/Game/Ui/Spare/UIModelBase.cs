/*
 * Passes the component's life cycle on to empty hooks and logs the object's name when it is
 * created and destroyed. The engine's methods are sealed here, so subclasses override the hooks
 * and can't skip the logging.
 */
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of components that stand on a model shown in the interface.</summary>
public abstract class UIModelBase : Component
{
    protected virtual void OnModelAwake() { }

    protected virtual void OnModelEnable() { }

    protected virtual void OnModelDisable() { }

    protected virtual void OnModelDestroy() { }

    protected sealed override void OnCreated()
    {
        Log.Info($"UI Model {Object.Name} awaked");
        OnModelAwake();
    }

    protected sealed override void OnEnabled() => OnModelEnable();

    protected sealed override void OnDisabled() => OnModelDisable();

    protected sealed override void OnDestroyed()
    {
        Log.Info($"UI Model {Object.Name} destroyed");
        OnModelDestroy();
    }
}
