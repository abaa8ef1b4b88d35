namespace Zentor.Battle;

/// <summary>Bits that tell the world at which moment of a frame a skill must be checked.</summary>
public static class TriggerKind
{
    /// <summary>Checked only when the skill is called.</summary>
    public const int Passive = 0;

    /// <summary>Every frame.</summary>
    public const int Timing = 1;

    /// <summary>When entities die.</summary>
    public const int Dead = 2;

    /// <summary>When entities are disposed.</summary>
    public const int Dispose = 4;

    /// <summary>When hits are recorded.</summary>
    public const int Determine = 8;
}
