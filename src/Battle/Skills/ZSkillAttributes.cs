namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZSkill.Attributes"/>.</summary>
public static class ZSkillAttributes
{
    /// <summary>The skill's hits count for the conditions that look at the hits of a frame.</summary>
    public const int KNC = 1;

    /// <summary>Taken from its owner; the world drops it from its lists at the end of the frame.</summary>
    public const int Removed = 2;

    /// <summary>Checked even while its owner is inactive.</summary>
    public const int AlwaysCheck = 4;
}
