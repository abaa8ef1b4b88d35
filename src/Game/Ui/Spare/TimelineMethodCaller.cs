using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Hears what a <see cref="TimelineControlAdapter"/> tells and does nothing: stands in for a listener that isn't there yet.</summary>
public sealed class TimelineMethodCaller : Component
{
    [BoundInTemplate]
    public void OnControlTimeStart() { }

    [BoundInTemplate]
    public void OnControlTimeStop() { }

    [BoundInTemplate]
    public void SetTime(double time, double normalizedTime) { }
}
