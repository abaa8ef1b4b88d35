using System.Text.Json;
using Zentor.Design;

namespace Zentor.Networking;

/// <summary>
/// A helmet or a skin that the player already has comes as duskstone, and so do badges of a legend at the last star. Used by servers and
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
            && account.IsAtLastStar(design, legend) ? StonesForBadge
        : 0;

    public static bool IsAtLastStar(this Account account, AllDataSheet design, long pilot) =>
        design.Wingmen.GetValueOrDefault(pilot) is { } row
        && (account.WingmanBackpack ?? []).Select(known => account.Store.findCoreObject(new CoreID(WingmanEntity.Category, known.ID)))
            .OfType<WingmanEntity>().FirstOrDefault(known => known.Template == pilot)?.Star >= row.StarInfo.Count - 1;

    public static long[] Helmets(this Account account) =>
        account.HelmetsJData.Length == 0 ? [] : JsonSerializer.Deserialize<long[]>(account.HelmetsJData)!;
}
