using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A chapter in the list of them all.</summary>
public sealed class ZChapterGridItemData : DirtyControlData
{
    private int _chapterID, _subType, _totalPoint, _gainedPoint;
    private long _firstStageID;
    private bool _isUnlocked;
    private Action<ZChapterGridItemData>? _onClick;

    /// <summary>From 1.</summary>
    public int ChapterID { get => _chapterID; set => Set(ref _chapterID, value); }

    public long FirstStageID { get => _firstStageID; set => Set(ref _firstStageID, value); }

    /// <summary>The kind of its stages: a <see cref="Design.StageSubType"/>.</summary>
    public int SubType { get => _subType; set => Set(ref _subType, value); }

    public bool IsUnlocked { get => _isUnlocked; set => Set(ref _isUnlocked, value); }

    /// <summary>Two for each stage: one for clearing it, one for its S.</summary>
    public int TotalPoint { get => _totalPoint; set => Set(ref _totalPoint, value); }

    public int GainedPoint { get => _gainedPoint; set => Set(ref _gainedPoint, value); }

    public Action<ZChapterGridItemData>? OnClick { get => _onClick; set => Set(ref _onClick, value); }
}
