/*
 * Parses the text of a piece into settings, tracks, patterns and an order of sections. Read goes
 * through the lines once: unindented lines set a value or open a pattern or section, and the
 * indented lines after these belong to the open block. Names of tracks and patterns are checked as
 * they are used, so they must be declared earlier in the text; the order is resolved at the end
 * and may name sections that come later. Mistakes are thrown as errors of the line concerned.
 */
namespace Zentor.Content.Sounds;

/// <summary>A piece of music as its source tells it.</summary>
public sealed class Score
{
    public string Name { get; }
    public string Title { get; private set; } = "";
    public double Tempo { get; private set; } = 100;
    public int StepsPerBar { get; private set; } = 16;
    /// <summary>
    /// A piece loops unless "once" gives it a fade other than zero.
    /// </summary>
    public bool Loop => Fade == 0;
    public double Fade { get; private set; }       // seconds; a piece that ends
    public double Loudness { get; private set; } = -18;
    public double LooseTime { get; private set; }
    public double LooseForce { get; private set; }
    public int VoicingLow { get; private set; } = 53;
    public int VoicingHigh { get; private set; } = 72;
    public int BassLow { get; private set; } = 28;
    public int BassHigh { get; private set; } = 45;
    /// <summary>
    /// Pitch classes, 0 for C; the default is C natural minor. The motif below holds full pitch
    /// numbers with octaves instead.
    /// </summary>
    public int[] Scale { get; private set; } = [0, 2, 3, 5, 7, 8, 10];
    public int[] Motif { get; private set; } = [];
    public double EchoSteps { get; private set; } = 3;
    public double EchoFeedback { get; private set; } = 0.4;
    public double ReverbSeconds { get; private set; } = 2;
    public Dictionary<string, Track> Tracks { get; } = [];
    /// <summary>
    /// The empty pattern "." is there from the start, so a section can play it as a rest; a piece
    /// that declares "." itself gets the error for a duplicate.
    /// </summary>
    public Dictionary<string, Pattern> Patterns { get; } = new() { ["."] = new Pattern() };
    public List<Section> Order { get; } = [];

    /// <summary>
    /// A step is a quarter of a beat: at tempo 100 it lasts 60 / 100 / 4 = 0.15 seconds.
    /// </summary>
    public double StepSeconds => 60 / Tempo / 4;
    /// <summary>
    /// A section that the order names twice counts twice.
    /// </summary>
    public int Bars => Order.Sum(section => section.Bars);

    private readonly Dictionary<string, Section> _sections = [];
    /// <summary>
    /// Only names are kept while reading, because the sections may not have been read yet.
    /// </summary>
    private string[] _order = [];

    private Score(string name) => Name = name;

    public static Score Read(string path, string instruments)
    {
        var score = new Score(Path.GetFileNameWithoutExtension(path));
        Pattern? pattern = null;
        Section? section = null;
        Line? last = null;
        foreach (Line line in Line.Read(path))
        {
            last = line;
            string word = line.Word();
            // A line without indent closes the open block, so that its first word is read as a
            // head word again.
            if (!line.Indented)
                (pattern, section) = (null, null);
            // The first word of a pattern's line names the track that plays it; the rest is split
            // into bars.
            if (pattern != null)
                pattern.Lines.Add((score.Tracks.ContainsKey(word) ? word : throw line.Error($"no track '{word}'"), SplitBars(line), line));
            else if (section != null)
                score.ReadSection(section, word, line);
            else if (word == "pattern")
                Add(score.Patterns, line.Word(), pattern = new Pattern(), line);
            else if (word == "section")
            {
                string name = line.Word();
                // The new section is stored in the local as well as in the dictionary, so the
                // indented lines that follow fill the same object.
                Add(score._sections, name, section = new Section(name, (int)line.Number(), line), line);
            }
            else
                score.ReadHead(word, line, instruments);
        }

        foreach (string name in score._order)
        {
            // An order can only come from a line, so there is a last line to blame when it names
            // an unknown section.
            section = score._sections.GetValueOrDefault(name) ?? throw last!.Error($"no section '{name}'");
            // This waits until all lines are read, since a section can collect its chords from
            // several lines. Sections that the order leaves out are not checked.
            Check(section.Chords.Count == section.Bars, section.Source, $"{section.Chords.Count} bars of chords for {section.Bars} bars");
            score.Order.Add(section);
        }

        return score;
    }

