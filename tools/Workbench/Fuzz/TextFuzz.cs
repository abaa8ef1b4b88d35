/*
 * Damages the bytes of a random template or guide and has it parsed, catching nothing, so an
 * exception instead of a listed fault is reported. The files are read once, and sorted so that the
 * same random numbers pick the same file.
 */
using System.Text;
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Workbench.Fuzz;

/// <summary>Damages templates and guide scripts. All errors must be in their list of faults.</summary>
public sealed class TextFuzz : IFuzzTarget
{
    private readonly byte[][] _templates = ReadAll("templates"), _guides = ReadAll("guides");

    public void Feed(Random random)
    {
        if (random.Next(2) == 0)
            _ = new Template("damaged", Text(_templates)).Faults;
        else
            _ = new GuideUnit("damaged", Text(_guides)).Faults;

        // Damage may break a UTF-8 sequence; the decoder then puts in a replacement character and
        // doesn't throw.
        string Text(byte[][] texts) => Encoding.UTF8.GetString(Damage.Do(texts[random.Next(texts.Length)], random));
    }

    private static byte[][] ReadAll(string folder) =>
        [.. Directory
            .EnumerateFiles(Path.Combine(ContentFolder.Find(), "..", "..", "content", folder), "*.xml", SearchOption.AllDirectories)
            .Order().Select(File.ReadAllBytes)];
}
