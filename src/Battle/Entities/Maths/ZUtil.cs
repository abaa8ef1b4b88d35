/*
 * Gathers stateless helpers for flags, facings, angles, value ranges and the cleanup of lists. An
 * angle becomes a vector in two steps: Split takes off the whole quarter turns as a facing, then
 * ToVector turns the up vector by that facing exactly and rotates it only by what is left. Thus
 * angles on an axis give vectors without rotation error. The cleanup methods share the predicates
 * held in static fields and change the lists in place.
 */
using System.Numerics;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Small conversions that the whole battle shares.</summary>
public static partial class ZUtil
{
    private static readonly Fixed _quarterTurn = Fixed.HalfPI;
    private static readonly Fixed _threeQuarterTurn = Fixed.PI + Fixed.HalfPI;

    private static readonly Predicate<ZEntity> _isDisposed = entity => entity.Disposed;
    private static readonly Predicate<ZBuff> _hasDisposedOwner = buff => buff.Owner.Disposed;
    private static readonly Predicate<ZSkill> _skillHasDisposedOwner = skill => skill.Owner.Disposed;
    private static readonly Predicate<ZSkill> _isRemoved = skill => skill.Attributes.Any(ZSkillAttributes.Removed);

    /// <summary>
    /// One common bit is enough, so a flag of 0 gives false. For value 5 and flag 3 the result is
    /// true, as bit 1 is shared.
    /// </summary>
    public static bool AnyFlag(int value, int flag) => (value & flag) != 0;
    public static bool AnyFlag(long value, long flag) => (value & flag) != 0;
    /// <summary>
    /// Looks for a wanted bit that is missing, so a flag of 0 gives true. For value 5 and flag 3
    /// bit 2 is missing and the result is false.
    /// </summary>
    public static bool AllFlag(int value, int flag) => (flag & ~value) == 0;
    public static bool AllFlag(long value, long flag) => (flag & ~value) == 0;
    public static int SetFlag(int value, int flag) => value | flag;
    public static int ResetFlag(int value, int flag) => value & ~flag;
    public static int SwitchFlag(int value, int flag) => value ^ flag;

    /// <summary>From the scene to the battle plane.</summary>
    public static Vector2 WorldToLocal(Vector3 v) => new(v.X, v.Z);

    /// <summary>From the battle plane to the scene.</summary>
    public static Vector3 LocalToWorld(Vector2 v) => new(v.X, 0, v.Y);

    /// <summary>Turns by quarter turns; exact.</summary>
    public static FVector2 Transform(FVector2 v, ZDirection dir) => dir switch
    {
        ZDirection.Left => new(-v.y, v.x),
        ZDirection.Bottom => new(-v.x, -v.y),
        ZDirection.Right => new(v.y, -v.x),
        _ => v,
    };

    /// <summary>
    /// Adds quarter turns; the mask wraps the sum, so 3 + 2 gives 1. This needs the facings to be
    /// numbered 0 to 3 in turning order.
    /// </summary>
    public static ZDirection Transform(ZDirection dir, ZDirection relativeToDir) => (ZDirection)(((int)dir + (int)relativeToDir) & 3);

    /// <summary>
    /// Undoes the addition above. The mask also wraps negative differences: 0 - 1 gives 3.
    /// </summary>
    public static ZDirection WorldToLocal(ZDirection worldDir, ZDirection localDir) => (ZDirection)(((int)worldDir - (int)localDir) & 3);

    /// <summary>Facing and further rotation as one angle.</summary>
    public static Fixed Transform(ZDirection dir, Fixed orient) => dir switch
    {
        ZDirection.Right => orient - Fixed.HalfPI,
        ZDirection.Bottom => orient + Fixed.PI,
        ZDirection.Left => orient + Fixed.HalfPI,
        _ => orient,
    };

    /// <summary>Folds an angle into one turn.</summary>
    public static Fixed RepeatRadian(Fixed rad) => Fixed.Repeat(rad, Fixed.PI2);

