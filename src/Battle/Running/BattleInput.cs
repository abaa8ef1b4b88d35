namespace Zentor.Battle;

/// <summary>What a frame takes from outside.</summary>
/// <param name="Place">Where the steered aircraft was put before the frame.</param>
/// <param name="MoveTo">Where the player wants to be: there the next aircraft takes over.</param>
public readonly record struct BattleInput(FVector2 Place, FVector2 MoveTo);
