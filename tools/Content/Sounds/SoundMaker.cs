/*
 * Plans the build jobs for sounds and turns their sources into assets. Plan gives each piece, each
 * effect and the list of names a job with a cache key; the work itself waits in the job's lambda.
 * Pieces go through Score, Mixer and QOA, effects through Effect and WAV.
 */
using System.Text;
using System.Text.RegularExpressions;
using Zentor.Content.Building;

namespace Zentor.Content.Sounds;

/// <summary>
/// "sounds/music/NAME.txt" and "sounds/effects/NAME.txt" are the sound "sound/NAME"; "names.txt" gives some a second name.
/// </summary>
public sealed partial class SoundMaker : IMaker
{
    private const string Bundle = "sound";

    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        IReadOnlyList<SourceFile> files = sources.In("sounds");
        // Instruments make no assets of their own; they serve as inputs to the keys of pieces. The
        // key for the names leaves them out, so editing an instrument does not redo the names.
        Dictionary<string, SourceFile> instruments = files.Where(file => file.Path.StartsWith("sounds/instruments/"))
            .ToDictionary(file => file.Name);
        foreach (SourceFile file in files)
        {
            if (file.Path.StartsWith("sounds/music/"))
            {
                // A piece sounds otherwise only when it or an instrument that it names changes.
                SourceFile[] played = [.. Track().Matches(file.Text()).Select(match => match.Groups[1].Value)
                    .Distinct().Where(instruments.ContainsKey).Select(name => instruments[name])];
                // The key covers the piece and the instruments it uses. Unknown names were
                // filtered out above without an error; Score.Read reports them with their line
                // when the job runs.
                yield return new Job(Bundle, Keys.Of(typeof(SoundMaker), [file, .. played]),
                    () => [file.Make(() => MakePiece(file))], Cost: 3 + file.Text().Length / 1000.0);
            }
            else if (file.Path.StartsWith("sounds/effects/"))
                yield return new Job(Bundle, Keys.Of(typeof(SoundMaker), [file]), () => [file.Make(() => MakeEffect(file))], Cost: 0.1);
            else if (file.Path == "sounds/names.txt")
                yield return new Job(Bundle, Keys.Of(typeof(SoundMaker), files.Where(other => !instruments.ContainsValue(other))),
                    () => MakeNames(file, files));
        }
    }

    /// <summary>
    /// Instruments are found relative to the piece, in the folder "instruments" beside the folder
    /// that holds it.
    /// </summary>
    public static Performance ReadPiece(SourceFile file) =>
        new(Score.Read(file.FullPath, Path.Combine(Path.GetDirectoryName(file.FullPath)!, "..", "instruments")));

    private static Asset MakePiece(SourceFile file)
    {
        Performance piece = ReadPiece(file);
        return Sound(file.Name, SoundFile.WriteQoa(Mixer.Mix(piece), piece.Score.Loop), piece.Score.Loop);
    }

    private static Asset MakeEffect(SourceFile file)
    {
        Effect effect = Effect.Read(file.FullPath);
        return Sound(file.Name, SoundFile.WriteWav(effect.Render()), effect.Loop);
    }

    private static Asset[] MakeNames(SourceFile file, IReadOnlyList<SourceFile> files) =>
    [
        .. Line.Read(file.FullPath).Select(line =>
        {
            (string name, string sound) = (line.Word(), line.Word());
            // A second name must point to a source outside the instruments, so a misspelt target
            // stops the build here.
            if (!files.Any(other => other.Name == sound && !other.Path.StartsWith("sounds/instruments/")))
                throw line.Error($"there is no sound '{sound}'");
            return new Asset("soundname", name, Encoding.UTF8.GetBytes(sound));
        }),
    ];

    /// <summary>
    /// One byte goes before the sound file: 1 if it loops, 0 if not. A reader must take it off
    /// before decoding.
    /// </summary>
    private static Asset Sound(string name, byte[] file, bool loops) => new("sound", name, [(byte)(loops ? 1 : 0), .. file]);

    /// <summary>
    /// Takes the second word after "track": "track low pluck" gives "pluck". This must agree with
    /// how Score reads a track line, or keys would miss instruments.
    /// </summary>
    [GeneratedRegex(@"^track \S+ (\S+)", RegexOptions.Multiline)]
    private static partial Regex Track();
}
