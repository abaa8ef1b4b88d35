namespace Zentor.Game.Ui;

/// <summary>Something that a timeline drives while a clip runs.</summary>
public interface ITimelineControl
{
    /// <summary>Seconds.</summary>
    double duration { get; }

    void OnControlTimeStart();

    void OnControlTimeStop();

    void SetDuration(double duration);

    void SetTime(double time);
}
