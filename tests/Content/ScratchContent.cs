/*
 * Gives a test a temporary folder with sources, build output and caches side by side, and deletes
 * it on Dispose. Write comes first, then Build, then Open, whose assets the caller disposes before
 * this object.
 */
using Zentor.Content.Building;
using Zentor.Engine;

namespace Zentor.Content.Tests;

/// <summary>A content folder of a test's own.</summary>
public sealed class ScratchContent : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("zentor-content").FullName;

    public string Sources => Path.Combine(_root, "content");

    public string Target => Path.Combine(_root, "out");

    /// <summary>Names of the packed bundles' files.</summary>
    public string[] Files => [.. Directory.EnumerateFiles(Path.Combine(Target, "assets")).Select(file => Path.GetFileName(file)!).Order()];

    /// <summary>
    /// The path is relative to the sources. Missing folders are made, and an existing file is
    /// replaced, which is how tests change a source.
    /// </summary>
    public void Write(string path, string text)
    {
        string file = Path.Combine(Sources, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// Returns the faults, none if all went well. Nothing is kept in memory between calls, so a
    /// later build knows an earlier one only by the files in the target and the named cache.
    /// </summary>
    public IReadOnlyList<string> Build(string cache = "cache")
    {
        Directory.CreateDirectory(Target);
        return new ContentBuild(Sources, Target, new Cache(Path.Combine(_root, cache))).Run();
    }

    public FolderAssets Open() => new(Target);

    public void Dispose() => Directory.Delete(_root, recursive: true);
}
