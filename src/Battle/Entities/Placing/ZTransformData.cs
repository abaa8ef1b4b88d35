/*
 * Describes a placement whose offset, distance and angle may still be ranges. It is made from a
 * design row, from a snapshot or from one of four fixed facings, and RndKind records which of
 * Translate and Distance is to be drawn at random.
 */
namespace Zentor.Battle;

/// <summary>Where to place a new entity; ranges are drawn when it happens.</summary>
public struct ZTransformData
{
    public TransformOrigin Origin;
    public ZDirection Direction;
    public VarientValue<FVector2> Translate;
    public VarientValue<Fixed> Distance;

    /// <summary>In radians.</summary>
    public VarientValue<Fixed> Orientation;

    public RandomKind RndKind;
    public Fixed Depth;

    public enum RandomKind
    {
        None = 0,

        /// <summary>A random place in the range of <see cref="Translate"/>.</summary>
        Position = 1,

        /// <summary>A distance from <see cref="Distance"/>, in any direction.</summary>
        Distance = 2,
    }

    /// <summary>
    /// A missing row gives the default value: world space, facing top, nothing drawn.
    /// </summary>
    public static ZTransformData FromDesign(Design.TransformData? data)
    {
        if (data == null)
            return default;
        var result = new ZTransformData
        {
            Origin = (TransformOrigin)data.Origin,
            Direction = (ZDirection)data.Dir,
            Orientation = ZUtil.Deg2Rad(ZUtil.FromDesign(data.Rot)),
        };
        // Pos and Dist exclude each other, so at most one range is filled; with neither, RndKind
        // stays None.
        switch (data.RndCase)
        {
            case Design.TransformData.RndOneofCase.Pos:
                result.Translate = ZUtil.FromDesign(data.Pos);
                result.RndKind = RandomKind.Position;
                break;
            case Design.TransformData.RndOneofCase.Dist:
                result.Distance = ZUtil.FromDesign(data.Dist);
                result.RndKind = RandomKind.Distance;
                break;
        }

        return result;
    }

    /// <summary>
    /// A snapshot has no parent, so Origin stays WorldSpace; RndKind stays None although Translate
    /// is set, because the place is already decided.
    /// </summary>
    public static ZTransformData Create(ZTransformSnapshot sn) => new()
    {
        Direction = sn.Direction,
        Translate = sn.Position,
        Orientation = sn.Rotation,
        Depth = sn.Depth,
    };

    public static ZTransformData Top(VarientValue<FVector2> position) => Facing(ZDirection.Top, position);

    public static ZTransformData Left(VarientValue<FVector2> position) => Facing(ZDirection.Left, position);

    public static ZTransformData Down(VarientValue<FVector2> position) => Facing(ZDirection.Bottom, position);

    public static ZTransformData Right(VarientValue<FVector2> position) => Facing(ZDirection.Right, position);

    /// <summary>
    /// Marked as Position so that a range passed in is drawn; Origin stays WorldSpace and
    /// Orientation keeps its default.
    /// </summary>
    private static ZTransformData Facing(ZDirection direction, VarientValue<FVector2> position) => new()
    {
        Direction = direction,
        Translate = position,
        RndKind = RandomKind.Position,
    };
}
