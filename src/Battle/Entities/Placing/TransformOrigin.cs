namespace Zentor.Battle;

/// <summary>
/// How a placement refers to the parent entity. Design data has a value of its own, 14, for the last one here; tested
/// bit by bit both work.
/// </summary>
[Flags]
public enum TransformOrigin
{
    WorldSpace = 0,

    /// <summary>Attach to the parent.</summary>
    Parent = 1,

    RelativePosition = 2,
    RelativeDirection = 4,

    /// <summary>Along the plane's axes instead of the parent's.</summary>
    WorldTranslate = 8,

    RelativeWorldSpace = RelativePosition | RelativeDirection,
    RelativeWorldSpaceWithoutOrientation = RelativePosition | WorldTranslate,
    LocalSpace = Parent | RelativePosition | RelativeDirection,
}
