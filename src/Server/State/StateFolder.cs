namespace Zentor.Server.State;

/// <summary>Access rights, locking and replacing of the players' file and the files beside it.</summary>
internal static class StateFolder
{
    /// <summary>Ending of the copy.</summary>
    public const string CopyEnding = ".copy";

    /// <summary>Endings of all files that belong together: the players' file, SQLite's files beside it, and the copy.</summary>
    public static readonly string[] Parts = ["", Changes, "-shm", "-journal", CopyEnding];

    /// <summary>Ending of SQLite's file with changes that aren't in the main file yet.</summary>
    public const string Changes = "-wal";

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Locks the players' file against other programs until it is disposed. Null when another program has it.</summary>
    /// <param name="path">The players' file. The lock is a separate file, since the players' file may be moved meanwhile.</param>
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

    /// <summary>Creates a folder that only its owner can read.</summary>
    public static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder); // folders in the user's profile are closed to others on Windows
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>Creates an empty file that only its owner can read, or closes an existing one to others.</summary>
    public static void CreateForOwner(string path)
    {
        if (OperatingSystem.IsWindows())
            return;
        if (File.Exists(path))
            File.SetUnixFileMode(path, OwnerOnly);
        else
            new FileStream(path,
                new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = OwnerOnly }).Dispose();
    }

    /// <summary>Replaces a file in one step: after a power cut either the old or the new one is there.</summary>
    public static void Replace(string path, string part)
    {
        using (var written = new FileStream(part, FileMode.Open, FileAccess.ReadWrite))
            written.Flush(flushToDisk: true);
        File.Move(part, path, overwrite: true);
    }

    /// <summary>Where a damaged file is kept with all that belongs to it.</summary>
    public static string FreeNameAside(string path) =>
        Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged-{number}")
            .First(name => !Parts.Any(part => File.Exists(name + part)));
}