    private void ReadHead(string word, Line line, string instruments)
    {
        switch (word)
        {
            case "title": Title = line.Rest(); break;
            case "tempo": Tempo = line.Number(); break;
            // Four steps for each beat: 3 beats make a bar of 12 steps.
            case "beats": StepsPerBar = 4 * (int)line.Number(); break;
            case "once": Fade = line.Milliseconds(); break;
            case "loudness": Loudness = line.Number(); break;
            case "loose": (LooseTime, LooseForce) = (line.Milliseconds(), line.Percent()); break;
            // Words are taken from the line from left to right, so the low note must be written
            // before the high one.
            case "voicing": (VoicingLow, VoicingHigh) = (Pitch.Parse(line.Word(), line), Pitch.Parse(line.Word(), line)); break;
            case "bass": (BassLow, BassHigh) = (Pitch.Parse(line.Word(), line), Pitch.Parse(line.Word(), line)); break;
            case "scale": Scale = [.. line.Rest().Split(' ').Select(name => Pitch.Class(name, line))]; break;
            case "motif": Motif = [.. line.Rest().Split(' ').Select(name => Pitch.Parse(name, line))]; break;
            case "echo": (EchoSteps, EchoFeedback) = (line.Number(), line.Percent()); break;
            case "reverb": ReverbSeconds = line.Number(); break;
            case "order": _order = line.Rest().Split(' '); break;
            case "track":
                (string name, string instrument) = (line.Word(), Path.Combine(instruments, line.Word() + ".txt"));
                // The file is checked first, so that a wrong instrument is reported at the line of
                // the track that names it. What is left of the line then goes to the track.
                Check(File.Exists(instrument), line, $"no instrument '{Path.GetFileNameWithoutExtension(instrument)}'");
                var track = new Track(name, Recipe.ReadInstrument(instrument));
                track.Read(line);
                Add(Tracks, name, track, line);
                break;
            default: throw line.Error($"'{word}' is not known here");
        }
    }

    private static void Add<T>(Dictionary<string, T> all, string name, T one, Line line) =>
        Check(all.TryAdd(name, one), line, $"'{name}' is there twice");

    private static void Check(bool holds, Line line, string what)
    {
        if (!holds)
            throw line.Error(what);
    }

    private void ReadSection(Section section, string word, Line line)
    {
        switch (word)
        {
            case "force": section.Force = line.Glide(); break;
            case "chords":
                // Bars are appended, so a second "chords" line continues the first. Within a bar,
                // spaces separate the chords.
                foreach (string bar in SplitBars(line))
                    section.Chords.Add([.. bar.Split(' ').Select(name => Chord.Parse(name, line))]);
                break;
            case "play":
                string[] names = line.Rest().Split(' ');
                foreach (string name in names)
                    Check(Patterns.ContainsKey(name), line, $"no pattern '{name}'");
                // Each "play" line adds one more list of patterns; it does not replace the one
                // before.
                section.Plays.Add(names);
                break;
            default: throw line.Error("a section has chords, force and play");
        }
    }

    /// <summary>Bars stand between strokes; % is the bar before it once more.</summary>
    private static string[] SplitBars(Line line)
    {
        string[] bars = [.. line.Rest().Split('|').Select(bar => bar.Trim())];
        // Going from left to right lets strokes chain: "Am | % | %" becomes Am, Am, Am, because
        // the bar before has already been filled in.
        for (int i = 0; i < bars.Length; i++)
            if (bars[i] == "%")
                bars[i] = i > 0 ? bars[i - 1] : throw line.Error("no bar before this one");
        return bars;
    }
}
