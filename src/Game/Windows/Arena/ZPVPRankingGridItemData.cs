using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A player in one of the arena's rankings.</summary>
public sealed class ZPVPRankingGridItemData : ZTesselGridItemData<ZPVPRankingGridItemData>
{
    /// <summary>
    /// What the line shows. The player's own has the name, helmet and rank of now: they may have changed since the servers' answer.
    /// </summary>
    public required UIPVPWindow.PlayerData PlayerData
    {
        get => IsPlayer && ZClient.Account is { } own
            ? field with { Name = own.PlayerName, Helmet = own.ImageIndex, Commission = own.Commission } : field;
        init;
    }

    /// <summary>True to leave the line empty while the player's floats above the list.</summary>
    public bool HideRoot { get; set => Set(ref field, value); }

    public bool IsPlayer { get; init; }

    /// <summary>True for the list of the player's group.</summary>
    public bool IsGroupRanking { get; init; }

    /// <summary>True for the world's list. Its lines have backgrounds of their own.</summary>
    public bool IsWorldRanking { get; init; }

    /// <summary>True for places that rise by two ranks at the end of the day.</summary>
    public bool IsPromotionLevel2 { get; init; }

    /// <summary>True for places that rise by one rank.</summary>
    public bool IsPromotionLevel1 { get; init; }
}
