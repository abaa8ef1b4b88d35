using System.Text.Json;
using Zentor.Design;

namespace Zentor.Networking;

/// <summary>
/// A helmet or a skin that the player already has comes as duskstone, and so do badges that a legend takes for no star. Used by servers and
/// client, so that windows promise what comes.
/// </summary>
public static class SecondOfAKind
{
    private const int StonesForHelmetOrSkin = 50;

    /// <summary>With more than one, energy bought for an event that brings badges would pay for itself.</summary>
    private const int StonesForBadge = 1;

    /// <summary>The duskstone that comes in place of each one; 0 for a thing that the player can use.</summary>
    public static int StonesFor(this Account account, AllDataSheet design, long thing) =>
        account.SkinBackpack?.Any(skin => skin.ID == thing) == true || account.Helmets().Contains(thing) ? StonesForHelmetOrSkin
        : design.Items.GetValueOrDefault(thing) is { Type: ItemType.LegendaryShard, ID1: var legend }
            && account.IsSureOfLastStar(design, legend) ? StonesForBadge
        : 0;

    /// <summary>Whether the pilot has the last star, or all badges for it: a legend waits until the player raises her.</summary>
    public static bool IsSureOfLastStar(this Account account, AllDataSheet design, long pilot) =>
        design.Wingmen.GetValueOrDefault(pilot) is { } row
        && (account.WingmanBackpack ?? []).Select(known => account.Store.findCoreObject(new CoreID(WingmanEntity.Category, known.ID)))
            .OfType<WingmanEntity>().FirstOrDefault(known => known.Template == pilot) is { } one
        && one.SExp >= row.StarInfo.Skip(one.Star).Sum(star => star.STU);

    public static long[] Helmets(this Account account) =>
        account.HelmetsJData.Length == 0 ? [] : JsonSerializer.Deserialize<long[]>(account.HelmetsJData)!;
}
