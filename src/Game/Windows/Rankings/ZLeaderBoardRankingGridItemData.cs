using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A place on a board.</summary>
public sealed class ZLeaderBoardRankingGridItemData : ZTesselGridItemData<ZLeaderBoardRankingGridItemData>
{
    public SLeaderboardInfo Info { get; set => Set(ref field, value); }

    public bool IsPlayer { get; set => Set(ref field, value); }

    public bool IsGoldBG { get; set => Set(ref field, value); }

    /// <summary>"S3" in the hall of fame, where it stands in the place of the rank.</summary>
    public string SeasonStr { get; set => Set(ref field, value); } = "";

    /// <summary>In the words of this board, for the profile.</summary>
    public string Place { get; set => Set(ref field, value); } = "";
}
