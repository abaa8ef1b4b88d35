namespace Zentor.Game.Rules;

/// <summary>Values of an aircraft's six parts at one level, without components.</summary>
public readonly record struct AbilityValue(long ENGINE, long ARMOR, double FIRECONTROL, double GUN, double ROCKET, double MISSILE);
