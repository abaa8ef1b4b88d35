using System.Text;

namespace Zentor.Engine;

/// <summary>A file as it is: design data, tables, lists of words.</summary>
public sealed class TextAsset(string name, byte[] bytes)
{
    public string Name { get; } = name;

    public byte[] Bytes { get; } = bytes;

    public string Text => Encoding.UTF8.GetString(Bytes);
}
