namespace Zentor.Battle;

/// <summary>
/// Stands in for a rival without a trace: it flies as the player does, only a little slower, by a factor drawn anew in
/// each frame. It never touches the battle, so its factors come from elsewhere than the battle's random numbers.
/// </summary>
public sealed class ZReplayFake : IReplayAccessor
{
    public readonly ZReplay Replay = new();
    public readonly IReplayAccessor FollowTo;
    public int Phase;
    public readonly int[] Values = new int[ZReplay.ValueKeys.Count];
    public int CurrentFrame = -1;
    public MinMax<float> ReductionRange;
    public int FollowLastMileage;
    public int FollowMileageRate;
    public int FollowMileageEndValue;
    public int FollowBossStartFrame;
    public int FollowBossEndFrame;
    public int FollowLastBossHP;
    public int FollowBossHPRate;

    public ZReplayFake(IReplayAccessor followTo, MinMax<float> reductionRange, int startMileage)
    {
        FollowTo = followTo;
        ReductionRange = reductionRange;
        Values[ZReplay.ValueKeys.Mileage] = startMileage;
        Values[ZReplay.ValueKeys.BossHP] = ZReplay.PERCENTAGE_RESOLUTION;
    }

    public ZReplay Target => Replay;

    public int GetValue(int key) => Values[key];

    public void SetValue(int key, int value) => Values[key] = value;

    public void NextFrame()
    {
        CurrentFrame++;
        Follow();

        int channel = Phase;
        int value = Values[channel];
        if (channel == ZReplay.ValueKeys.BossHP)
        {
            value += Reduced(FollowBossHPRate);
            if (value < 1)
            {
                Values[ZReplay.ValueKeys.Complete] = CurrentFrame;
                Enter(ZReplay.ValueKeys.Complete);
            }
        }
        else if (channel == ZReplay.ValueKeys.Mileage)
        {
            value += Reduced(FollowMileageRate);
            if (FollowBossStartFrame != 0 && FollowMileageEndValue >= value)
                Enter(ZReplay.ValueKeys.BossHP);
        }

        Values[channel] = value;
    }

    public void Dispose() => Replay.Dispose();

    /// <summary>Follows the player's speed.</summary>
    private void Follow()
    {
        int phase = FollowTo.GetValue(ZReplay.ValueKeys.Phase);
        int value = FollowTo.GetValue(phase);
        switch (phase)
        {
            case ZReplay.ValueKeys.Complete when FollowBossEndFrame == 0:
                // From now on a full boss lasts as long as the player's did.
                FollowBossEndFrame = CurrentFrame;
                FollowBossHPRate = -ZReplay.PercentageToValue(1.0 / (CurrentFrame - FollowBossStartFrame));
                break;
            case ZReplay.ValueKeys.BossHP:
                if (FollowBossStartFrame == 0)
                {
                    FollowLastBossHP = value;
                    FollowMileageEndValue = FollowTo.GetValue(ZReplay.ValueKeys.Mileage);
                    FollowBossStartFrame = CurrentFrame;
                }

                FollowBossHPRate = value - FollowLastBossHP;
                FollowLastBossHP = value;
                break;
            case ZReplay.ValueKeys.Mileage:
                if (FollowLastMileage == 0)
                    FollowLastMileage = value;
                FollowMileageRate = value - FollowLastMileage;
                FollowLastMileage = value;
                break;
        }
    }

    private void Enter(int phase) => Phase = Values[ZReplay.ValueKeys.Phase] = phase;

    // In 64 bits: one good hit on the boss is more than a 32-bit number holds here.
    private int Reduced(int rate) => rate == 0 ? 0 : (int)(long)((Fixed64)(long)rate * (Fixed64)Factor());

    private float Factor() => ReductionRange.Min + (ReductionRange.Max - ReductionRange.Min) * System.Random.Shared.NextSingle();
}
