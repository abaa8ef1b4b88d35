using System.Security.Cryptography;
using Zentor.Engine;

namespace Zentor.Content.Building;

/// <param name="Path">Below content/, parted by "/".</param>
public sealed record SourceFile(string Path, string FullPath)
{
    private byte[]? _hash;

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public string Extension => System.IO.Path.GetExtension(Path);

    public byte[] Hash => _hash ??= SHA256.HashData(Bytes());

    public byte[] Bytes() => File.ReadAllBytes(FullPath);

    public string Text() => File.ReadAllText(FullPath);

    public SourceFault Fault(int line, string what) => new(FullPath, line, what);

    /// <summary>
    /// Bundle and name as the folders tell them: "KIND/a/b/Name.ext" is Name in the bundle "a/b", "KIND/Name.ext" is in
    /// the bundle KIND, and below "KIND/builtin" the rest of the path is the name.
    /// </summary>
    public (string Bundle, string Name) Place()
    {
        string[] parts = System.IO.Path.ChangeExtension(Path, null).Split('/');
        return parts switch
        {
            [_, ContentFolder.BuiltIn, .. var rest] => (ContentFolder.BuiltIn, string.Join('/', rest)),
            [var kind, var name] => (kind, name),
            _ => (string.Join('/', parts[1..^1]), parts[^1]),
        };
    }
}
