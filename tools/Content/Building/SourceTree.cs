namespace Zentor.Content.Building;

/// <summary>All files below content/, in an order that is the same everywhere.</summary>
public sealed class SourceTree
{
    private readonly ILookup<string, SourceFile> _byFolder;

    public SourceTree(string folder)
    {
        Folder = folder;
        SourceFile[] files =
        [
            .. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Select(file => new SourceFile(Path.GetRelativePath(folder, file).Replace('\\', '/'), file))
                .Where(file => !Path.GetFileName(file.Path).StartsWith('.') && file.Extension != ".md")
                .OrderBy(file => file.Path, StringComparer.Ordinal),
        ];
        _byFolder = files.ToLookup(file => file.Path.Split('/')[0]);
    }

    public string Folder { get; }

    /// <summary>The kinds of sources that there are.</summary>
    public IEnumerable<string> Folders => _byFolder.Select(group => group.Key);

    /// <summary>The files of one kind, sub-folders included.</summary>
    public IReadOnlyList<SourceFile> In(string folder) => [.. _byFolder[folder]];
}
