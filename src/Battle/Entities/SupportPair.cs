namespace Zentor.Battle;

/// <param name="Skill">What the support does when it is called.</param>
public readonly record struct SupportPair(ZDelayedID Skill, ZEntity Entity);
