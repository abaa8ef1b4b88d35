namespace Zentor.Content.Sounds;

/// <summary>A part of the band: an instrument, its place in the mix and its sends.</summary>
public sealed class Track(string name, Recipe instrument)
{
    public string Name => name;
    public Recipe Instrument => instrument;
    public double Level { get; private set; } = -12; // loudness while it plays, against the whole piece
    public double Pan { get; private set; }
    public double Reverb { get; private set; }
    public double Echo { get; private set; }
    public double Duck { get; private set; }         // dB that it gives way to each kick
    public bool Tight { get; private set; }          // drums and bass stay closer to the beat
    public int Octave { get; private set; }

    public void Read(Line line)
    {
        while (!line.AtEnd)
        {
            switch (line.Word())
            {
                case "level": Level = line.Number(); break;
                case "pan": Pan = line.Percent(); break;
                case "reverb": Reverb = line.Percent(); break;
                case "echo": Echo = line.Percent(); break;
                case "duck": Duck = line.Number(); break;
                case "octave": Octave = (int)line.Number(); break;
                case "tight": Tight = true; break;
                default: throw line.Error("a track has level, pan, reverb, echo, duck, octave and tight");
            }
        }
    }
}
