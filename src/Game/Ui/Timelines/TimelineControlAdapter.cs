using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets a template bind methods to what a timeline's clip does.</summary>
public sealed class TimelineControlAdapter : Component, ITimelineControl
{
    private bool _started;

    [FromTemplate]
    public TemplateEvent Start { get; } = new();

    [FromTemplate]
    public TemplateEvent Stop { get; } = new();

    /// <summary>With the time and the whole duration.</summary>
    [FromTemplate]
    public TemplateEvent<double, double> TimeSet { get; } = new();

    public double duration { get; private set; }

    public void SetDuration(double duration) => this.duration = duration;

    public void SetTime(double time) => TimeSet.Raise(time, duration);

    public void OnControlTimeStart()
    {
        _started = true;
        Start.Raise();
    }

    public void OnControlTimeStop()
    {
        if (_started)
            TimeSet.Raise(duration, duration);
        _started = false;
        Stop.Raise();
    }
}
