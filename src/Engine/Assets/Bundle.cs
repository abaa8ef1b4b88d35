using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// A file of assets. An asset is made when it is first asked for and stays the same object until the bundle is unloaded.
/// Safe from any thread.
/// </summary>
public sealed class Bundle : IDisposable
{
    private readonly Lock _lock = new();
    private readonly ZipArchive _zip;
    private readonly BundleIndex _index;
    private readonly ILookup<string, int> _byName;
    private readonly ConcurrentDictionary<(int Entry, Type? Wanted), Lazy<object?>> _made = new();
    private volatile bool _closed;

    private Bundle(ZipArchive zip, BundleIndex index)
    {
        (_zip, _index) = (zip, index);
        _byName = Enumerable.Range(0, index.Entries.Count).ToLookup(i => index.Entries[i].Name);
    }

    public string Name => _index.Name;

    public IReadOnlyList<BundleEntry> Entries => _index.Entries;

    /// <summary>Null, with a line in the log, for a file that is missing or damaged.</summary>
    public static Bundle? Open(string file)
    {
        FileStream? stream = null;
        try
        {
            stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
            var zip = new ZipArchive(stream, ZipArchiveMode.Read);
            ZipArchiveEntry index = zip.GetEntry(BundleIndex.FileName) ?? throw new InvalidDataException("it has no index");
            if (index.Length > BundleIndex.LargestIndex)
                throw new InvalidDataException($"its index claims {index.Length} bytes");
            return new Bundle(zip, BundleIndex.Parse(Encoding.UTF8.GetString(Read(index, (int)index.Length))));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException)
        {
            stream?.Dispose();
            Log.Error($"The bundle {file} can't be opened: {error.Message}");
            return null;
        }
    }

    public static Task<Bundle?> OpenAsync(string file) => Task.Run(() => Open(file));

    public T? Find<T>(string name) where T : class => Find(typeof(T), name) as T;

    /// <summary>The asset of that name that is, or derives from, the type. Null when there is none or its data are damaged.</summary>
    public object? Find(Type type, string name)
    {
        foreach (int entry in _byName[name])
        {
            if (AssetReaders.Find(Entries[entry].Kind) is not { } reader || !reader.Gives(type))
                continue;
            // A reader that serves one type only makes one object, whoever asks.
            var key = (entry, type.IsAssignableFrom(reader.Type) ? null : type);
            if (_made.GetOrAdd(key, key => new Lazy<object?>(() => Make(key.Entry, reader, key.Wanted ?? reader.Type))).Value is { } asset)
                return asset;
        }

        return null;
    }

    /// <summary>An asset as it was packed, by its place in the index. Null when it is damaged.</summary>
    public byte[]? Bytes(int entry)
    {
        try
        {
            return ReadBytes(entry);
        }
        catch (ObjectDisposedException)
        {
            return null; // closed meanwhile
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"{Name}/{Entries[entry].Name} ({Entries[entry].Kind}) can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The same by its kind and name. Null also when the bundle is closed.</summary>
    public byte[]? Bytes(string kind, string name)
    {
        foreach (int entry in _byName[name])
            if (Entries[entry].Kind == kind)
                return Bytes(entry);
        return null;
    }

    /// <summary>Does the work on another thread.</summary>
    public Task<object?> FindAsync(Type type, string name) => _byName.Contains(name) ? Task.Run(() => Find(type, name)) : Task.FromResult<object?>(null);

    /// <summary>Closes the file. Assets that are in use stay good unless they are to go as well.</summary>
    public void Unload(bool withAssets)
    {
        lock (_lock)
        {
            if (_closed)
                return;
            _closed = true;
            _zip.Dispose();
        }

        if (withAssets)
        {
            foreach (Lazy<object?> made in _made.Values)
            {
                if (made.IsValueCreated)
                    (made.Value as IDisposable)?.Dispose();
            }
        }

        _made.Clear();
    }

    public void Dispose() => Unload(withAssets: true);

    private object? Make(int entry, IAssetReader reader, Type wanted)
    {
        BundleEntry asset = Entries[entry];
        try
        {
            return reader.Read(new AssetData(this, asset.Name, wanted, ReadBytes(entry)));
        }
        catch (Exception error) when (error is ObjectDisposedException || _closed)
        {
            return null; // closed while it was read in the background: nobody waits for it any more
        }
        catch (Exception error) when (error is IOException or InvalidDataException or FormatException)
        {
            Log.Error($"{Name}/{asset.Name} ({asset.Kind}) can't be read: {error.Message}");
            return null;
        }
    }

    private byte[] ReadBytes(int entry)
    {
        BundleEntry asset = Entries[entry];
        byte[] bytes;
        lock (_lock)
        {
            ObjectDisposedException.ThrowIf(_closed, this);
            ZipArchiveEntry file = _zip.GetEntry(entry.ToString()) ?? throw new InvalidDataException("the bundle has no such file");
            if (file.Length != asset.Size)
                throw new InvalidDataException($"{asset.Size} bytes announced, {file.Length} there");
            bytes = Read(file, asset.Size);
        }

        return Checksum.Of(bytes) == asset.Check ? bytes : throw new InvalidDataException("its bytes are damaged");
    }

    private static byte[] Read(ZipArchiveEntry file, int size)
    {
        byte[] bytes = GC.AllocateUninitializedArray<byte>(size);
        using Stream stream = file.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }
}
