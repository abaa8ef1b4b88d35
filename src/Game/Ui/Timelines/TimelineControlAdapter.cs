/*
 * Passes the calls of a timeline's clip on as template events. SetDuration has to come first,
 * since the time event also carries the stored length.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets a template call methods while a timeline's clip runs.</summary>
public sealed class TimelineControlAdapter : Component, ITimelineControl
{
    /// <summary>Raised with the current time and the length.</summary>
    public sealed class TimelineControlEvent : TemplateEvent<double, double>;

    [FromTemplate] private readonly TemplateEvent _Start = new();
    [FromTemplate] private readonly TemplateEvent _Stop = new();
    [FromTemplate] private readonly TimelineControlEvent _SetTime = new();

    private bool _started;

    public double duration { get; private set; }

    public void SetDuration(double duration) => this.duration = duration;

    public void SetTime(double time) => _SetTime.Raise(time, duration);

    public void OnControlTimeStart()
    {
        _started = true;
        _Start.Raise();
    }

    public void OnControlTimeStop()
    {
        // The last frame can fall short of the end: with length 2 and a last time of 1.97, the
        // listeners still get 2.
        if (_started)
            _SetTime.Raise(duration, duration);
        _started = false;
        _Stop.Raise();
    }
}
