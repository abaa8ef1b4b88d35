using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>The component of the first scene.</summary>
public sealed class TimerManager : Timer.Manager;

public partial class Timer
{
    /// <summary>Updates all running timers once a frame, in the order in which they were started.</summary>
    public abstract class Manager : IMonoSingleton<Manager>
    {
        private static readonly List<WeakReference<Timer>> _createdTimers = [];
        private static List<WeakReference<Timer>> _runningTimers = [];
        private static List<WeakReference<Timer>> _updatingTimers = [];
        private static int _currentRound = 1; // rises with each new running list; a timer keeps the number of its list
        private static bool _paused;

        public static Timer CreateTimer()
        {
            var timer = new Timer();
            _createdTimers.Add(timer._reference);
            return timer;
        }

        public static void DestroyTimer(ref Timer? timer)
        {
            if (timer != null)
            {
                timer.StopTimer();
                timer.ResetData();
                GameTools.Remove(_createdTimers, timer);
            }

            timer = null;
        }

        public static void StartTimer(Timer timer)
        {
            if (!HasInstance() || timer._round == _currentRound)
                return;
            timer._startFrame = Time.Frame;
            Append(timer);
        }

        public static void StopTimer(Timer timer)
        {
            if (timer._round != _currentRound)
                return;
            timer._round = 0;
            GameTools.Remove(_runningTimers, timer);
        }

        /// <summary>Stops all timers. They don't make up for the pause later.</summary>
        public static void Pause() => _paused = true;

        public static void Resume() => _paused = false;

        protected override void OnUpdate()
        {
            if (_paused || _runningTimers.Count == 0)
                return;
            (_runningTimers, _updatingTimers) = (_updatingTimers, _runningTimers);
            _currentRound++;
            float delta = Time.Delta, realDelta = Time.RealDelta;
            foreach (WeakReference<Timer> reference in _updatingTimers)
            {
                if (!reference.TryGetTarget(out Timer? timer))
                    continue;
                bool startedNow = timer._startFrame == Time.Frame;
                if (!startedNow)
                    timer.UpdateTimer(delta, realDelta);
                if ((startedNow || timer.Running) && timer._round != _currentRound)
                    Append(timer);
            }

            _updatingTimers.Clear();
        }

        protected override void Finish()
        {
            foreach (WeakReference<Timer> reference in _createdTimers.ToArray())
                if (reference.TryGetTarget(out Timer? timer))
                    DestroyTimer(ref timer);
            _createdTimers.Clear();
        }

        private static void Append(Timer timer)
        {
            timer._round = _currentRound;
            _runningTimers.Add(timer._reference);
        }
    }
}
