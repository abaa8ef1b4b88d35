using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The battle's own clock. It follows real time, stands still while the battle is frozen, and plays the battle's timelines, so that they
/// stop with it.
/// </summary>
public sealed class ZWorldTimeManager : Component, IZSubSystemController
{
    /// <summary>
    /// The most battle seconds that pass in one picture: four frames. After a hitch the battle loses time instead of jumping ahead.
    /// </summary>
    public const float c_MaxDeltaPerFrame = 0.125f;

    private const float Never = float.MinValue;

    private readonly List<Playable> m_Playables = [];
    private readonly List<Playable> m_InitialPlayables = [];
    private readonly List<IZSubSystemListener> m_Listeners = new(32);

    // A double: a float would lose precision with the hours that the program runs, and a flight could not be repeated exactly.
    private double m_LastSyncRealTime = Never;

    public enum WrapMode
    {
        /// <summary>Plays to the end, or repeats if the director itself loops.</summary>
        Default = 0,
        SegmentLoop = 1,
    }

    public enum UpdateMode
    {
        Default = 0,

        /// <summary>Runs faster while the ground scrolls faster.</summary>
        MoveRate = 1,
    }

    public float TimeScale { get; set; } = 1;

    /// <summary>Battle seconds; the lowest number before the first evaluation.</summary>
    public float Now { get; private set; } = Never;

    /// <summary>Battle seconds that the last evaluation added.</summary>
    public float DeltaTime { get; private set; }

    public bool Paused { get; private set; }

    public IZWorldTimeProvider? MoveRateProvider { get; set; }

    public void Pause()
    {
        Paused = true;
        for (int i = 0; i < m_Listeners.Count; i++)
            m_Listeners[i].OnSubSystemPause();
    }

    public void Resume()
    {
        Paused = false;
        if (m_LastSyncRealTime != Never)
            m_LastSyncRealTime = Time.RealNow;
        for (int i = 0; i < m_Listeners.Count; i++)
            m_Listeners[i].OnSubSystemResume();
    }

    /// <param name="targets">Bits of <see cref="Targets"/>.</param>
    public void Evaluate(Int32Flags targets)
    {
        using Attachment _ = Attach();
        if (targets.Any(Targets.TIMER) && !Tick())
            return;
        if (targets.Any(Targets.ANIMATIONS))
            Animate();
    }

    /// <summary>Plays from the beginning, starting with the next evaluation.</summary>
    /// <param name="complete">Completed when the director stops, for whatever reason.</param>
    public void Play(TimelineDirector director, UpdateMode update, TaskCompletionSource? complete = null) =>
        Queue(director, playable => playable with { Update = update, Complete = complete });

    public void Play(TimelineDirector director, TimelineWrap wrap, UpdateMode update, TaskCompletionSource? complete = null)
    {
        Play(director, update, complete);
        director.Wrap = wrap;
    }

    public void Play(TimelineDirector director, Timeline asset, TimelineWrap wrap, UpdateMode update, TaskCompletionSource? complete = null)
    {
        Play(director, wrap, update, complete);
        director.Asset = asset;
    }

    public Task PlayAwaitable(TimelineDirector director)
    {
        var complete = new TaskCompletionSource();
        Play(director, UpdateMode.Default, complete);
        return complete.Task;
    }

    public Task PlayAwaitable(TimelineDirector director, TimelineWrap wrap)
    {
        var complete = new TaskCompletionSource();
        Play(director, wrap, UpdateMode.Default, complete);
        return complete.Task;
    }

    public Task PlayAwaitable(TimelineDirector director, Timeline asset, TimelineWrap wrap)
    {
        var complete = new TaskCompletionSource();
        Play(director, asset, wrap, UpdateMode.Default, complete);
        return complete.Task;
    }

    public void PlaySegment(TimelineDirector director, WrapMode wrap, SegmentF segment) =>
        Queue(director,
            playable => playable.Director == null ? playable with { Wrap = wrap, Segment = segment } : playable with { Complete = null });

    /// <summary>Stops a timeline that plays. One that waits for its first evaluation still starts.</summary>
    public void Stop(TimelineDirector director)
    {
        int index = m_Playables.FindIndex(playable => playable.Director == director);
        if (index < 0)
            return;
        using Attachment _ = Attach();
        Playable stopped = m_Playables[index];
        m_Playables.RemoveAt(index);
        stopped.Complete?.TrySetResult();
        director.OrNone()?.Stop();
    }

