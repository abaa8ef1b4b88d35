/*
 * Turns design messages into the battle's own value types. The overloads build on each other:
 * ranges, circles and colliders convert their points through the vector overloads, where a missing
 * vector becomes the default one.
 */
namespace Zentor.Battle;

/// <summary>Design values as the battle reckons with them. A whole number that stands for a length or a place is raw fixed-point.</summary>
public static partial class ZUtil
{
    /// <summary>
    /// A missing number and one with neither case set both end in the default value.
    /// </summary>
    public static VarientValue<Fixed> FromDesign(Design.VarientNumber? number) => number?.ValueCase switch
    {
        Design.VarientNumber.ValueOneofCase.Ranged => VarientValue<Fixed>.MinMax(number.Ranged.Min, number.Ranged.Max),
        Design.VarientNumber.ValueOneofCase.Const => VarientValue<Fixed>.Constant(number.Const),
        _ => default,
    };

    public static VarientValue<FVector2> FromDesign(Design.VarientVector2? vector) => vector?.ValueCase switch
    {
        Design.VarientVector2.ValueOneofCase.Ranged => FromDesign(vector.Ranged),
        Design.VarientVector2.ValueOneofCase.Const => FromDesign(vector.Const),
        _ => default(VarientValue<FVector2>),
    };

    public static MinMax<FVector2> FromDesign(Design.RangedVector2? range) => new(FromDesign(range?.Min), FromDesign(range?.Max));

    /// <summary>
    /// Hands the numbers on as they are, whereas the FVector2 overload below reads them as raw
    /// fixed-point.
    /// </summary>
    public static FVector2 FromDesign(Design.Vector2? v) => v == null ? default : new(v.X, v.Y);

    public static FVector2 FromDesign(Design.FVector2? v) => v == null ? default : new(Fixed.FromRaw((int)v.X), Fixed.FromRaw((int)v.Y));

    /// <summary>
    /// The circle itself must not be null, though its origin may be.
    /// </summary>
    public static FCircle2 FromDesign(Design.FCircle circle) => new(FromDesign(circle.Origin), Fixed.FromRaw((int)circle.Radius));

    /// <summary>
    /// The kind is cast by number, so both enums must number their kinds alike. R and E are copied
    /// as whole numbers, without a detour through Fixed.
    /// </summary>
    public static FCollider FromDesign(Design.FCollider collider)
    {
        FVector2 p1 = FromDesign(collider.P1), p2 = FromDesign(collider.P2);
        return new FCollider
        {
            Kind = (FColliderKind)collider.K,
            x1 = p1.x.RawValue,
            y1 = p1.y.RawValue,
            x2 = p2.x.RawValue,
            y2 = p2.y.RawValue,
            r = (int)collider.R,
            e = (int)collider.E,
        };
    }
}
