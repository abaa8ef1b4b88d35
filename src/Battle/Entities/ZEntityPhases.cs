namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZEntity.Phases"/>: how far an entity's life has come.</summary>
public static class ZEntityPhases
{
    public const int None = 0;

    /// <summary>Goes away at the end of the frame.</summary>
    public const int WillDispose = 2;

    public const int Disposed = 4;
    public const int Dead = 8;

    /// <summary>The buffs must be applied anew.</summary>
    public const int BuffIsDirty = 16;

    public const int BuffHasExpired = 32;

    /// <summary>Has been hit in this frame.</summary>
    public const int DetermineIsDirty = 64;

    /// <summary>Leaves the battle without an explosion or other effect in the picture.</summary>
    public const int IgnoreDisposeEvent = 128;

    public const int SkillsHasRemoved = 256;

    /// <summary>Follows a path; the player's steering leaves it alone.</summary>
    public const int TimelinePlaying = 512;

    /// <summary>Set by the picture once the entity is in place.</summary>
    public const int Joined = 1024;

    /// <summary>Carried, and set free instead of lost when its carrier goes.</summary>
    public const int Escapable = 2048;

    public const int Inactive = 4096;

    /// <summary>The picture must refresh the hit-point bar, and clears this.</summary>
    public const int RefreshHUD = 8192;

    /// <summary>Stands on the map and scrolls with it.</summary>
    public const int Grounded = 16384;

    /// <summary>Dies at the next death step.</summary>
    public const int DeferDeath = 32768;
}
