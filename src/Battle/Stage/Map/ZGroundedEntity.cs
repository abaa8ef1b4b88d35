namespace Zentor.Battle;

/// <param name="Transform">Where the unit was placed.</param>
public readonly record struct ZGroundedEntity(ZTransformSnapshot Transform, ZEntity Entity);
