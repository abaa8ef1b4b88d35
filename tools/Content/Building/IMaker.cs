namespace Zentor.Content.Building;

/// <summary>Turns one kind of source into assets. Makers are found by themselves; each lives in a folder of its own.</summary>
public interface IMaker
{
    /// <param name="cache">For jobs that also keep parts of their results.</param>
    IEnumerable<Job> Plan(SourceTree sources, Cache cache);
}
