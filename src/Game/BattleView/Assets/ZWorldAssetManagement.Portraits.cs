using System.Globalization;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The two pictures that the display has of somebody or something.</summary>
public readonly record struct UIContent(Sprite? Card, Sprite? Small);

[Flags]
public enum UIContentFilters
{
    CARD = 1,
    SMALL = 2,
    ALL = 3,
}

/// <summary>Pictures for the display.</summary>
public sealed partial class ZWorldAssetManagement
{
    public Dictionary<long, UIContent> WingmanUIContents { get; } = [];

    public Dictionary<long, UIContent> SpEquipUIContents { get; } = [];

    public Task PreloadWingmanContents(long id, UIContentFilters filters) => Preload(WingmanUIContents, id, "pilot-card/", "pilot-face/", filters);

    public Task PreloadSpEquipContents(long id, UIContentFilters filters) => Preload(SpEquipUIContents, id, "equipment/", "equipment/", filters);

    /// <summary>What isn't there yet is tried again with the next call.</summary>
    private static async Task Preload(Dictionary<long, UIContent> into, long id, string cards, string small, UIContentFilters filters)
    {
        UIContent content = into.GetValueOrDefault(id);
        string name = id.ToString(CultureInfo.InvariantCulture);
        if (content.Card == null && filters.HasFlag(UIContentFilters.CARD))
            content = content with { Card = await ResourceBundle.LoadAsync<Sprite>(cards + name) };
        if (content.Small == null && filters.HasFlag(UIContentFilters.SMALL))
            content = content with { Small = await ResourceBundle.LoadAsync<Sprite>(small + name) };
        into[id] = content;
    }
}
