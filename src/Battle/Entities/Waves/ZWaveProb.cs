namespace Zentor.Battle;

/// <summary>A wave that may be chosen.</summary>
public struct ZWaveProb
{
    /// <summary>In ten-thousandths.</summary>
    public uint Prob;

    /// <summary>None in the choice that a clip without waves makes.</summary>
    public ZWave? Wave;

    /// <summary>Nothing is chosen after this one, in this clip or any later one: only for a stage's last wave.</summary>
    public bool Last;

    public static ZWaveProb FromDesign(Design.WaveProb choice)
    {
        ZWave wave = ZWave.FromDesign(DesignRows.Document.Waves.Row(choice.Wave, "Wave reference"), choice);
        if ((Fixed)choice.Len > Fixed.Zero)
            wave.Length = choice.Len;
        return new ZWaveProb { Prob = (uint)choice.Prob, Wave = wave, Last = choice.End };
    }
}
