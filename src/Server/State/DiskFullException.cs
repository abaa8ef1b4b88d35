namespace Zentor.Server.State;

/// <summary>
/// A change that found no room on the disk. Logs show it in one line: each request fails then, and where it did says nothing.
/// </summary>
public sealed class DiskFullException(string path) : IOException($"the disk is full, and {path} can't grow")
{
    public override string ToString() => Message;
}
