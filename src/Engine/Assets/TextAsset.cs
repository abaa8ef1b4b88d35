using System.Text;

namespace Zentor.Engine;

/// <summary>A file as it is: design data, tables, lists of words.</summary>
public sealed class TextAsset(string name, byte[] bytes)
{
    private byte[]? _bytes = bytes;

    public string Name { get; } = name;

    /// <summary>Read anew when they aren't here any more: see <see cref="Source"/>.</summary>
    public byte[] Bytes => _bytes ?? Source?.Invoke() ?? [];

    /// <summary>Where they can be read again.</summary>
    public Func<byte[]?>? Source { get; init; }

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>For whoever has made something else of a large one.</summary>
    public void ForgetBytes()
    {
        if (Source != null)
            _bytes = null;
    }
}
