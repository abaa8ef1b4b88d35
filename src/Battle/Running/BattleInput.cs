namespace Zentor.Battle;

/// <summary>The player's input to one frame.</summary>
/// <param name="Place">Where the picture has put the steered aircraft before the frame.</param>
/// <param name="MoveTo">The point to which the player steers. The next aircraft of the team takes over there.</param>
public readonly record struct BattleInput(FVector2 Place, FVector2 MoveTo);
