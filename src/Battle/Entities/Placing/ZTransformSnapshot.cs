namespace Zentor.Battle;

/// <summary>A place on the plane, without a parent.</summary>
public struct ZTransformSnapshot
{
    public FVector2 Position;
    public Fixed Rotation;
    public ZDirection Direction;
    public Fixed Depth;
}
