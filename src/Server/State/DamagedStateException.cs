namespace Zentor.Server.State;

/// <summary>The players are lost from their file: it can't be read any more, or it is empty or gone though its copy isn't.</summary>
public sealed class DamagedStateException : IOException
{
    private readonly (bool, long, DateTime) _found;

    internal DamagedStateException(string path, Exception cause) : base($"{path} is damaged: {cause.Message}", cause)
    {
        FilePath = path;
        MayPass = StateCheck.IsDiskError(cause);
        HasCopy = StateFile.IsWhole(path + StateFolder.CopyEnding);
        _found = Look();
    }

    public string FilePath { get; }

    /// <summary>Whether only the disk has failed to read the file: the player may want to try again.</summary>
    public bool MayPass { get; }

    /// <summary>Whether there is a copy of an earlier day, with players and as good as any file that is played on.</summary>
    public bool HasCopy { get; }

    /// <summary>
    /// Replaces the damaged file by its copy, or removes it when there is none. Damaged
    /// files are kept under another name, since some of their data may still be readable.
    /// If this is interrupted, the next start finds the copy without a file and asks again.
    /// </summary>
    /// <returns>True when no players are left: the player has been told and begins anew.</returns>
    public bool Mend()
    {
        using FileStream? ours = StateFolder.TryLock(FilePath);
        if (ours == null || Look() != _found && StateFile.IsWhole(FilePath))
            return false; // another program has asked its player the same and mended the file already
        string aside = StateFolder.FreeNameAside(FilePath);
        foreach (string part in StateFolder.Parts)
            if (File.Exists(FilePath + part) && !(HasCopy && part == StateFolder.CopyEnding))
                File.Move(FilePath + part, aside + part);
        if (HasCopy)
            File.Move(FilePath + StateFolder.CopyEnding, FilePath); // not for a second time, should it be no better
        return !HasCopy;
    }

    private (bool, long, DateTime) Look() =>
        new FileInfo(FilePath) is { Exists: true } file ? (true, file.Length, file.LastWriteTimeUtc) : default;
}
