namespace Zentor.Battle;

/// <param name="Position">Where the hit is shown: at the shot, or at the entity that was hit.</param>
public readonly record struct ZGotDamageArg(ZEntity Entity, ZDamage Damage, FVector2 Position);
