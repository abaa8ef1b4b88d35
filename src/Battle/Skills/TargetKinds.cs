namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZTargets.Kind"/>.</summary>
public static class TargetKinds
{
    public const int None = 0;
    public const int Transform = 2;
    public const int Transforms = 4;
    public const int Entities = 8;

    /// <summary>The target is the skill's owner.</summary>
    public const int Self = 16;

    /// <summary>The lists were rented for this set alone.</summary>
    public const int PoolReturnRequired = 1024;
}
