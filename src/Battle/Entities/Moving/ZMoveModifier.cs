namespace Zentor.Battle;

/// <summary>Forces and other influences on an entity's velocity.</summary>
public sealed class ZMoveModifier : SharedObject<ZMoveModifier>, IReusable
{
    /// <summary>Bits of <see cref="ZMoveModifierAttributes"/>.</summary>
    public Int32Flags Attribute;

    /// <summary>Added to the velocity in every frame, once for each force layer that the entity is in.</summary>
    public FVector2 Arg;

    /// <summary>The speed at which <see cref="Arg"/> stops adding.</summary>
    public Fixed ArgLimit;

    /// <summary>The layers whose forces act on the entity.</summary>
    public int ForceLayers;

    void IReusable.Renew()
    {
        _Identifier = default;
        Attribute = 0;
        Arg = FVector2.zero;
        ArgLimit = Fixed.Zero;
        ForceLayers = 0;
    }
}
