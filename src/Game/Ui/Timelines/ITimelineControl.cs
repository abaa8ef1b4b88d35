namespace Zentor.Game.Ui;

/// <summary>An object that a timeline's clip drives while it runs.</summary>
public interface ITimelineControl
{
    /// <summary>Length in seconds.</summary>
    double duration { get; }

    void OnControlTimeStart();

    void OnControlTimeStop();

    void SetDuration(double duration);

    void SetTime(double time);
}
