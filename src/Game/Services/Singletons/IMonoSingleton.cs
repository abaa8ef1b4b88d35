using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Base of services that are components, one object for each type. Order of the calls: <see cref="Init"/> when it is created,
/// <see cref="LateInit"/> two frames later, when all services of its scene exist, <see cref="OnStart"/> and then <see cref="OnUpdate"/>
/// with the next update, <see cref="Finish"/> when it is destroyed.
/// </summary>
public abstract class IMonoSingleton<T> : ISealedBehaviourBase, IUpdateHandler where T : IMonoSingleton<T>
{
    private static T? _instance;

    /// <summary>The service. Null, with an error in the log, when it doesn't exist.</summary>
    public static T? Instance
    {
        get
        {
            if (_instance.OrNone() is not { } instance)
            {
                Log.Error($"{typeof(T).FullName} not found");
                return null;
            }

            instance.OnGetInstance();
            return instance;
        }
    }

    public bool Started { get; private set; }

    public bool Inited { get; private set; }

    public static bool HasInstance() => _instance.Exists();

    public void Release(bool destroyGameobject)
    {
        if (ReferenceEquals(_instance, this))
        {
            try
            {
                Finish();
            }
            finally
            {
                _instance = null;
            }
        }

        if (destroyGameobject)
            Object.Destroy();
    }

    public void OnUpdateManaged()
    {
        if (!Inited)
            return;
        if (!Started)
        {
            Started = true;
            OnStart();
        }

        OnUpdate();
    }

    protected sealed override void OnCreated()
    {
        if (!RegisterInstance((T)this))
        {
            Duplicated();
            DestroyComponent();
            return;
        }

        Init();
        WaitFrames.Begin(2, () =>
        {
            LateInit();
            Inited = true;
        });
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);

    protected sealed override void OnDestroyed() => Release(false);

    /// <summary>Called when the service is created. Other services of the same scene may not exist yet.</summary>
    protected virtual void Init() { }

    protected virtual void LateInit() { }

    protected virtual void Finish() { }

    /// <summary>Called once, just before the first <see cref="OnUpdate"/>. This isn't the engine's start step.</summary>
    protected new virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnGetInstance() { }

    /// <summary>Called when another object of this type exists already, before this one is destroyed.</summary>
    protected virtual void Duplicated() { }

    protected virtual bool RegisterInstance(T obj)
    {
        if (_instance.Exists())
            return false;
        _instance = obj;
        return true;
    }
}
