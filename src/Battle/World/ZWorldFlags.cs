namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZWorld.Flags"/>.</summary>
public static class ZWorldFlags
{
    public const int BossDefeated = 1;

    /// <summary>Another member of the team has taken over; the picture clears it.</summary>
    public const int TeamActivationChanged = 2;

    /// <summary>No aircraft is left to take over. Cleared by a continue.</summary>
    public const int TeamDefeated = 4;

    public const int StageStarted = 8;

    /// <summary>The world only shows aircraft: no stage, map, mileage or score.</summary>
    public const int Viewer = 16;

    /// <summary>The battle is decided: no more damage, no more score.</summary>
    public const int Reacting = 32;

    public const int EngineUpdated = 64;
    public const int Disposed = 128;
    public const int MiniGame = 256;
    public const int DetermineIsDirty = 512;

    /// <summary>The picture must show an event first: the remaining frames of this update are dropped.</summary>
    public const int DiscardFrames = 1024;
}
