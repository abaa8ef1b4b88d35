using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.BattleView;

/// <summary>The card and the small picture of a pilot, a helmet or a piece of equipment.</summary>
public readonly record struct UIContent(Sprite? Card, Sprite? Small);

[Flags]
public enum UIContentFilters
{
    CARD = 1,
    SMALL = 2,
    ALL = 3,
}

// Pictures of pilots, helmets and equipment for the display.
public sealed partial class ZWorldAssetManagement
{
    /// <summary>The player's own helmet. The first one loaded stays.</summary>
    public UIContent HelmetUIContent { get; private set; }

    public Dictionary<long, UIContent> WingmanUIContents { get; } = [];

    public Dictionary<long, UIContent> SpEquipUIContents { get; } = [];

    public async Task PreloadHelmetContents(long id, UIContentFilters filters)
    {
        ZHelmetContent shown = ZContentManager.Assets.GetHelmet(id);
        HelmetUIContent = await Fill(HelmetUIContent, shown.CardImageAddr, shown.SmallImageAddr, filters);
    }

    public async Task PreloadWingmanContents(long id, UIContentFilters filters)
    {
        ZWingmanContent shown = ZContentManager.Assets.GetWingman(id);
        WingmanUIContents[id] = await Fill(WingmanUIContents.GetValueOrDefault(id), shown.CardImageAddr, shown.SmallImageAddr, filters);
    }

    public async Task PreloadSpEquipContents(long id, UIContentFilters filters)
    {
        ZSpEquipContent shown = ZContentManager.Assets.GetSpEquip(id);
        SpEquipUIContents[id] = await Fill(SpEquipUIContents.GetValueOrDefault(id), shown.CardImageAddr, shown.SmallImageAddr, filters);
    }

    /// <summary>Loads the pictures that are asked for and still missing. One that fails is tried again with the next call.</summary>
    private static async Task<UIContent> Fill(
        UIContent content, AssetReferenceSprite card, AssetReferenceSprite small, UIContentFilters filters)
    {
        if (content.Card == null && filters.HasFlag(UIContentFilters.CARD) && card.AssetGUID.Length > 0)
            content = content with { Card = await card.LoadAsync() };
        if (content.Small == null && filters.HasFlag(UIContentFilters.SMALL) && small.AssetGUID.Length > 0)
            content = content with { Small = await small.LoadAsync() };
        return content;
    }
}
