using System.Globalization;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>
/// What the player has seen of one kind of things. All that is there at the first look counts as seen, and so it does when
/// the record was lost, unless that begins empty.
/// </summary>
public sealed class SeenRecord(string name)
{
    /// <summary>Must come before the first news: what comes later is new.</summary>
    public void Begin(IReadOnlyCollection<long> things)
    {
        if (ZUtility.GetJsonFromCache(name) == null)
            Renew(things);
    }

    /// <summary>Also what is there at the first look is new then.</summary>
    public void BeginEmpty()
    {
        if (ZUtility.GetJsonFromCache(name) == null)
            ZUtility.UpdateItemRecord(name, []);
    }

    /// <summary>Forgets everything but these.</summary>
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

    /// <summary>And puts out the marks of those that were new.</summary>
    /// <param name="format">Of their nodes' keys.</param>
    public void See(IReadOnlyCollection<long> things, string format)
    {
        List<long> news = FindNew(things);
        See(things);
        news.ForEach(thing => Highlight.Manager.Instance!.Notify(ZHighlight.Key(format, thing)));
    }

    private static string Text(long thing) => thing.ToString(CultureInfo.InvariantCulture);
}
