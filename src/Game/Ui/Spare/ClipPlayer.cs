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

    public bool isAnimating => Remains(_current) || IsMixing;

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
    }

    private static bool Remains(TimelineDirector? director) => director != null && director.Time < director.Duration;

    private static void Forward(TimelineDirector director) => director.Time = Math.Min(director.Duration, director.Time + Time.RealDelta);
}
