namespace Zentor.Battle;

/// <summary>Settings of steering and picture that the battle configuration carries along.</summary>
public struct ZDebugSettings
{
    public bool FixedY;
    public float FixedYPosition;

    /// <summary>Seconds in which the steered aircraft catches up with the finger.</summary>
    public float MoveSmooth;

    public float PauseDelay;
    public int Quality;
}
