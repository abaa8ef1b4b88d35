namespace Zentor.Battle;

/// <summary>A wave that may be chosen.</summary>
public struct ZWaveProb
{
    /// <summary>In ten-thousandths.</summary>
    public uint Prob;

    /// <summary>Null for a clip without waves.</summary>
    public ZWave? Wave;

    /// <summary>After this wave neither this clip nor a later one sends another: only for a stage's last wave.</summary>
    public bool Last;

    public static ZWaveProb FromDesign(Design.WaveProb choice)
    {
        ZWave wave = ZWave.FromDesign(DesignRows.Document.Waves.Row(choice.Wave, "Wave reference"), choice);
        if ((Fixed)choice.Len > Fixed.Zero)
            wave.Length = choice.Len;
        uint weight = (uint)Math.Clamp(choice.Prob, 0, 1_000_000); // a sum beyond the range couldn't be drawn from
        return new ZWaveProb { Prob = weight, Wave = wave, Last = choice.End };
    }
}
