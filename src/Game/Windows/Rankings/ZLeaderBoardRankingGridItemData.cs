using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A place in a leaderboard.</summary>
public sealed class ZLeaderBoardRankingGridItemData : ZTesselGridItemData<ZLeaderBoardRankingGridItemData>
{
    /// <summary>The player's own has the name, helmet and rank of now: they may have changed since the servers' answer.</summary>
    public SLeaderboardInfo Info
    {
        get => ZClient.Account is { } own && own.ID.ID == field.accID
            ? field with { name = own.PlayerName, ImageIndex = (int)own.ImageIndex, Commission = (int)own.Commission } : field;
        set => Set(ref field, value);
    }

    public bool IsPlayer { get; set => Set(ref field, value); }

    public bool IsGoldBG { get; set => Set(ref field, value); }

    /// <summary>Season that replaces the rank on the page of past winners, as "S3".</summary>
    public string SeasonStr { get; set => Set(ref field, value); } = "";

    /// <summary>Text for the place in the player's profile.</summary>
    public string Place { get; set => Set(ref field, value); } = "";
}
