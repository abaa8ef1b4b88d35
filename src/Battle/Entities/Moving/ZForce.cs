namespace Zentor.Battle;

/// <summary>Makes an entity push or pull others.</summary>
public sealed class ZForce : SharedObject<ZForce>
{
    /// <summary>The layers on which it acts.</summary>
    public int Layer;

    public Types Type;
    public int Mask;

    /// <summary>The push along the plane's axes; of a magnetic force x is the reach.</summary>
    public FVector2 VectorArg;

    /// <summary>Strength of a magnetic pull: a range goes from the reach (Min) to the source (Max).</summary>
    public VarientValue<Fixed> Intensity;

    /// <summary>What buffs add to the reach.</summary>
    public Fixed BuffedForce;

    public enum Types
    {
        Directional = 0,
        Magnetic = 1,
    }

    public void ResetBuff() => BuffedForce = Fixed.Zero;
}
