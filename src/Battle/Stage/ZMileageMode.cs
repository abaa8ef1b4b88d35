namespace Zentor.Battle;

public enum ZMileageMode
{
    /// <summary>A distance to cover.</summary>
    Limited = 0,

    /// <summary>Endless.</summary>
    Unlimited = 1,
}
