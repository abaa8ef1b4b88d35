using Zentor.Core;

namespace Zentor.Game.Services;

/// <summary>
/// Counts game time or real time up to an interval, once or repeatedly. Create it by <see cref="Manager.CreateTimer"/> and keep the
/// reference: a timer that is only in the manager's list is collected and never called.
/// </summary>
public sealed partial class Timer : UserData
{
    private readonly WeakReference<Timer> _reference;
    private int _startFrame;
    private int _round; // number of the running list that holds this timer
    private Action<Timer, int>? _callback;
    private float _currentTime;

    private Timer() => _reference = new WeakReference<Timer>(this);

    /// <summary>Seconds.</summary>
    public float Interval { get; private set; }

    public bool AutoReset { get; private set; }

    public bool Running { get; private set; }

    public bool Pasuing { get; private set; }

    public bool IsRealTime { get; private set; }

    /// <param name="time">Seconds; below 0 keeps the last interval.</param>
    /// <param name="callback">Called with the number of intervals that have passed: more than one after a long frame.</param>
    /// <param name="restart">True to start from 0 instead of from the time counted so far.</param>
    public void StartTimer(float time, bool repeat, Action<Timer, int>? callback, bool restart = true)
    {
        if (time >= 0)
            Interval = time;
        if (restart)
            _currentTime = 0;
        _callback = callback;
        AutoReset = repeat;
        Running = true;
        Pasuing = false;
        Manager.StartTimer(this);
    }

    public void StopTimer()
    {
        Running = false;
        Manager.StopTimer(this);
    }

    public void Pause() => Pasuing = true;

    public void Resume() => Pasuing = false;

    public void SetTimerRealtime(bool isRealTime) => IsRealTime = isRealTime;

    public void ResetAll()
    {
        Interval = 0;
        AutoReset = false;
        Running = false;
        IsRealTime = false;
        _callback = null;
        _currentTime = 0;
    }

    private void UpdateTimer(float delta, float realDelta)
    {
        if (Pasuing || !Running)
            return;
        _currentTime += IsRealTime ? realDelta : delta;
        if (_currentTime < Interval)
            return;

        int count = 1;
        if (!AutoReset)
        {
            StopTimer();
        }
        else if (Interval > 0)
        {
            count = (int)(_currentTime / Interval);
            _currentTime %= Interval;
        }

        try
        {
            _callback?.Invoke(this, count);
        }
        catch (Exception error)
        {
            Log.Error(error, "a timer's callback"); // the timers after it are still updated
        }
    }
}
