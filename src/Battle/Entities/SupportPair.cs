namespace Zentor.Battle;

/// <param name="Skill">The skill that the support fires when it is called.</param>
public readonly record struct SupportPair(ZDelayedID Skill, ZEntity Entity);
