using Zentor.Core;

namespace Zentor.Engine;

/// <summary>The phases of a frame to which engine parts and devices can add work.</summary>
public enum Phase
{
    Input,
    Tweens,
    Timelines,
    Layout,

    /// <summary>The interface and the cameras fill the lists of <see cref="Graphics"/>.</summary>
    Draw,

    /// <summary>The device draws these lists.</summary>
    Show,
}

/// <summary>
/// Runs frames: input, start steps, fixed updates, updates, due tasks and waits, tweens, timelines, late updates,
/// layout, drawing, end-of-frame waits, destroys. There is one at a time, on the thread that made it.
/// </summary>
public sealed class GameLoop : IDisposable
{
    private static readonly Dictionary<Phase, List<Action>> _steps = Enum.GetValues<Phase>()
        .ToDictionary(phase => phase, _ => new List<Action>());
    private static readonly UpdateList<IUpdated> _updates = new(component => component.Update());
    private static readonly UpdateList<ILateUpdated> _lateUpdates = new(component => component.LateUpdate());
    private static readonly UpdateList<IFixedUpdated> _fixedUpdates = new(component => component.FixedUpdate());
    private static readonly List<(ILifetime Thing, double Due)> _doomed = [];
    private static List<Component> _toStart = [];
    private static List<Component> _starting = [];

    private readonly SynchronizationContext? _before = SynchronizationContext.Current;
    private double _fixedTime;

    /// <summary>Clears everything that a former loop left, and makes the calling thread the main thread.</summary>
    public GameLoop()
    {
        Clear();
        Main = new MainThread();
        SynchronizationContext.SetSynchronizationContext(Main);
        IsPlaying = true;
        Started?.Invoke();
    }

    /// <summary>Raised when a loop begins, so that static parts of the engine reset their state.</summary>
    internal static event Action? Started;

    public static MainThread Main { get; private set; } = null!;

    /// <summary>False while all objects are being destroyed: missing services are then no error.</summary>
    public static bool IsPlaying { get; private set; }

    /// <summary>Set by <see cref="Quit"/>. The window's loop and the tools then stop.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Asks the program to end after this frame.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>Adds work to a phase of every frame, for engine parts and devices. The world's own code uses components.</summary>
    public static void Add(Phase phase, Action step) => _steps[phase].Add(step);

    public static void Remove(Phase phase, Action step) => _steps[phase].Remove(step);

    /// <summary>Runs one frame.</summary>
    public void Step(double seconds)
    {
        Time.Advance(seconds);
        Input.NextFrame();
        Pointers.Step();
        Run(Phase.Input);
        RunStarts();
        RunFixedUpdates();
        _updates.Run();
        Main.Run();
        Wait.Step();
        Main.Run();
        Tween.Step();
        Run(Phase.Tweens);
        TimelineDirector.StepAll();
        Run(Phase.Timelines);
        _lateUpdates.Run();
        UILayout.Run();
        Run(Phase.Layout);
        Interface.Paint();
        Run(Phase.Draw);
        Run(Phase.Show);
        Wait.StepFrameEnd();
        RunDestroys();
        Texture.ForgetUnseen();
    }

    public void Dispose()
    {
        Clear();
        SynchronizationContext.SetSynchronizationContext(_before);
    }

    /// <summary>
    /// Disposes the device's copy of a collected texture or mesh: finalizers run on another thread, and graphics memory may only
    /// be freed on this one.
    /// </summary>
    internal static void FreeLater(object? handle)
    {
        if (handle is IDisposable record)
            Main?.Post(static state => ((IDisposable)state!).Dispose(), record);
    }

    internal static void Register(Component component)
    {
        if (!component.Started)
            _toStart.Add(component);
        _updates.Add(component);
        _lateUpdates.Add(component);
        _fixedUpdates.Add(component);
    }

    internal static void Unregister(Component component)
    {
        _updates.Remove(component);
        _lateUpdates.Remove(component);
        _fixedUpdates.Remove(component);
    }

    internal static void DestroyLater(ILifetime thing, float delay = 0) => _doomed.Add((thing, delay <= 0 ? 0 : Time.Now + delay));

    private static void Clear()
    {
        IsPlaying = false;
        Scenes.Reset();
        Time.Reset();
        Wait.Reset();
        Tween.Reset();
        TimelineDirector.Reset();
        Pointers.Reset();
        UILayout.Reset();
        Interface.Reset();
        _toStart.Clear();
        _doomed.Clear();
        IsQuitting = false;
    }

    private static void Run(Phase phase)
    {
        List<Action> steps = _steps[phase];
        for (int i = 0; i < steps.Count; i++)
        {
            try
            {
                steps[i]();
            }
            catch (Exception error)
            {
                Log.Error(error, $"the frame's {phase} phase");
            }
        }
    }

    private static void RunStarts()
    {
        if (_toStart.Count == 0)
            return;
        (_toStart, _starting) = (_starting, _toStart);
        foreach (Component component in _starting)
            if (component is { IsRunning: true, Started: false })
                component.RunStart();
        _starting.Clear();
    }

    private void RunFixedUpdates()
    {
        _fixedTime += Time.Delta;
        for (; _fixedTime >= Time.FixedStep; _fixedTime -= Time.FixedStep)
            _fixedUpdates.Run();
    }

    private static void RunDestroys()
    {
        for (int i = 0; i < _doomed.Count; i++)
        {
            (ILifetime thing, double due) = _doomed[i];
            if (due > Time.Now)
                continue;
            _doomed.RemoveAt(i--);
            if (thing is SceneObject node)
                node.DestroyNow();
            else
                ((Component)thing).End();
        }
    }
}
