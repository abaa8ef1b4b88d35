/*
 * Converts a map unit's row into its id and a fixed place, with the one stored angle expressed as
 * a facing plus a rotation.
 */
namespace Zentor.Battle;

/// <summary>A unit that stands on the map.</summary>
public struct ZGroundedUnitInfo
{
    public int UnitID;
    public ZTransformSnapshot Transform;

    public static ZGroundedUnitInfo FromDesign(Design.MapUnit unit)
    {
        // May be null: angle and depth then become 0. Both are stored as raw fixed-point bits,
        // hence FromRaw.
        Design.FTransform? place = unit.Position;
        (ZDirection direction, Fixed rotation) = ZUtil.RadianToDirectionRadian(Fixed.FromRaw((int)(place?.Rotation ?? 0)));
        return new ZGroundedUnitInfo
        {
            UnitID = (int)unit.Unit,
            Transform = new ZTransformSnapshot
            {
                Position = ZUtil.FromDesign(place?.Position),
                Depth = Fixed.FromRaw((int)(place?.Depth ?? 0)),
                Direction = direction,
                Rotation = rotation,
            },
        };
    }
}