    public void ResetAll()
    {
        using Attachment _ = Attach();
        if (m_LastSyncRealTime != Never)
            m_LastSyncRealTime = Time.RealNow;
        Playable[] all = [.. m_Playables, .. m_InitialPlayables]; // with those that never started, or their awaiters would wait for ever
        m_Playables.Clear();
        m_InitialPlayables.Clear();
        foreach (Playable playable in all)
        {
            playable.Complete?.TrySetResult();
            playable.Director.OrNone()?.Stop();
        }
    }

    public void Register(IZSubSystemListener listener) => m_Listeners.Add(listener);

    public void UnRegister(IZSubSystemListener listener) => m_Listeners.Remove(listener);

    protected override void OnDisabled() => ResetAll();

    /// <returns>True when time has passed.</returns>
    private bool Tick()
    {
        double real = Time.RealNow;
        bool first = m_LastSyncRealTime == Never;
        var passed = (float)(real - m_LastSyncRealTime);
        m_LastSyncRealTime = real;
        DeltaTime = 0;
        if (first)
            Now = 0;
        if (first || Paused)
            return false;
        DeltaTime = MathF.Min(c_MaxDeltaPerFrame, passed * TimeScale);
        Now += DeltaTime;
        return true;
    }

    private void Animate()
    {
        if (!Paused && m_Playables.Count > 0)
        {
            float moved = MoveRateProvider?.NextDelta(DeltaTime) ?? DeltaTime;
            for (int i = 0; i < m_Playables.Count; i++)
                if (m_Playables[i].Director.Exists())
                    Advance(m_Playables[i], m_Playables[i].Update == UpdateMode.MoveRate ? moved : DeltaTime);
            DropFinished();
        }

        for (int i = 0; i < m_InitialPlayables.Count; i++)
        {
            Playable playable = m_InitialPlayables[i];
            if (!playable.Director.Exists())
            {
                playable.Complete?.TrySetResult();
                continue;
            }

            playable.Director.Stop();
            playable.Director.Time = playable.Segment.Begin;
            playable.Director.Play();
            playable.Director.Evaluate();
            m_Playables.Add(playable);
        }

        m_InitialPlayables.Clear();
    }

    private static void Advance(in Playable playable, float delta)
    {
        TimelineDirector director = playable.Director!;
        SegmentF segment = playable.Segment;
        if (playable.Wrap == WrapMode.SegmentLoop && director.Time + delta >= segment.Offset + segment.Length)
        {
            director.Time = (director.Time + delta - segment.Offset) % segment.Length + segment.Offset;
            director.Evaluate();
            return;
        }

        director.Step(delta);
    }

    private void DropFinished()
    {
        List<Playable>? finished = null;
        for (int i = 0; i < m_Playables.Count; i++)
        {
            Playable playable = m_Playables[i];
            if (playable.Director.Exists() && playable.Director.IsPlaying)
                continue;
            (finished ??= PoolFactory.RentList<Playable>()).Add(playable);
            m_Playables.RemoveAt(i--);
        }

        if (finished == null)
            return;
        foreach (Playable playable in finished)
            playable.Complete?.TrySetResult();
        PoolFactory.Return(finished);
    }

    /// <summary>Starts the timeline with the next evaluation. A second request in the same frame replaces the first.</summary>
    private void Queue(TimelineDirector director, Func<Playable, Playable> change)
    {
        using Attachment _ = Attach();
        Stop(director);
        int index = m_InitialPlayables.FindIndex(playable => playable.Director == director);
        if (index < 0)
        {
            m_InitialPlayables.Add(change(default) with { Director = director });
        }
        else
        {
            Playable waiting = m_InitialPlayables[index];
            m_InitialPlayables[index] = change(waiting);
            waiting.Complete?.TrySetResult();
        }

        director.Manual = true;
    }

    /// <summary>Makes this the current clock of <see cref="ZSubSystem"/> until the outermost call ends, so that clips find it.</summary>
    private Attachment Attach()
    {
        bool isOutermost = ZSubSystem.Current != this;
        ZSubSystem.Attach(this);
        return new Attachment(isOutermost ? this : null);
    }

    /// <summary>Parts of the clock that an evaluation moves.</summary>
    public static class Targets
    {
        public const int TIMER = 1;
        public const int ANIMATIONS = 2;
    }

    private readonly ref struct Attachment(ZWorldTimeManager? clock)
    {
        public void Dispose()
        {
            if (clock != null)
                ZSubSystem.Detach(clock);
        }
    }

    private readonly record struct Playable(
        WrapMode Wrap, UpdateMode Update, TimelineDirector? Director, TaskCompletionSource? Complete, SegmentF Segment);
}
