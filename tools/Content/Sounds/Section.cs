namespace Zentor.Content.Sounds;

public sealed class Section(string name, int bars, Line source)
{
    public string Name => name;
    public int Bars => bars;
    public Line Source => source;
    public List<Chord[]> Chords { get; } = []; // for each bar
    public List<string[]> Plays { get; } = [];
    public Glide Force { get; set; } = 80;     // how hard the band plays, in percent, from the first to the last bar
}
