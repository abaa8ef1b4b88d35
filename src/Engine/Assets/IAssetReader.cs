namespace Zentor.Engine;

/// <summary>
/// Makes assets of one kind from the bytes in a bundle. Classes that implement this are found by themselves; a bundle
/// names a kind, never a class. May run on any thread.
/// </summary>
public interface IAssetReader
{
    /// <summary>As the bundle's index writes it. For sources that are packed as they stand it is their folder in content/.</summary>
    string Kind { get; }

    /// <summary>What <see cref="Read"/> gives.</summary>
    Type Type { get; }

    /// <summary>Whether somebody who asks for that type can be served.</summary>
    bool Gives(Type wanted) => wanted.IsAssignableFrom(Type);

    /// <summary>Throws <see cref="InvalidDataException"/> for what it can't read; the caller then gets nothing and the log a line.</summary>
    object? Read(AssetData data);
}

/// <summary>An asset on its way out of a bundle.</summary>
/// <param name="Wanted">The type that was asked for: one kind may serve many.</param>
public sealed record AssetData(Bundle Bundle, string Name, Type Wanted, byte[] Bytes)
{
    public string Path => $"{Bundle.Name}/{Name}";

    /// <summary>Another asset of the same bundle that this one can't do without.</summary>
    public T Need<T>(string name) where T : class =>
        Bundle.Find<T>(name) ?? throw new InvalidDataException($"{Path} needs the {typeof(T).Name} {name}, which isn't there");
}