    /// <summary>Splits an angle into a facing and the rest within the quarter turn.</summary>
    public static (ZDirection Direction, Fixed Radian) RadianToDirectionRadian(Fixed angle) =>
        Split(angle, Fixed.PI2, _quarterTurn, Fixed.PI, _threeQuarterTurn);

    /// <summary>Splits an angle in degrees; the rest is in radians.</summary>
    public static (ZDirection Direction, Fixed Radian) DegreeToDirectionRadian(Fixed angle)
    {
        (ZDirection direction, Fixed rest) = Split(angle, 360, 90, 180, 270);
        // Only the rest is converted, after the split in whole degrees, so 90 degrees give exactly
        // Left and 0.
        return (direction, rest * Fixed.Deg2Rad);
    }

    public static FVector2 RadianToVector(Fixed angle, Fixed length) => ToVector(RadianToDirectionRadian(angle), length);

    public static FVector2 DegreeToVector(Fixed angle, Fixed length) => ToVector(DegreeToDirectionRadian(angle), length);

    public static VarientValue<Fixed> Multiply(VarientValue<Fixed> val, Fixed t)
    {
        val.RangedValue = new(val.RangedValue.Min * t, val.RangedValue.Max * t);
        return val;
    }

    public static VarientValue<Fixed> Deg2Rad(VarientValue<Fixed> val) => Multiply(val, Fixed.Deg2Rad);

    /// <summary>
    /// Entities that stay keep their order, and a null list is passed over. Don't call it inside a
    /// foreach over the same list, which would throw at its next step.
    /// </summary>
    public static void CleanupDisposed(List<ZEntity>? entities) => entities?.RemoveAll(_isDisposed);

    /// <summary>Drops the buffs of owners that are gone.</summary>
    public static void CleanupDisposed(List<ZBuff>? buffs) => buffs?.RemoveAll(_hasDisposedOwner);

    /// <summary>Drops the skills of owners that are gone.</summary>
    public static void CleanupDisposed(List<ZSkill>? skills) => skills?.RemoveAll(_skillHasDisposedOwner);

    /// <summary>
    /// Goes by the skill's own Removed flag, whatever the state of its owner.
    /// </summary>
    public static void CleanupRemoved(List<ZSkill>? skills) => skills?.RemoveAll(_isRemoved);

    /// <summary>
    /// A null reference is left alone, so a second call does nothing.
    /// </summary>
    public static void DisposeAndSetDefault<T>(ref T? obj)
        where T : class, IDisposable
    {
        obj?.Dispose();
        obj = null;
    }

    public static void ReturnAndSetDefault<T>(ref List<T>? list)
    {
        // After this the pool may hand the list out again, so no other holder may go on using it.
        PoolFactory.Return(list);
        list = null;
    }

    private static (ZDirection, Fixed) Split(Fixed angle, Fixed turn, Fixed quarter, Fixed half, Fixed threeQuarters)
    {
        // An angle of -90 degrees becomes 360 - 90 = 270, that is Right with a rest of 0. An angle
        // of -360 becomes 360 here, which is why the check for a full turn must come second.
        if (angle < Fixed.Zero)
            angle = turn - Fixed.Abs(angle) % turn;
        if (angle >= turn)
            angle %= turn;
        // A boundary belongs to the facing that starts there: 90 degrees are Left with 0 left
        // over, 100 are Left with 10.
        return angle < quarter ? (ZDirection.Top, angle)
            : angle < half ? (ZDirection.Left, angle - quarter)
            : angle < threeQuarters ? (ZDirection.Bottom, angle - half)
            : (ZDirection.Right, angle - threeQuarters);
    }

    private static FVector2 ToVector((ZDirection Direction, Fixed Radian) angle, Fixed length)
    {
        FVector2 unit = Transform(FVector2.up, angle.Direction);
        // Skipping the rotation at 0 keeps the vector exact: 90 degrees and length 5 give (-5, 0).
        return (angle.Radian == Fixed.Zero ? unit : ZTransform.Rotate(unit, angle.Radian)) * length;
    }
}
