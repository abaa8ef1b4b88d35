namespace Zentor.Server.State;

/// <summary>The file with the players can't be read any more.</summary>
public sealed class DamagedStateException(string path, Exception cause) : IOException($"{path} is damaged: {cause.Message}", cause)
{
    public string FilePath { get; } = path;

    /// <summary>Makes room for a new file. The damaged one is kept: somebody may still read something out of it.</summary>
    public void SetAside()
    {
        string aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{FilePath}.damaged-{number}").First(name => !File.Exists(name));
        foreach (string part in (string[])["", "-wal", "-shm"])
            if (File.Exists(FilePath + part))
                File.Move(FilePath + part, aside + part);
    }
}
