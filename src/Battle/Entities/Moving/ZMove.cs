namespace Zentor.Battle;

/// <summary>The velocity and turning of an entity.</summary>
public sealed class ZMove : SharedObject<ZMove>, IReusable
{
    /// <summary>Per second, in the entity's own frame unless <see cref="WorldSpace"/>.</summary>
    public FVector2 VectorArg;

    /// <summary>A factor, valid while <see cref="Buffs"/> has <see cref="ZEntityBuffs.MoveSpeed"/>.</summary>
    public Fixed BuffedSpeed;

    /// <summary>Bits of <see cref="ZMoveKinds"/>.</summary>
    public Int32Flags Kinds;

    public Int32Flags Buffs;
    public ZMoveForm Form;

    /// <summary>The edges of the battle area behind which it is gone; bits of <see cref="ZBoundEdges"/>.</summary>
    public int DisposeOnOutOfEdges;

    /// <summary>The edges of the player's area from which it bounces.</summary>
    public int ReboundInnerBounds;

    public bool WorldSpace
    {
        get => Kinds.Any(ZMoveKinds.WorldSpace);
        set => Kinds = value ? Kinds.Set(ZMoveKinds.WorldSpace) : Kinds.Reset(ZMoveKinds.WorldSpace);
    }

    public void ResetBuff()
    {
        Buffs = 0;
        BuffedSpeed = Fixed.Zero;
    }

    void IReusable.Renew()
    {
        _Identifier = default;
        ResetBuff();
        VectorArg = FVector2.zero;
        Kinds = 0;
        Form = default;
        DisposeOnOutOfEdges = ReboundInnerBounds = 0;
    }
}
