using System.Text;

namespace Zentor.Engine;

/// <summary>A file as it is: design data, tables, lists of words.</summary>
public sealed class TextAsset(string name, byte[] bytes)
{
    private byte[]? _bytes = bytes;

    public string Name { get; } = name;

    /// <summary>Read again from the <see cref="Source"/> after <see cref="ForgetBytes"/>.</summary>
    public byte[] Bytes => _bytes ?? Source?.Invoke() ?? [];

    /// <summary>Reads the bytes again from the bundle.</summary>
    public Func<byte[]?>? Source { get; init; }

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>Frees the bytes; they are read again from the bundle when asked for.</summary>
    public void ForgetBytes()
    {
        if (Source != null)
            _bytes = null;
    }
}
