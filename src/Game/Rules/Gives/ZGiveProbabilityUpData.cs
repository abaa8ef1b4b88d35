namespace Zentor.Game.Rules;

/// <summary>An aircraft with a raised probability in a draw.</summary>
public sealed record ZGiveProbabilityUpData(string Category, long DesignID, double OldWeight, double NewWeight, ZAircraftData AircraftData);
