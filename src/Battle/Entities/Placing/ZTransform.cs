namespace Zentor.Battle;

/// <summary>
/// Where an entity is on the battle plane, on its own or relative to a parent. There are three frames: the entity's own
/// ("forward", in which it looks along +y), its parent's ("local") and the plane ("world").
/// </summary>
public sealed class ZTransform : SharedObject<ZTransform>
{
    public ZTransform? Parent;
    public ZDirection _localDirection;

    /// <summary>On top of the facing. 0 is exact and free: no sine is evaluated.</summary>
    public Fixed _localRotation;

    public FVector2 _localPosition;
    public Fixed _localDepth;

    public FVector2 localPosition
    {
        get => _localPosition;
        set => _localPosition = value;
    }

    public FVector2 worldPosition
    {
        get => Parent == null ? _localPosition : Parent.LocalToWorld(_localPosition);
        set => _localPosition = Parent == null ? value : Parent.WorldToLocal(value);
    }

    public ZDirection worldDirection
    {
        get => Parent == null ? _localDirection : ZUtil.Transform(_localDirection, Parent.worldDirection);
        set => _localDirection = Parent == null ? value : ZUtil.WorldToLocal(value, Parent.worldDirection);
    }

    public Fixed worldRotation
    {
        get => Parent == null ? _localRotation : _localRotation + Parent.worldRotation;
        set => _localRotation = Parent == null ? value : value - Parent.worldRotation;
    }

    public float worldDepth
    {
        get => Parent == null ? _localDepth : _localDepth + (Fixed)Parent.worldDepth;
        set => _localDepth = Parent == null ? value : value - Parent.worldDepth;
    }

    /// <summary>Facing and rotation as one angle.</summary>
    public Fixed localOrientedRotation => ZUtil.Transform(_localDirection, _localRotation);

    /// <inheritdoc cref="localOrientedRotation"/>
    public Fixed worldOrientedRotation => ZUtil.Transform(worldDirection, worldRotation);

    /// <summary>Counter-clockwise.</summary>
    public static FVector2 Rotate(FVector2 v, Fixed angle)
    {
        Fixed sin = Fixed.Sin(angle), cos = Fixed.Cos(angle);
        return new(v.x * cos - v.y * sin, v.x * sin + v.y * cos);
    }

    // ---- Vectors

    public FVector2 ForwardToLocal(FVector2 v)
    {
        v = ZUtil.Transform(v, _localDirection);
        return _localRotation == Fixed.Zero ? v : Rotate(v, _localRotation);
    }

    public FVector2 LocalToForward(FVector2 v)
    {
        v = ZUtil.Transform(v, (ZDirection)(-(int)_localDirection & 3));
        return _localRotation == Fixed.Zero ? v : Rotate(v, -_localRotation);
    }

    public FVector2 ForwardToWorld(FVector2 v)
    {
        for (ZTransform? frame = this; frame != null; frame = frame.Parent)
            v = frame.ForwardToLocal(v);
        return v;
    }

    public FVector2 WorldToForward(FVector2 v) => LocalToForward(Parent == null ? v : Parent.WorldToForward(v));

    // ---- Points

    public FVector2 LocalToWorld(FVector2 p)
    {
        for (ZTransform? frame = this; frame != null; frame = frame.Parent)
            p = frame.ForwardToLocal(p) + frame._localPosition;
        return p;
    }

    public FVector2 WorldToLocal(FVector2 p) => LocalToForward((Parent == null ? p : Parent.WorldToLocal(p)) - _localPosition);

    /// <summary>A shape in the entity's own frame as contacts are tested.</summary>
    public NativeCollider LocalToWorld(in FCollider shape)
    {
        switch (shape.Kind)
        {
            case FColliderKind.Circle:
                FCircle2 circle = shape;
                return new Circle2(LocalToWorld(circle.Origin), circle.Radius);
            case FColliderKind.Capsule:
                FCapsule2 capsule = shape;
                return new Capsule2(
                    new Segment2(LocalToWorld(capsule.Segment.Center), ForwardToWorld(capsule.Segment.Direction), capsule.Segment.Extent),
                    capsule.Radius);
            default:
                return default;
        }
    }

    /// <inheritdoc cref="IReusable.Renew"/>
    internal void Renew()
    {
        _Identifier = default;
        Parent = null;
        _localDirection = default;
        _localRotation = Fixed.Zero;
        _localPosition = FVector2.zero;
        _localDepth = Fixed.Zero;
    }

    public void MoveForward(FVector2 v) => _localPosition += ForwardToLocal(v);

    /// <param name="worldStay">Keeps the place on the plane; otherwise the local coordinates stay and mean another place.</param>
    public void RemoveFromParent(bool worldStay)
    {
        if (worldStay)
        {
            FVector2 position = worldPosition;
            ZDirection direction = worldDirection;
            Fixed rotation = worldRotation, depth = worldDepth;
            _localPosition = position;
            _localDirection = direction;
            _localRotation = rotation;
            _localDepth = depth;
        }

        Parent = null;
    }
}
