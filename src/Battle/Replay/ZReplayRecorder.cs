using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Writes the player's own trace.</summary>
public sealed class ZReplayRecorder(int framesPerRecord) : IReplayAccessor
{
    private const int TwoMinutes = 120 * FixedTime.FramesPerSecond;

    /// <summary>Between regular samples.</summary>
    public int FramesPerRecord = framesPerRecord;

    public int CurrentFrame;
    public readonly int[] CurrentValues = new int[ZReplay.ValueKeys.Count];
    public int LastRecordFrame = -1;

    /// <summary>Called after each sample. The rivals then stand where they stood at their own samples.</summary>
    public Action? Sampled;

    /// <summary>Bits of <see cref="F"/>.</summary>
    public Int32Flags Flags = F.FORCE_RECORD_FRAME;

    public readonly ZReplay Replay = new()
    {
        DataList = PoolFactory.RentList<ZReplay.FrameData>((TwoMinutes + framesPerRecord - 1) / framesPerRecord),
    };

    public ZReplay Target => Replay;

    public void SetValue(int key, int value) => CurrentValues[key] = value;

    public int GetValue(int key) => CurrentValues[key];

    /// <summary>Takes a sample in the frame in progress, however long the last one is ago.</summary>
    public void RecordThisFrame() => Flags = Flags.Set(F.FORCE_RECORD_FRAME);

    /// <summary>Takes the last frame's sample again, with the values of now.</summary>
    public void RecordLastFrameImmediate()
    {
        CurrentFrame--;
        RecordThisFrame();
        NextFrame();
    }

    public void NextFrame()
    {
        if (Flags.TryReset(F.FORCE_RECORD_FRAME) || CurrentFrame - LastRecordFrame >= FramesPerRecord)
        {
            for (int key = 0; key < CurrentValues.Length; key++)
            {
                if (CurrentValues[key] != 0)
                    Replay.DataList!.Add(new ZReplay.FrameData(CurrentFrame, key, CurrentValues[key]));
            }

            LastRecordFrame = CurrentFrame;
            Sampled?.Invoke();
        }

        CurrentFrame++;
    }

    public void Dispose() => Replay.Dispose();

    public static class F
    {
        public const int FORCE_RECORD_FRAME = 1;
    }
}
