namespace Zentor.Game.Services;

/// <summary>
/// Base of services that are plain objects: created at the first use, kept until the process ends. <see cref="Init"/> runs within the
/// constructor, <see cref="LateInit"/> two frames later.
/// </summary>
public abstract class ISingleton<T> where T : ISingleton<T>, new()
{
    private static T? _instance;

    protected ISingleton()
    {
        if (!RegisterInstance((T)this))
        {
            Duplicated();
            return;
        }

        Init();
        WaitFrames.Begin(2, () =>
        {
            LateInit();
            Inited = true;
        });
    }

    public static T Instance => _instance ?? new T();

    public bool Inited { get; private set; }

    public static bool HasInstance() => _instance != null;

    public void Release()
    {
        if (!ReferenceEquals(_instance, this))
            return;
        Finish();
        _instance = null;
    }

    protected virtual void Init() { }

    protected virtual void LateInit() { }

    protected virtual void Finish() { }

    protected virtual void Duplicated() { }

    protected virtual bool RegisterInstance(T obj)
    {
        if (_instance != null)
            return false;
        _instance = obj;
        return true;
    }
}
