using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>One of the requests on a <see cref="UIMainRequestMenu"/>: its name and two pictures of how it stands.</summary>
public sealed class UIMainRequestItem : Component
{
    [FromTemplate] private readonly UIText _questName = null!;
    [FromTemplate] private readonly UIImage _questState1 = null!;
    [FromTemplate] private readonly UIImage _questState2 = null!;

    /// <summary>How it comes in.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineDirector? _zoomInAnimation = null;

    [FromTemplate] private int _requestID;

    public UIText QuestName => _questName;

    public UIImage QuestState1 => _questState1;

    public UIImage QuestState2 => _questState2;

    public int RequestID => _requestID;

    /// <summary>Whether it has a way to come in.</summary>
    public bool IsAnimating => _zoomInAnimation != null;

    public void Assign(int requestID) => _requestID = requestID;

    /// <summary>Nothing changes by itself: layouts say what is seen.</summary>
    public void Refresh()
    {
    }

    public void PlayZoomIn() => _zoomInAnimation?.Play();
}
