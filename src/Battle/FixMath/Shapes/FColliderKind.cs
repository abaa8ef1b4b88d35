/*
 * Tells which shape a collider's numbers describe; None, the default, describes none.
 */
namespace Zentor.Battle;

public enum FColliderKind
{
    None = 0,
    Capsule = 1,
    Circle = 2,
}
