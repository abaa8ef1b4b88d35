namespace Zentor.Battle;

/// <param name="Cost">The price of flying on after a defeat.</param>
public readonly record struct ZStageContinueInfo(int Cost);
