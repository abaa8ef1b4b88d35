namespace Zentor.Game.BattleView;

/// <summary>A part of a timeline that repeats, in seconds.</summary>
/// <param name="Begin">Where playing starts.</param>
/// <param name="Offset">Where the repeated part starts.</param>
public record struct SegmentF(float Begin, float Offset, float Length);
