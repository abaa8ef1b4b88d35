namespace Zentor.Server.State;

/// <summary>The file with the players can't be read any more.</summary>
public sealed class DamagedStateException(string path, Exception cause) : IOException($"{path} is damaged: {cause.Message}", cause)
{
    private readonly string _copy = path + StateFile.CopyEnding;

    public string FilePath { get; } = path;

    /// <summary>Whether there is a copy of an earlier day.</summary>
    public bool HasCopy => File.Exists(_copy);

    /// <summary>
    /// Puts the copy in the file's place, or makes room for a new one. The damaged file is kept: somebody may still read
    /// something out of it.
    /// </summary>
    public void Mend()
    {
        string aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{FilePath}.damaged-{number}").First(name => !File.Exists(name));
        foreach (string part in (string[])["", "-wal", "-shm"])
            if (File.Exists(FilePath + part))
                File.Move(FilePath + part, aside + part);
        if (HasCopy)
            File.Move(_copy, FilePath); // not for a second time, should it be no better
    }
}
