namespace Zentor.Server.State;

/// <summary>The files around the players: who may see them, what belongs together, and how one takes another's place.</summary>
internal static class StateFolder
{
    /// <summary>Of the copy that is kept of an earlier day.</summary>
    public const string CopyEnding = ".copy";

    /// <summary>Endings of all that belongs to a file: itself, what SQLite keeps beside it, and the copy.</summary>
    public static readonly string[] Parts = ["", Changes, "-shm", "-journal", CopyEnding];

    /// <summary>Of what isn't in the file itself yet.</summary>
    public const string Changes = "-wal";

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Keeps other programs away until it is disposed. Null when one of them was faster.</summary>
    /// <param name="path">Of the players' file. The lock is a file of its own: that one may be moved meanwhile.</param>
    public static FileStream? TryLock(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        try
        {
            return new FileStream(Path.ChangeExtension(path, ".lock"), options);
        }
        catch (IOException) when (File.Exists(Path.ChangeExtension(path, ".lock")))
        {
            return null;
        }
    }

    /// <summary>Makes one that only its owner can look into.</summary>
    public static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder); // a user's own folders are closed to others there
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>Makes an empty file, or closes one that is there to others.</summary>
    public static void CreateForOwner(string path)
    {
        if (OperatingSystem.IsWindows())
            return;
        if (File.Exists(path))
            File.SetUnixFileMode(path, OwnerOnly);
        else
            new FileStream(path, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = OwnerOnly }).Dispose();
    }

    /// <summary>A power cut finds the old one or the new one.</summary>
    public static void Replace(string path, string part)
    {
        using (var written = new FileStream(part, FileMode.Open, FileAccess.ReadWrite))
            written.Flush(flushToDisk: true);
        File.Move(part, path, overwrite: true);
    }

    /// <summary>Where a damaged file is kept with all that belongs to it.</summary>
    public static string FreeNameAside(string path) =>
        Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged-{number}").First(name => !Parts.Any(part => File.Exists(name + part)));
}
