using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Base of delayed calls. They wait on a hidden object, independent of the scenes, and then remove themselves.</summary>
public abstract class ICallHelper : ISealedBehaviourBase, IUpdateHandler
{
    private static SceneObject? _autoObj;

    private Action? _cb;

    protected float _time;

    private static SceneObject AutoObj => _autoObj.OrNone() ?? (_autoObj = GameTools.CreateUniqueGameObject("_delayCall", true));

    /// <summary>Sets the time. It has no effect once the call has begun to wait.</summary>
    public void SetTime(float time) => _time = time;

    public void OnUpdateManaged() => OnUpdate(Time.Delta, Time.RealDelta);

    protected static T Begin<T>(float time, Action call) where T : ICallHelper, new()
    {
        T helper = AutoObj.Add<T>();
        helper._cb = call;
        helper._time = time;
        helper.OnStart();
        return helper;
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);

    protected new virtual void OnStart() { }

    protected virtual void OnUpdate(float delta, float realDelta) { }

    protected void Run()
    {
        try
        {
            _cb?.Invoke();
        }
        finally
        {
            DestroyComponent(); // also after an error, which would otherwise be repeated in every frame
        }
    }
}
