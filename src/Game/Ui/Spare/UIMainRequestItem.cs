using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>An entry of a <see cref="UIMainRequestMenu"/>: its name, and pictures for its state.</summary>
public sealed class UIMainRequestItem : Component
{
    [FromTemplate] private readonly UIText _questName = null!;
    [FromTemplate] private readonly UIImage _questState1 = null!;
    [FromTemplate] private readonly UIImage _questState2 = null!;

    /// <summary>Animation of its appearance.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineDirector? _zoomInAnimation = null;

    [FromTemplate] private int _requestID;

    public UIText QuestName => _questName;

    public UIImage QuestState1 => _questState1;

    public UIImage QuestState2 => _questState2;

    public int RequestID => _requestID;

    /// <summary>True when it has an animation.</summary>
    public bool IsAnimating => _zoomInAnimation != null;

    public void Assign(int requestID) => _requestID = requestID;

    /// <summary>Does nothing: templates set what is shown.</summary>
    public void Refresh()
    {
    }

    public void PlayZoomIn() => _zoomInAnimation?.Play();
}
