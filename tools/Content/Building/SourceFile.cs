using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using Zentor.Engine;

namespace Zentor.Content.Building;

/// <param name="Path">Below content/, parted by "/".</param>
public sealed partial record SourceFile(string Path, string FullPath)
{
    /// <summary>As people write it: with comments, and without a typing error that passes silently.</summary>
    public static readonly JsonSerializerOptions JsonOptions = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private byte[]? _hash;

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public string Extension => System.IO.Path.GetExtension(Path);

    public byte[] Hash => _hash ??= SHA256.HashData(Bytes());

    public byte[] Bytes() => File.ReadAllBytes(FullPath);

    public string Text() => File.ReadAllText(FullPath);

    public SourceFault Fault(int line, string what) => new(FullPath, line, what);

    public T ReadJson<T>()
    {
        try
        {
            return JsonSerializer.Deserialize<T>(Text(), JsonOptions)!;
        }
        catch (JsonException error)
        {
            throw JsonFault(error.Message, error.LineNumber);
        }
    }

    /// <summary>Readers of JSON may tell the place behind their message, and count lines from 0.</summary>
    public SourceFault JsonFault(string message, long? line = null)
    {
        Match place = JsonPlace().Match(message);
        line ??= place.Success ? long.Parse(place.Groups["line"].ValueSpan) : 0;
        return Fault((int)line + 1, place.Success ? message[..place.Index] : message);
    }

    /// <summary>Runs work on this file and adds the file's name to any exception.</summary>
    public T Make<T>(Func<T> make)
    {
        try
        {
            return make();
        }
        catch (Exception error) when (error is not SourceFault)
        {
            throw Fault(1, SourceFault.Describe(error));
        }
    }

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

    [GeneratedRegex(@"( Path: \S+ \|)? LineNumber: (?<line>\d+) \| BytePositionInLine: \d+\.$")]
    private static partial Regex JsonPlace();
}
