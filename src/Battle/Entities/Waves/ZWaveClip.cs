namespace Zentor.Battle;

/// <summary>Waves to choose from, once or again and again.</summary>
public sealed class ZWaveClip : SharedObject<ZWaveClip>
{
    public ZWaveProb[] WaveProbs = [];
    public bool Loop;

    public static ZWaveClip FromDesign(Design.WaveClip clip) => new()
    {
        WaveProbs = [.. clip.Waves.Select(ZWaveProb.FromDesign)],
        Loop = clip.Loop,
    };

    /// <summary>
    /// Draws a wave by weight. Always takes one random number, also with a
    /// single wave. Below a sum of 10000 the rest belongs to the last wave.
    /// </summary>
    public ZWaveProb SelectWaveProb(ZWorld world)
    {
        if (WaveProbs.Length == 0)
            return default;

        uint total = 0;
        foreach (ref readonly ZWaveProb choice in WaveProbs.AsSpan())
            total += choice.Prob;

        int drawn = world.ValueSelector.NextProb(Math.Max(VarientValueSelector.ProbMaxValue, total));
        uint sum = 0;
        foreach (ref readonly ZWaveProb choice in WaveProbs.AsSpan(0, WaveProbs.Length - 1))
        {
            sum += choice.Prob;
            if (drawn < sum)
                return choice;
        }

        return WaveProbs[^1];
    }
}
