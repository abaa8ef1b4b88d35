using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A chapter in the list of them all.</summary>
public sealed class ZChapterGridItemData : ZTesselGridItemData<ZChapterGridItemData>
{
    /// <summary>From 1.</summary>
    public int ChapterID { get; set => Set(ref field, value); }

    public long FirstStageID { get; set => Set(ref field, value); }

    /// <summary>The kind of its stages: a <see cref="Design.StageSubType"/>.</summary>
    public int SubType { get; set => Set(ref field, value); }

    public bool IsUnlocked { get; set => Set(ref field, value); }

    /// <summary>Maximum of points: two for each stage, one for clearing it and one for an S.</summary>
    public int TotalPoint { get; set => Set(ref field, value); }

    public int GainedPoint { get; set => Set(ref field, value); }

    /// <summary>True when each of its flights was won in the first difficulty.</summary>
    public bool IsNormalDone { get; set => Set(ref field, value); }
}
