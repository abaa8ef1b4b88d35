using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Somebody in one of the arena's lists.</summary>
public sealed class ZPVPRankingGridItemData : ZTesselGridItemData<ZPVPRankingGridItemData>
{
    public required UIPVPWindow.PlayerData PlayerData { get; init; }

    /// <summary>The line stays empty: the player's own floats above the list.</summary>
    public bool HideRoot { get; set => Set(ref field, value); }

    public bool IsPlayer { get; init; }

    /// <summary>In the player's group, or else in the world.</summary>
    public bool IsGroupRanking { get; init; }

    /// <summary>Who stands here this evening rises by two ranks.</summary>
    public bool IsPromotionLevel2 { get; init; }

    /// <summary>By one.</summary>
    public bool IsPromotionLevel1 { get; init; }
}
