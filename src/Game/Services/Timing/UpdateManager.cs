using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Called once a frame.</summary>
public interface IUpdateHandler
{
    void OnUpdateManaged();
}

/// <summary>Called once a frame, after all updates.</summary>
public interface ILateUpdateHandler
{
    void OnLateUpdateManaged();
}

/// <summary>Called once for each fixed step.</summary>
public interface IFixedUpdateHandler
{
    void OnFixedUpdateManaged();
}

/// <summary>
/// Calls the registered handlers in each frame, in the order of registration. It must be the first component of the first scene: handlers
/// that are enabled before it aren't called. One that throws is logged, and the others are still called.
/// </summary>
public sealed class UpdateManager : Component, IUpdated, ILateUpdated, IFixedUpdated
{
    private static UpdateManager? _instance;

    // An event replaces its whole list at each change, so a running loop keeps the old list and makes no garbage.
    private event Action? _update;
    private event Action? _lateUpdate;
    private event Action? _fixedUpdate;

    public static UpdateManager? Instance => _instance.OrNone();

    public static void Add(object register)
    {
        if (Ready(register) is not { } manager)
            return;
        if (register is IUpdateHandler update)
            manager._update += update.OnUpdateManaged;
        if (register is ILateUpdateHandler lateUpdate)
            manager._lateUpdate += lateUpdate.OnLateUpdateManaged;
        if (register is IFixedUpdateHandler fixedUpdate)
            manager._fixedUpdate += fixedUpdate.OnFixedUpdateManaged;
    }

    public static void Remove(object register)
    {
        if (Ready(register) is not { } manager)
            return;
        if (register is IUpdateHandler update)
            manager._update -= update.OnUpdateManaged;
        if (register is ILateUpdateHandler lateUpdate)
            manager._lateUpdate -= lateUpdate.OnLateUpdateManaged;
        if (register is IFixedUpdateHandler fixedUpdate)
            manager._fixedUpdate -= fixedUpdate.OnFixedUpdateManaged;
    }

    public void Update() => Call(_update);

    public void LateUpdate() => Call(_lateUpdate);

    public void FixedUpdate() => Call(_fixedUpdate);

    protected override void OnCreated()
    {
        if (Instance == null)
            _instance = this;
        else
            DestroyComponent();
    }

    protected override void OnDestroyed()
    {
        if (_instance == this)
            _instance = null;
    }

    private static void Call(Action? handlers)
    {
        foreach (Action handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception error)
            {
                Log.Error(error, $"{handler.Target} fails in {handler.Method.Name}");
            }
        }
    }

    private static UpdateManager? Ready(object register)
    {
        if (Instance is { } manager)
            return manager;
        if (GameTools.IsPlaying())
            Log.Error($"UpdateManager is not ready: {register}");
        return null;
    }
}
