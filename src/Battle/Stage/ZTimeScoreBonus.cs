namespace Zentor.Battle;

/// <summary>Points for every second that a victory comes before <paramref name="Duration"/>.</summary>
public readonly record struct ZTimeScoreBonus(Fixed Duration, Fixed64 ValuePerSeconds);
