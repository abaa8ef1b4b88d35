namespace Zentor.Game.Rules;

/// <summary>What the six parts of an aircraft give at one level, without components.</summary>
public readonly record struct AbilityValue(long ENGINE, long ARMOR, double FIRECONTROL, double GUN, double ROCKET, double MISSILE);
