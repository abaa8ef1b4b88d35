namespace Zentor.Game.Rules;

/// <summary>One aircraft that a draw brings more often than others of its kind.</summary>
public sealed record ZGiveProbabilityUpData(string Category, long DesignID, double OldWeight, double NewWeight, ZAircraftData AircraftData);
