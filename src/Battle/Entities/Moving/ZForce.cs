namespace Zentor.Battle;

/// <summary>Lets an entity push or pull other entities.</summary>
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

    /// <summary>Reach that buffs add.</summary>
    public Fixed BuffedForce;

    public enum Types
    {
        Directional = 0,
        Magnetic = 1,
    }

    public void ResetBuff() => BuffedForce = Fixed.Zero;
}
