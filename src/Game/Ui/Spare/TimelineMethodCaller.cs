using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>An empty listener for a <see cref="TimelineControlAdapter"/>, until a template has a real one.</summary>
public sealed class TimelineMethodCaller : Component
{
    [BoundInTemplate]
    public void OnControlTimeStart() { }

    [BoundInTemplate]
    public void OnControlTimeStop() { }

    [BoundInTemplate]
    public void SetTime(double time, double normalizedTime) { }
}
