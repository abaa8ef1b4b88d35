namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZBuff.Flags"/>.</summary>
public static class ZBuffFlags
{
    /// <summary>Ended by a cancel, so its end fires no skill.</summary>
    public const int Canceled = 1;

    /// <summary>Changes whether the owner is seen: the presentation must look again when the owner's buffs change.</summary>
    public const int VisibilityControl = 2;

    /// <summary>Has left the list of active buffs.</summary>
    public const int Removed = 4;

    /// <summary>Has been assigned at least once.</summary>
    public const int Assigned = 8;
}
