namespace Zentor.Battle;

/// <summary>The battle's clock: whole frames of 1/32 second.</summary>
public sealed class FixedTime : SharedObject<FixedTime>
{
    public const int FramesPerSecond = 32;

    private const int RawFrame = fixmath.fix16_one / FramesPerSecond;

    public static readonly Fixed FrameDuration = Fixed.FromRaw(RawFrame);

    /// <summary>Frames begun so far.</summary>
    public int CurLogicalFrame;

    /// <summary>Frames that the elapsed battle time covered when it was last synchronised.</summary>
    public int ElapsedSyncFrames;

    /// <summary>Multiplied as whole numbers, which stays exact for nine hours.</summary>
    public Fixed Now => Fixed.FromRaw(CurLogicalFrame * RawFrame);

    public void IncFrame() => CurLogicalFrame++;

    /// <summary>Takes the total battle time and returns the frames owed since the last call.</summary>
    public int SyncTime(float time)
    {
        int frames = (int)MathF.Floor(time * FramesPerSecond);
        int owed = frames - ElapsedSyncFrames;
        ElapsedSyncFrames = frames;
        return owed;
    }
}
