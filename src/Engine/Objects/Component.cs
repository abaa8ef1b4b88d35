using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// One behaviour of a scene object. Steps, each called by the engine: created (once, at the first activation), enabled, start
/// (once, before the first update), disabled, destroyed. To be called every frame, implement <see cref="IUpdated"/>,
/// <see cref="ILateUpdated"/> or <see cref="IFixedUpdated"/>.
/// </summary>
public abstract class Component : ILifetime
{
    private bool _enabled = true;
    private bool _created;
    private bool _running;
    private CancellationTokenSource? _life;
    private CancellationTokenSource? _activity;

    public SceneObject Object { get; private set; } = null!;

    public Transform Transform => Object.Transform;

    public RectTransform Rect => Object.Rect;

    public bool IsDestroyed { get; private set; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (Object != null)
                FollowSwitches();
        }
    }

    /// <summary>Between the enabled and the disabled step.</summary>
    public bool IsRunning => _running;

    /// <summary>Cancelled when the component is destroyed.</summary>
    public CancellationToken Destroyed => IsDestroyed ? new CancellationToken(true) : (_life ??= new CancellationTokenSource()).Token;

    /// <summary>Cancelled at the next disabled step: for work that should end when its object is hidden.</summary>
    public CancellationToken Disabled => !_running ? new CancellationToken(true) : (_activity ??= new CancellationTokenSource()).Token;

    internal bool Started { get; set; }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Destroys this component alone, at the end of the frame.</summary>
    public void DestroyComponent() => GameLoop.DestroyLater(this);

    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    protected virtual void OnStart() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    public override string ToString() => $"{GetType().Name} of {Object?.Name ?? "no object"}";

    internal void Attach(SceneObject owner)
    {
        if (Object != null)
            throw new InvalidOperationException($"{this} cannot move to {owner.Name}");
        Object = owner;
    }

    /// <summary>Enables or disables the component after a change of its own switch or its object's.</summary>
    internal void FollowSwitches()
    {
        bool run = _enabled && Object.ActiveInHierarchy && !IsDestroyed;
        if (Object.ActiveInHierarchy && !_created && !IsDestroyed)
        {
            _created = true;
            Guard(static component => component.OnCreated(), nameof(OnCreated));
            run = _enabled && Object.ActiveInHierarchy && !IsDestroyed; // the step may have hidden its own object
        }

        if (run == _running)
            return;
        _running = run;
        if (run)
        {
            Guard(static component => component.OnEnabled(), nameof(OnEnabled));
            if (_running)
                GameLoop.Register(this);
        }
        else
        {
            Disable();
        }
    }

    internal void RunStart()
    {
        Started = true;
        Guard(static component => component.OnStart(), nameof(OnStart));
    }

    /// <summary>Called by the object or by the loop when the frame is over.</summary>
    internal void End()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        if (_running)
        {
            _running = false;
            Disable();
        }

        Cancel(_life);
        if (_created)
            Guard(static component => component.OnDestroyed(), nameof(OnDestroyed));
        Object.Remove(this);
    }

    private void Disable()
    {
        GameLoop.Unregister(this);
        Cancel(_activity);
        _activity = null;
        Guard(static component => component.OnDisabled(), nameof(OnDisabled));
    }

    /// <summary>Cancels the component's tasks. They continue within this call and may throw, which is logged here.</summary>
    private void Cancel(CancellationTokenSource? source)
    {
        try
        {
            source?.Cancel();
        }
        catch (AggregateException error)
        {
            Log.Error(error, $"{this}, the end of its work");
        }
    }

    /// <summary>
    /// Runs a step and logs its exception, so that the frame and the other components go on. Pass a static function: no delegate
    /// is then allocated for objects that come and go all the time.
    /// </summary>
    private void Guard(Action<Component> step, string name)
    {
        try
        {
            step(this);
        }
        catch (Exception error)
        {
            Log.Error(error, $"{this}, {name}");
        }
    }
}
