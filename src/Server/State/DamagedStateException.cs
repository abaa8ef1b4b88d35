namespace Zentor.Server.State;

/// <summary>The players are lost from their file: it can't be read any more, or it is empty or gone though its copy isn't.</summary>
public sealed class DamagedStateException : IOException
{
    private readonly (bool, long, DateTime) _found;

    internal DamagedStateException(string path, Exception cause) : base($"{path} is damaged: {cause.Message}", cause)
    {
        FilePath = path;
        HasCopy = StateFile.IsWhole(path + StateFolder.CopyEnding);
        _found = Look();
    }

    public string FilePath { get; }

    /// <summary>Whether there is a copy of an earlier day, with players and as good as any file that is played on.</summary>
    public bool HasCopy { get; }

    /// <summary>
    /// Puts the copy in the file's place, or makes room for a new one. All that is damaged is kept: somebody may still read
    /// something out of it. Whatever breaks off here, the next start finds a copy without a file and offers it again.
    /// </summary>
    /// <returns>Whether this left no players: those who had a game begin anew, and know it.</returns>
    public bool Mend()
    {
        using FileStream? ours = StateFolder.TryLock(FilePath);
        if (ours == null || Look() != _found && StateFile.IsWhole(FilePath))
            return false; // another program asked the same question, and its player was faster
        string aside = StateFolder.FreeNameAside(FilePath);
        foreach (string part in StateFolder.Parts)
            if (File.Exists(FilePath + part) && !(HasCopy && part == StateFolder.CopyEnding))
                File.Move(FilePath + part, aside + part);
        if (HasCopy)
            File.Move(FilePath + StateFolder.CopyEnding, FilePath); // not for a second time, should it be no better
        return !HasCopy;
    }

    private (bool, long, DateTime) Look() => new FileInfo(FilePath) is { Exists: true } file ? (true, file.Length, file.LastWriteTimeUtc) : default;
}
