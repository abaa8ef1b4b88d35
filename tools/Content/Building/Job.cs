namespace Zentor.Content.Building;

/// <summary>A piece of work whose result depends only on its key, so that it can be taken from the cache.</summary>
/// <param name="Bundle">The bundle for its assets.</param>
/// <param name="Cost">Roughly its seconds. Long jobs start first, and results of jobs without cost aren't cached.</param>
public sealed record Job(string Bundle, string Key, Func<IReadOnlyList<Asset>> Make, double Cost = 0)
{
    /// <summary>Words in the source that may be paths of assets in other bundles.</summary>
    public IReadOnlyCollection<string> Mentions { get; init; } = [];
}
