using System.Globalization;
using System.Text;

namespace Zentor.Engine;

/// <param name="Check">CRC-32C of the asset's bytes.</param>
public sealed record BundleEntry(string Kind, string Name, int Size, uint Check);

/// <summary>
/// The list of a bundle's assets. The bundle is a zip; its first file, "index", is text: the format's name and version, the
/// bundle's own name, then a line for each asset with kind, name, size and check, parted by tabs. The assets' files are
/// named by their number.
/// </summary>
public sealed record BundleIndex(string Name, IReadOnlyList<BundleEntry> Entries)
{
    public const string FileName = "index";

    /// <summary>Bytes of the largest asset. An index that announces a larger one is damaged.</summary>
    public const int LargestAsset = 256 << 20;

    public const int LargestIndex = 16 << 20;

    /// <summary>The index' first line. Raise its number when a reader expects other bytes: all content is then made anew.</summary>
    public const string Format = "zentor bundle 1";

    public override string ToString()
    {
        var text = new StringBuilder($"{Format}\n{Name}\n");
        foreach (BundleEntry entry in Entries)
            text.Append(CultureInfo.InvariantCulture, $"{entry.Kind}\t{entry.Name}\t{entry.Size}\t{entry.Check:x8}\n");
        return text.ToString();
    }

    public static BundleIndex Parse(string text)
    {
        string[] lines = text.Split('\n');
        if (lines.Length < 3 || lines[0] != Format || lines[1].Length == 0)
            throw new InvalidDataException("it doesn't begin like a bundle's index");
        var entries = new List<BundleEntry>();
        foreach (string line in lines[2..^1])
        {
            string[] parts = line.Split('\t');
            if (parts is [var kind, var name, var size, var check]
                && int.TryParse(size, NumberStyles.None, CultureInfo.InvariantCulture, out int bytes) && bytes <= LargestAsset
                && uint.TryParse(check, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint sum))
            {
                entries.Add(new BundleEntry(kind, name, bytes, sum));
            }
            else
            {
                throw new InvalidDataException($"its index has the line '{line}'");
            }
        }

        return new BundleIndex(lines[1], entries);
    }
}
