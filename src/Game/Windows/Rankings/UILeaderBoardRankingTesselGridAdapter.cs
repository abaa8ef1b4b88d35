using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The list of everybody on a board.</summary>
public sealed class UILeaderBoardRankingTesselGridAdapter : ZTesselGridAdapter<ZLeaderBoardRankingGridItemData, UILeaderBoardRankingTesselItem>
{
    public void Show(SLeaderboardInfo[]? places)
    {
        SetNewData([.. (places ?? []).Select(place => new ZLeaderBoardRankingGridItemData { Info = place, IsPlayer = place.accID == ZClient.Account?.ID.ID, IsGoldBG = place.rank == 1 })]);
        ResetItems();
    }
}
