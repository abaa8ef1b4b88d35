namespace Zentor.Battle;

/// <summary>
/// Plays a rival's recording. Distances and hit points are interpolated between two samples, other values change at once.
/// </summary>
public sealed class ZReplayPlayer(ZReplay replay) : IReplayAccessor
{
    public readonly ZReplay Replay = replay;
    public int CurrentFrame = -1;
    public int NextFrameIndex;
    public int BegFrame;
    public readonly int[] BegValues = new int[ZReplay.ValueKeys.Count];
    public int EndFrame;
    public readonly int[] EndValues = new int[ZReplay.ValueKeys.Count];

    /// <summary>Where the frame lies between the two samples, 0 to 1.</summary>
    public float Time;

    public ZReplay Target => Replay;

    public void NextFrame()
    {
        CurrentFrame++;
        while (NextFrameIndex < Replay.DataList!.Count && CurrentFrame >= EndFrame)
            NextNode(Replay.DataList);
        Time = EndFrame == BegFrame ? 1f : Math.Clamp((CurrentFrame - BegFrame) / (float)(EndFrame - BegFrame), 0f, 1f);
    }

    public int GetValue(int key) => key switch
    {
        ZReplay.ValueKeys.Mileage or ZReplay.ValueKeys.BossHP =>
            (int)MathF.Floor(Time * (EndValues[key] - (float)BegValues[key]) + BegValues[key]),
        _ => CurrentFrame < EndFrame ? BegValues[key] : EndValues[key],
    };

    public void Dispose() => Replay.Dispose();

    /// <summary>All samples of one frame together make a node.</summary>
    private void NextNode(List<ZReplay.FrameData> samples)
    {
        BegFrame = EndFrame;
        EndValues.CopyTo(BegValues, 0);
        EndFrame = samples[NextFrameIndex].Frame;
        for (; NextFrameIndex < samples.Count && samples[NextFrameIndex].Frame <= EndFrame; NextFrameIndex++)
            EndValues[samples[NextFrameIndex].Key] = samples[NextFrameIndex].Value;
    }
}
