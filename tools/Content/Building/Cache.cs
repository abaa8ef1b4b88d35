using System.IO.Compression;
using Zentor.Engine;

namespace Zentor.Content.Building;

/// <summary>
/// Stores results by key, in a folder that many working copies may share. A result that wasn't used for a month is deleted.
/// </summary>
public sealed class Cache(string folder)
{
    private static readonly TimeSpan _kept = TimeSpan.FromDays(30);

    public string PathOf(string key) => Path.Combine(folder, key[..2], key);

    public IReadOnlyList<Asset> Remember(string key, Func<IReadOnlyList<Asset>> make)
    {
        string file = PathOf(key);
        if (Has(key) && Bundle.Open(file) is { } known)
        {
            using (known)
            {
                Asset?[] read = [.. Enumerable.Range(0, known.Entries.Count)
                    .Select(i => known.Bytes(i) is { } bytes ? new Asset(known.Entries[i].Kind, known.Entries[i].Name, bytes) : null)];
                if (read.All(asset => asset != null))
                    return read!;
            }
        }

        IReadOnlyList<Asset> made = make();
        Write(key, stream => BundleWriter.Write(stream, key, made.Select(asset => (asset.Kind, asset.Name, asset.Bytes)), quickly: true));
        return made;
    }

    public bool Has(string key)
    {
        var file = new FileInfo(PathOf(key));
        if (!file.Exists || !IsWhole(file.FullName))
            return false;
        if (DateTime.UtcNow - file.LastWriteTimeUtc > _kept / 10)
            Quietly(() => file.LastWriteTimeUtc = DateTime.UtcNow);
        return true;
    }

    /// <summary>
    /// Writes a result. Another build may write the same one at the same time, and the computer may lose its power: the file
    /// appears only when it is complete on the disk.
    /// </summary>
    public void Write(string key, Action<Stream> write)
    {
        string file = PathOf(key), unfinished = $"{file}.{Guid.NewGuid():N}";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using (FileStream stream = File.Create(unfinished))
        {
            write(stream);
            stream.Flush(flushToDisk: true);
        }

        File.Move(unfinished, file, overwrite: true);
    }

    public void Tidy()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (FileInfo file in new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories))
        {
            if (DateTime.UtcNow - file.LastWriteTimeUtc > _kept)
                Quietly(file.Delete);
        }
    }

    /// <summary>Power cuts left empty and half files of earlier versions. That is no error: the result is made anew.</summary>
    private static bool IsWhole(string file)
    {
        try
        {
            ZipFile.OpenRead(file).Dispose(); // looks for the end
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Ignores errors: another build may be using the file, and has then done the same work.</summary>
    private static void Quietly(Action action)
    {
        try
        {
            action();
        }
        catch (IOException)
        {
        }
        catch (UnauthorizedAccessException)
        {
        }
    }
}
