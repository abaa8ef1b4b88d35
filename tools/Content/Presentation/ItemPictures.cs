using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>
/// Finds an item's picture. It looks in this order for a drawing of the item, of its maker's version, of its kind, and for the
/// icon that stands for the kind in the interface.
/// </summary>
internal static class ItemPictures
{
    private static readonly Dictionary<WeaponCategory, string> _parts = new()
    {
        [WeaponCategory.Engine] = "engine",
        [WeaponCategory.Armor] = "armour",
        [WeaponCategory.FireControl] = "fire-control",
        [WeaponCategory.Gun] = "gun",
        [WeaponCategory.Rocket] = "rocket",
        [WeaponCategory.Missile] = "missile",
    };

    /// <summary>The interface's icons for kinds of items.</summary>
    private static readonly Dictionary<ItemType, string> _signs = new()
    {
        [ItemType.Coin] = "coin",
        [ItemType.Stone] = "stone",
        [ItemType.ActionPoint] = "energy",
        [ItemType.Gift] = "gift",
        [ItemType.Token] = "ticket",
        [ItemType.Medal] = "medal",
    };

    public static string Of(Rows rows, long id, Item item)
    {
        if (item.Type == ItemType.Helmet)
            return $"helmet/{id}"; // taken of its model
        if (item.Type == ItemType.DesignDiagram
            && rows.Document.Airplanes.Values.FirstOrDefault(plane => plane.DesignDiagramID.Contains(id)) is { } built)
            return $"blueprint/{built.Entity.Prefab}"; // the same
        string kind = $"{item.Type}".ToLowerInvariant();
        string part = _parts.GetValueOrDefault(item.WeaponCategory, "");
        return rows.Picture($"item/{id}", $"item/{kind}-{part}-{item.Series.ToLowerInvariant()}", $"item/{kind}-{part}",
            $"item/{kind}", $"kit/icon-{part}", $"kit/icon-{_signs.GetValueOrDefault(item.Type)}", "kit/icon-chest");
    }

    public static string OfPart(Rows rows, WeaponCategory part, long level) =>
        _parts.TryGetValue(part, out string? name) ? rows.Picture($"part/{name}-{level}", $"kit/icon-{name}") : "";
}
