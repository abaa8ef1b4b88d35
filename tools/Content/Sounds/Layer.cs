/*
 * Holds the settings of one sound source, read from a line of words: first the wave, then fields
 * in any order, each followed by its values. Read loops over the fields, and ReadField takes as
 * many words as each one needs. Fields left out keep the defaults below, and a field given twice
 * keeps its last values. Percentages are stored as shares and milliseconds as seconds.
 */
namespace Zentor.Content.Sounds;

/// <summary>One oscillator or noise source with its envelope and filter.</summary>
public sealed class Layer
{
    public Wave Wave { get; private init; }
    /// <summary>
    /// A plain number converts to a Glide that stays at that value.
    /// </summary>
    public Glide Ratio { get; private set; } = 1;      // times the note's frequency
    public Glide? Pitch { get; private set; }          // Hz; the note is then ignored
    public double Duty { get; private set; } = 0.5;
    public double FmRatio { get; private set; }
    public Glide FmIndex { get; private set; } = 0;
    public int Voices { get; private set; } = 1;
    public double Detune { get; private set; }         // cents from the middle to the outermost voice
    public double Width { get; private set; }
    public double Attack { get; private set; } = 0.002;
    public double Decay { get; private set; } = 0.1;   // seconds to fall by 60 dB
    public double Sustain { get; private set; }
    public double Release { get; private set; }
    public bool Struck { get; private set; }           // fades by itself, whatever the note's length
    /// <summary>
    /// Stays None, which filters nothing, unless the line has low, high or band.
    /// </summary>
    public Pass Pass { get; private set; }
    public Glide Cutoff { get; private set; } = 1000;
    public double Resonance { get; private set; } = 0.7;
    public double Follow { get; private set; }         // share of the note's height that the filter goes along with
    public double VibratoRate { get; private set; }
    public double VibratoCents { get; private set; }
    public double VibratoDelay { get; private set; }
    public double TremoloRate { get; private set; }
    public double TremoloDepth { get; private set; }
    public double Slide { get; private set; }          // seconds from the last note's pitch to this one's
    public double Gain { get; private set; } = 1;
    public double Pan { get; private set; }
    /// <summary>
    /// Effect.Render counts this into the tail, so that a late layer isn't cut off.
    /// </summary>
    public double At { get; private set; }
    public bool Once { get; private set; }             // only with the first note of an effect

    public static Layer Read(Line line)
    {
        if (!Enum.TryParse(line.Word(), true, out Wave wave))
            throw line.Error("a layer starts with sine, triangle, saw, pulse or noise");
        var layer = new Layer { Wave = wave };
        while (!line.AtEnd)
            layer.ReadField(line, line.Word());
        return layer;
    }

    private void ReadField(Line line, string field)
    {
        switch (field)
        {
            case "ratio": Ratio = line.Glide(); break;
            case "pitch": Pitch = line.Glide(); break;
            case "duty": Duty = line.Percent(); break;
            // Tuple parts are read from left to right, so their order is the order of the words:
            // "fm 2 3>1:50" gives ratio 2 and an index that goes from 3 to 1 in 50 ms.
            case "fm": (FmRatio, FmIndex) = (line.Number(), line.Glide()); break;
            case "voices": (Voices, Detune, Width) = ((int)line.Number(), line.Number(), line.Percent()); break;
            // "hit 2 300" is an attack of 2 ms and a fall of 300 ms; Sustain and Release stay as
            // they were.
            case "hit": (Struck, Attack, Decay) = (true, line.Milliseconds(), line.Milliseconds()); break;
            case "env":
                (Attack, Decay) = (line.Milliseconds(), line.Milliseconds());
                (Sustain, Release) = (line.Percent(), line.Milliseconds());
                break;
            // The words double as names of Pass members, so a new kind needs the same name there.
            case "low" or "high" or "band":
                (Pass, Cutoff) = (Enum.Parse<Pass>(field, true), line.Glide());
                break;
            case "reso": Resonance = line.Number(); break;
            case "follow": Follow = line.Percent(); break;
            case "vibrato": (VibratoRate, VibratoCents, VibratoDelay) = (line.Number(), line.Number(), line.Milliseconds()); break;
            case "tremolo": (TremoloRate, TremoloDepth) = (line.Number(), line.Percent()); break;
            case "slide": Slide = line.Milliseconds(); break;
            // Written in dB, kept as a factor: -6 becomes about 0.5.
            case "gain": Gain = Decibel.ToGain(line.Number()); break;
            case "pan": Pan = line.Percent(); break;
            case "once": Once = true; break;
            case "at": At = line.Milliseconds(); break;
            default: throw line.Error($"a layer has no field '{field}'");
        }
    }
}
