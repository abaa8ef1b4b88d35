using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The list of a leaderboard.</summary>
public sealed class UILeaderBoardRankingTesselGridAdapter
    : ZTesselGridAdapter<ZLeaderBoardRankingGridItemData, UILeaderBoardRankingTesselItem>
{
    /// <param name="words">Text for a place in the profile, with {0} for the number.</param>
    public void Show(SLeaderboardInfo[]? places, string words) =>
        Show([.. (places ?? []).Select(place => ItemOf(place, words, isPlayer: place.accID == ZClient.Account?.ID.ID))]);

    public void Show(List<ZLeaderBoardRankingGridItemData> places)
    {
        SetNewData(places);
        ResetItems();
        Offset = 0; // the last board may have been scrolled
    }

    /// <summary>Shows the player's own line, or a hint when the player has no place yet.</summary>
    public static void ShowOwn(SLeaderboardInfo own, string words, UILeaderBoardLine line, SceneObject otherwise)
    {
        bool isListed = own is { accID: not 0, score: >= 0, rank: > 0 };
        otherwise.SetActive(!isListed);
        line.Object.SetActive(isListed);
        if (isListed)
            line.Assign(ItemOf(own, words, isPlayer: true));
    }

    private static ZLeaderBoardRankingGridItemData ItemOf(SLeaderboardInfo place, string words, bool isPlayer) =>
        new()
        {
            Info = place,
            IsPlayer = isPlayer,
            IsGoldBG = place.rank == 1,
            Place = string.Format(CultureInfo.InvariantCulture, words, NumberTexts.Grouped[place.rank]),
        };
}
