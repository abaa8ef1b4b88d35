using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Plays single timelines on its object in real time, and can blend from one into the next. Sounds and calls in the timelines are left out,
/// and nothing repeats.
/// </summary>
public abstract class ClipPlayer : Component
{
    private TimelineDirector? _previous;
    private TimelineDirector? _current;
    private float m_TransitionTime;
    private float m_ElapsedTime;

    /// <summary>Seconds until a blend is over: as long as both timelines and the transition need.</summary>
    private double _mixTime;

    public bool isAnimating => _current != null && (_current.Time < _current.Duration || m_ElapsedTime < _mixTime);

    private bool IsMixing => m_TransitionTime > 0 && m_ElapsedTime < m_TransitionTime;

    /// <param name="transitionTime">Seconds in which it blends from the previous timeline.</param>
    /// <param name="normalizedTime">Start, as a share of the timeline's length.</param>
    public virtual void PlayClip(Timeline clip, float transitionTime, float normalizedTime)
    {
        m_ElapsedTime = 0;
        m_TransitionTime = _current != null ? transitionTime : 0; // the first one has none to blend from
        (_previous, _current) = (_current, _previous ?? Object.Add<TimelineDirector>());
        _current.Manual = true;
        _current.Asset = clip;
        _current.Time = clip.Duration * Math.Max(0, normalizedTime);
        _mixTime = m_TransitionTime > 0 ? Math.Max(m_TransitionTime, Math.Max(_previous!.Duration - _previous.Time, clip.Duration)) : 0;
    }

    protected void Advance()
    {
        if (_current == null)
            return;
        m_ElapsedTime += Time.RealDelta;
        Forward(_current);
        if (_previous == null || !IsMixing)
        {
            _current.Evaluate();
            return;
        }

        Forward(_previous);
        _current.EvaluateOver(_previous, Math.Clamp(m_ElapsedTime / m_TransitionTime, 0, 1));
    }

    protected override void OnDisabled()
    {
        _previous?.DestroyComponent();
        _current?.DestroyComponent();
        _previous = _current = null;
        m_TransitionTime = m_ElapsedTime = 0;
        _mixTime = 0;
    }

    private static void Forward(TimelineDirector director) => director.Time = Math.Min(director.Duration, director.Time + Time.RealDelta);
}
