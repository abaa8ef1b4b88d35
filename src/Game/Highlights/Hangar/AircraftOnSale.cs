using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>The aircraft in the store by its page's categories: by series, and again by tier.</summary>
/// <param name="isSold">Condition that the aircraft must meet as well.</param>
internal sealed class AircraftOnSale(Func<long, Airplane, bool>? isSold = null)
{
    public Dictionary<string, List<long>> BySeries { get; } = Group(row => row.Series, isSold);

    public Dictionary<string, List<long>> ByTier { get; } = Group(row => ZUtility.GetTierShortName(row.Tier), isSold);

    public IEnumerable<KeyValuePair<string, List<long>>> Categories => BySeries.Concat(ByTier);

    public List<long> All => [.. BySeries.Values.SelectMany(aircraft => aircraft)];

    private static Dictionary<string, List<long>> Group(Func<Airplane, string> nameOf, Func<long, Airplane, bool>? isSold) =>
        ZentorDocument.Instance!.Airplanes
            .Where(row => row.Value.StoreType == StoreType.Permanent && isSold?.Invoke(row.Key, row.Value) != false)
            .GroupBy(row => nameOf(row.Value), row => row.Key)
            .Where(group => group.Key.Length > 0)
            .ToDictionary(group => group.Key, group => group.ToList());
}
