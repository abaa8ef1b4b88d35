using System.Collections.Concurrent;
using System.Text;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// A file of assets. An asset is made when it is first asked for and stays the same object until the bundle is unloaded.
/// Safe from any thread.
/// </summary>
public sealed class Bundle : IDisposable
{
    private readonly PackedFiles _files;
    private readonly BundleIndex _index;
    private readonly ILookup<string, int> _byName;
    private readonly ConcurrentDictionary<(int Entry, Type? Wanted), Lazy<object?>> _made = new();
    private volatile bool _closed;

    private Bundle(PackedFiles files, BundleIndex index)
    {
        _files = files;
        _index = index;
        _byName = Enumerable.Range(0, index.Entries.Count).ToLookup(i => index.Entries[i].Name);
    }

    public string Name => _index.Name;

    public IReadOnlyList<BundleEntry> Entries => _index.Entries;

    /// <summary>Null, with a line in the log, for a file that is missing or damaged.</summary>
    public static Bundle? Open(string file)
    {
        PackedFiles? files = null;
        try
        {
            files = new PackedFiles(file);
            int size = files.SizeOf(BundleIndex.FileName) ?? throw new InvalidDataException("it has no index");
            if (size > BundleIndex.LargestIndex)
                throw new InvalidDataException($"its index claims {size} bytes");
            return new Bundle(files, BundleIndex.Parse(Encoding.UTF8.GetString(files.Read(BundleIndex.FileName))));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException)
        {
            files?.Dispose();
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
            // A reader with one type makes the same object for every base type
            // that is asked for, so it is kept under the entry alone.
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

    /// <summary>
    /// Finds the asset on another thread. With a template it also prepares the
    /// templates, pictures and other assets that it names.
    /// </summary>
    public Task<object?> FindAsync(Type type, string name) => !_byName.Contains(name) ? Task.FromResult<object?>(null) : Task.Run(() =>
    {
        object? asset = Find(type, name);
        (asset as Template)?.PrepareWithNamed();
        return asset;
    });

    /// <summary>
    /// Closes the bundle: it gives no more assets. Without withAssets, pictures and fonts in use still read from the file, which
    /// closes when the last of them is collected.
    /// </summary>
    public void Unload(bool withAssets)
    {
        _closed = true;
        if (withAssets)
        {
            _files.Dispose();
            foreach (Lazy<object?> made in _made.Values)
            {
                if (made.IsValueCreated)
                    (made.Value as IDisposable)?.Dispose();
            }
        }

        _made.Clear();
    }

    /// <summary>
    /// Drops the assets of one type, also those that another thread is making just now. They are made anew when they are asked for again.
    /// </summary>
    public void Forget<T>()
    {
        foreach ((int Entry, Type? Wanted) made in _made.Keys)
            if (AssetReaders.Find(Entries[made.Entry].Kind)!.Gives(typeof(T)))
                _made.TryRemove(made, out _);
    }

    public void Dispose() => Unload(withAssets: true);

    private object? Make(int entry, IAssetReader reader, Type wanted)
    {
        BundleEntry asset = Entries[entry];
        try
        {
            ObjectDisposedException.ThrowIf(_closed, this);
            return reader.Read(new AssetData(this, entry, wanted));
        }
        catch (Exception error) when (error is ObjectDisposedException || _closed)
        {
            return null; // the bundle was closed while a background thread read it: its result is no longer needed
        }
        catch (Exception error) when (error is IOException or InvalidDataException or FormatException)
        {
            Log.Error($"{Name}/{asset.Name} ({asset.Kind}) can't be read: {error.Message}");
            return null;
        }
    }

    internal byte[] ReadBytes(int entry)
    {
        byte[] bytes = _files.Read(FileOf(entry));
        return Checksum.Of(bytes) == Entries[entry].Check ? bytes : throw new InvalidDataException("its bytes are damaged");
    }

    /// <param name="head">Gets the first bytes; its length is a multiple of the checksum's word.</param>
    /// <param name="bytes">Gets the rest.</param>
    internal void ReadInto(int entry, Span<byte> head, Span<byte> bytes)
    {
        _files.Read(FileOf(entry), head, bytes);
        if (Checksum.End(Checksum.Add(Checksum.Add(Checksum.Begin, head), bytes)) != Entries[entry].Check)
            throw new InvalidDataException("its bytes are damaged");
    }

    /// <summary>
    /// Checks the whole asset once and returns a reader for parts of it, so that a large one needn't lie in memory. Null when the
    /// asset is compressed: read it whole.
    /// </summary>
    internal PartReader? Parts(int entry)
    {
        if (_files.Parts(FileOf(entry)) is not { } parts)
            return null;
        byte[] piece = new byte[1 << 16];
        uint sum = Checksum.Begin;
        for (int at = 0, size = Entries[entry].Size; at < size; at += piece.Length)
        {
            Span<byte> next = piece.AsSpan(0, Math.Min(piece.Length, size - at));
            parts(at, next);
            sum = Checksum.Add(sum, next);
        }

        return Checksum.End(sum) == Entries[entry].Check ? parts : throw new InvalidDataException("its bytes are damaged");
    }

    private string FileOf(int entry)
    {
        string name = entry.ToString();
        int there = _files.SizeOf(name) ?? throw new InvalidDataException("the bundle has no such file");
        return there == Entries[entry].Size ? name
            : throw new InvalidDataException($"{Entries[entry].Size} bytes announced, {there} there");
    }
}
