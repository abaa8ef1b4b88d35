namespace Zentor.Content.Building;

/// <summary>A piece of work that depends on nothing but what its key was made of: whoever knows the key needn't do it again.</summary>
/// <param name="Bundle">Where its assets go.</param>
/// <param name="Cost">Roughly the seconds that it takes: long ones start first, and what costs nothing isn't remembered.</param>
public sealed record Job(string Bundle, string Key, Func<IReadOnlyList<Asset>> Make, double Cost = 0)
{
    /// <summary>Words in the source that may be paths of assets in other bundles.</summary>
    public IReadOnlyCollection<string> Mentions { get; init; } = [];
}
