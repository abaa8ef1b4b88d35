using System.IO.Compression;
using System.Text;

namespace Zentor.Engine;

/// <summary>Packs assets into a bundle. The same assets always give the same bytes.</summary>
public static class BundleWriter
{
    // Zip files carry times; this is the first one that they can.
    private static readonly DateTimeOffset _noTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <param name="quickly">Spends less time on a small file.</param>
    public static void Write(
        Stream target, string name, IEnumerable<(string Kind, string Name, byte[] Bytes)> content, bool quickly = false)
    {
        (string Kind, string Name, byte[] Bytes)[] assets = [.. content];
        using var zip = new ZipArchive(target, ZipArchiveMode.Create, leaveOpen: true);
        var index = new BundleIndex(name,
            [.. assets.Select(asset => new BundleEntry(asset.Kind, asset.Name, asset.Bytes.Length, Checksum.Of(asset.Bytes)))]);
        Add(BundleIndex.FileName, Encoding.UTF8.GetBytes(index.ToString()));
        for (int i = 0; i < assets.Length; i++)
            Add(i.ToString(), assets[i].Bytes, assets[i].Kind);

        void Add(string entry, byte[] bytes, string kind = "")
        {
            // A few numbers only grow by being compressed, sounds hardly shrink, and the first picture waits for the fonts.
            bool packed = bytes.Length > 200 && kind is not ("font" or "sound");
            ZipArchiveEntry file = zip.CreateEntry(entry,
                !packed ? CompressionLevel.NoCompression : quickly ? CompressionLevel.Fastest : CompressionLevel.Optimal);
            file.LastWriteTime = _noTime;
            using Stream stream = file.Open();
            stream.Write(bytes);
        }
    }
}
