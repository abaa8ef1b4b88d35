using System.Globalization;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>
/// Saves which items of one kind the player has seen. When there is no record yet, or it was lost, all present items count as seen, unless
/// <see cref="BeginEmpty"/> is used.
/// </summary>
public sealed class SeenRecord(string name)
{
    /// <summary>Starts the record with the present items. Call it before the first check for new ones.</summary>
    public void Begin(IReadOnlyCollection<long> things)
    {
        if (ZUtility.GetJsonFromCache(name) == null)
            Renew(things);
    }

    /// <summary>Starts an empty record, so that the present items are new, too.</summary>
    public void BeginEmpty()
    {
        if (ZUtility.GetJsonFromCache(name) == null)
            ZUtility.UpdateItemRecord(name, []);
    }

    /// <summary>Replaces the record by these items.</summary>
    public void Renew(IReadOnlyCollection<long> things)
    {
        ZUtility.UpdateItemRecord(name, []);
        See(things);
    }

    public List<long> FindNew(IReadOnlyCollection<long> things) => ZUtility.FindNewItems(name, things, Text);

    public bool IsNew(long thing) => ZUtility.IsNewItem(name, thing, Text);

    public void See(IReadOnlyCollection<long> things)
    {
        if (ZUtility.GetJsonFromCache(name) == null || FindNew(things).Count > 0)
            ZUtility.UpdateItemRecord(name, things, Text);
    }

    /// <summary>Marks the items as seen and updates the badges of those that were new.</summary>
    /// <param name="format">Key of the items' nodes, with {0} for the number.</param>
    public void See(IReadOnlyCollection<long> things, string format)
    {
        List<long> news = FindNew(things);
        See(things);
        news.ForEach(thing => Highlight.Manager.Instance!.Notify(ZHighlight.Key(format, thing)));
    }

    private static string Text(long thing) => thing.ToString(CultureInfo.InvariantCulture);
}
