/*
 * Turns placement data into the local or world values of an entity's transform. SetTransform draws
 * position and rotation, then takes one of two ways: plain local or world space stores the drawn
 * values as they are, while the flag combinations first add the parent's values.
 * SetExtensionTransform draws nothing and copies a named design point into the local values. Both
 * need a transform that already exists.
 */
namespace Zentor.Battle;

/// <summary>Places new entities and attaches them to their parents.</summary>
public sealed partial class ZWorld
{
    /// <summary>Draws a new entity's place and sets it. Without a parent the placement must be relative to the plane.</summary>
    public void SetTransform(ZEntity newEntity, ZEntity? parent, in ZTransformData transformData)
    {
        ZTransform transform = newEntity.Transform!;
        // Position is drawn before rotation. With the same random sequence, another order would
        // give other placements.
        FVector2 position = transformData.RndKind switch
        {
            ZTransformData.RandomKind.Position => ValueSelector.Select(transformData.Translate),
            ZTransformData.RandomKind.Distance => RandomOffset(transformData.Distance),
            _ => transformData.Translate.ConstantValue,
        };
        Fixed rotation = ValueSelector.Select(transformData.Orientation);
        ZDirection direction = transformData.Direction;
        Fixed depth = transformData.Depth;

        int origin = (int)transformData.Origin;
        // These two are compared as whole values, not tested as flags. Only local space touches
        // the link, and a null parent clears it.
        if (origin is (int)TransformOrigin.LocalSpace or (int)TransformOrigin.WorldSpace)
        {
            if (origin == (int)TransformOrigin.LocalSpace)
                transform.Parent = parent?.Transform;
            transform._localPosition = position;
            transform._localDirection = direction;
            transform._localRotation = rotation;
            transform._localDepth = depth;
            return;
        }

        ZTransform from = parent?.Transform ?? throw new ArgumentException("a relative placement has nothing to be relative to");
        // With this flag the offset is added along the plane's axes; without it LocalToWorld takes
        // the offset through the parent's transform.
        bool inPlaneAxes = (origin & (int)TransformOrigin.WorldTranslate) != 0;
        if ((origin & (int)TransformOrigin.RelativeDirection) != 0)
        {
            direction = ZUtil.Transform(direction, from.worldDirection);
            if (!inPlaneAxes)
                rotation += from.worldRotation;
        }

        if ((origin & (int)TransformOrigin.RelativePosition) != 0)
        {
            position = inPlaneAxes ? position + from.worldPosition : from.LocalToWorld(position);
            depth += from.worldDepth;
        }

        // Linked before the world values are assigned, so that those assignments meet a transform
        // that already has its parent.
        if ((origin & (int)TransformOrigin.Parent) != 0)
            transform.Parent = from;
        transform.worldPosition = position;
        transform.worldDirection = direction;
        transform._localRotation = rotation;
        transform.worldDepth = depth;
    }

    /// <summary>Puts a transform at the equipped point of that name, if the design has one.</summary>
    public static void SetExtensionTransform(ZTransform toTransform, Design.Entity entity, string s)
    {
        // Without such a point the transform keeps the values it had.
        if (entity.Extensions == null || !entity.Extensions.EquippedPoints.TryGetValue(s, out Design.FTransform? point))
            return;
        toTransform._localPosition = RawPosition(point);
        toTransform._localDepth = Fixed.FromRaw((int)point.Depth);
        toTransform._localRotation = Fixed.FromRaw((int)point.Rotation);
    }

    /// <summary>
    /// Enum.GetName gives null for an undefined value; the fallback keeps the lookup key from being
    /// null.
    /// </summary>
    private static string NameOf(Design.PlaneSlotPlace place) => Enum.GetName(place) ?? "";

    /// <summary>
    /// The design stores raw 16.16 numbers, so 98304 means 1.5.
    /// </summary>
    private static FVector2 RawPosition(Design.FTransform point) => point.Position == null
        ? FVector2.zero
        : new FVector2(Fixed.FromRaw((int)point.Position.X), Fixed.FromRaw((int)point.Position.Y));

    /// <summary>The length is drawn before the angle.</summary>
    private FVector2 RandomOffset(in VarientValue<Fixed> distance)
    {
        // Kept in a local because C# evaluates arguments from left to right, which would draw the
        // angle first.
        Fixed length = ValueSelector.Select(distance);
        return ZUtil.RadianToVector(ValueSelector.Select(VarientValue<Fixed>.MinMax(Fixed.Zero, Fixed.PI2)), length);
    }
}
