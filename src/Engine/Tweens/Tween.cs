using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// A value on its way from what it is to a goal. Runs on game time unless told otherwise, after the frame's updates. When
/// its target is destroyed it ends silently.
/// </summary>
public abstract class Tween
{
    private static readonly List<Tween> _running = [];

    private readonly float _seconds;
    private float _elapsed;
    private float _delay;
    private bool _started;
    private bool _listed;
    private bool _realTime;
    private bool _kept;
    private int _rounds = 1;
    private bool _thereAndBack;
    private Ease _ease = Engine.Ease.OutQuad;
    private Action? _completed;
    private TaskCompletionSource? _awaited;

    protected Tween(float seconds, object? target)
    {
        _seconds = seconds;
        Target = target;
        IsActive = true;
        List();
    }

    /// <summary>The object that it changes, for <see cref="KillAll"/>.</summary>
    public object? Target { get; private set; }

    /// <summary>Until it reached its goal or was killed.</summary>
    public bool IsActive { get; private set; }

    public bool IsPaused { get; set; }

    /// <summary>Active, past its delay and not held.</summary>
    public bool IsPlaying => IsActive && !IsPaused && _delay <= 0;

    /// <summary>A value that code reads and writes.</summary>
    public static Tween To(Func<float> get, Action<float> set, float goal, float seconds, object? target = null) =>
        new Tween<float>(get, set, goal, static (from, to, share) => from + (to - from) * share, seconds, target);

    public static Tween To<T>(Func<T> get, Action<T> set, T goal, Func<T, T, float, T> mix, float seconds, object? target = null) =>
        new Tween<T>(get, set, goal, mix, seconds, target);

    /// <summary>A number that runs from one value to another, for counters.</summary>
    public static Tween Count(double from, double to, float seconds, Action<double> step, object? target = null) =>
        new Tween<double>(() => from, step, to, static (from, to, share) => share >= 1 ? to : from + (to - from) * share, seconds, target);

    public static Tween Count(long from, long to, float seconds, Action<long> step, object? target = null) =>
        Count((double)from, to, seconds, value => step(value == to ? to : (long)Math.Round(value)), target);

    /// <summary>Calls back when the time is over.</summary>
    public static Tween After(float seconds, Action call, object? target = null) =>
        Count(0d, 1, seconds, static _ => { }, target).OnComplete(call);

    /// <summary>Stops all tweens that change the object. Its values stay as they are.</summary>
    public static void KillAll(object target)
    {
        for (int i = 0; i < _running.Count; i++)
            if (_running[i].Target == target)
                _running[i].Kill();
    }

    /// <summary>Real time: goes on while the game stands still.</summary>
    public Tween Unscaled(bool unscaled = true)
    {
        _realTime = unscaled;
        return this;
    }

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    public Tween Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <param name="times">-1 for ever.</param>
    public Tween Repeat(int times = -1, bool thereAndBack = false)
    {
        _rounds = times;
        _thereAndBack = thereAndBack;
        return this;
    }

    /// <summary>May be run again after its end with <see cref="Restart"/>.</summary>
    public Tween Keep()
    {
        _kept = true;
        return this;
    }

    /// <summary>Called at the goal, not when killed.</summary>
    public Tween OnComplete(Action call)
    {
        _completed += call;
        return this;
    }

    /// <summary>Stops it at its present value. Tasks that await it go on.</summary>
    public void Kill()
    {
        if (!IsActive)
            return;
        IsActive = false;
        _awaited?.TrySetResult();
    }

    /// <summary>Goes to the goal now.</summary>
    public void Complete()
    {
        if (!IsActive)
            return;
        Begin();
        Guarded(() => Apply(_thereAndBack && _rounds % 2 == 0 ? 0 : 1));
        Finish();
    }

    /// <summary>Runs once more from its first value.</summary>
    public void Restart()
    {
        _elapsed = 0;
        IsPaused = false;
        IsActive = true;
        if (_awaited is { Task.IsCompleted: true })
            _awaited = null;
        List();
    }

    /// <summary>To await: over when the tween reached its goal or was killed.</summary>
    public Task Task
    {
        get
        {
            if (!IsActive)
                return System.Threading.Tasks.Task.CompletedTask;
            return (_awaited ??= new TaskCompletionSource()).Task;
        }
    }

    internal static void Step()
    {
        int count = _running.Count;
        if (count == 0)
            return;
        for (int i = 0; i < count; i++)
            if (_running[i].IsActive)
                _running[i].Advance();
        int kept = 0;
        for (int i = 0; i < _running.Count; i++)
        {
            Tween tween = _running[i];
            if (tween.IsActive)
                _running[kept++] = tween;
            else
                tween._listed = false;
        }

        _running.RemoveRange(kept, _running.Count - kept);
    }

    internal static void Reset() => _running.Clear();

    /// <summary>Reads where the value stands.</summary>
    protected abstract void Start();

    protected abstract void Apply(float share);

    private void List()
    {
        if (_listed)
            return;
        _listed = true;
        _running.Add(this);
    }

    private void Begin()
    {
        if (_started)
            return;
        _started = true;
        Start();
    }

    private void Advance()
    {
        if (Target is ILifetime { IsDestroyed: true })
        {
            Kill();
            return;
        }

        if (IsPaused)
            return;
        float delta = _realTime ? Time.RealDelta : Time.Delta;
        if (_delay > 0)
        {
            _delay -= delta;
            if (_delay > 0)
                return;
            delta = -_delay;
        }

        _elapsed += delta;
        try
        {
            Begin();
            float rounds = _seconds > 0 ? _elapsed / _seconds : float.PositiveInfinity;
            bool over = _rounds >= 0 && rounds >= _rounds || _seconds <= 0;
            int round = over ? Math.Max(_rounds - 1, 0) : (int)rounds;
            float share = _ease.At(over ? 1 : rounds - round);
            Apply(_thereAndBack && round % 2 == 1 ? 1 - share : share);
            if (over && IsActive)
                Finish();
        }
        catch (Exception error)
        {
            // A value that can't be set now can't be set in the next frame either.
            Log.Error(error, $"a tween of {Target}");
            Kill();
        }
    }

    private void Finish()
    {
        IsActive = false;
        Action? completed = _completed;
        if (!_kept)
            _completed = null;
        if (completed != null)
            Guarded(completed);
        _awaited?.TrySetResult();
    }

    private void Guarded(Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            Log.Error(error, $"the end of a tween of {Target}");
        }
    }
}

internal sealed class Tween<T>(Func<T> get, Action<T> set, T goal, Func<T, T, float, T> mix, float seconds, object? target)
    : Tween(seconds, target)
{
    private T _from = default!;

    protected override void Start() => _from = get();

    protected override void Apply(float share) => set(mix(_from, goal, share));
}
