using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Makes assets of one kind from the bytes in a bundle. Classes that implement this are found by themselves; a bundle
/// names a kind, never a class. May run on any thread.
/// </summary>
public interface IAssetReader
{
    /// <summary>The kind in the bundle's index. For sources that are packed without changes it is their folder in content/.</summary>
    string Kind { get; }

    /// <summary>The type of the assets that <see cref="Read"/> makes.</summary>
    Type Type { get; }

    /// <summary>Whether this reader can make an asset of the wanted type.</summary>
    bool Gives(Type wanted) => wanted.IsAssignableFrom(Type);

    /// <summary>
    /// Throws <see cref="InvalidDataException"/> for damaged bytes; the caller of the bundle then gets null, and the log a line.
    /// </summary>
    object? Read(AssetData data);
}

/// <summary>The bytes of an asset in a bundle, for its reader.</summary>
public sealed class AssetData
{
    private readonly int _entry;

    internal AssetData(Bundle bundle, int entry, Type wanted)
    {
        Bundle = bundle;
        _entry = entry;
        Wanted = wanted;
    }

    public Bundle Bundle { get; }

    public string Name => Bundle.Entries[_entry].Name;

    /// <summary>The type that was asked for: one kind may serve many.</summary>
    public Type Wanted { get; }

    public string Path => $"{Bundle.Name}/{Name}";

    public int Size => Bundle.Entries[_entry].Size;

    /// <summary>Read and checked when first asked for.</summary>
    public byte[] Bytes => field ??= Bundle.ReadBytes(_entry);

    /// <summary>Reads the bytes without keeping them here: for assets that read them again whenever they need them.</summary>
    internal byte[] ReadOnce() => Bundle.ReadBytes(_entry);

    /// <summary>Fills both spans one after the other; together they must be as long as the asset.</summary>
    internal void ReadInto(Span<byte> head, Span<byte> bytes) => Bundle.ReadInto(_entry, head, bytes);

    /// <summary>
    /// Reads a second time, after the asset was made. Null, with a line in the
    /// log, when the bundle has been closed or damaged since.
    /// </summary>
    internal T? Again<T>(Func<AssetData, T> read) where T : class
    {
        try
        {
            return read(this);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ObjectDisposedException)
        {
            Log.Error($"{Path} can't be read any more: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads parts of the asset without loading it whole. Null when it is compressed.</summary>
    internal PartReader? Parts => Bundle.Parts(_entry);

    /// <summary>Another asset of the same bundle. Throws when it is missing.</summary>
    public T Need<T>(string name) where T : class =>
        Bundle.Find<T>(name) ?? throw new InvalidDataException($"{Path} needs the {typeof(T).Name} {name}, which isn't there");
}
