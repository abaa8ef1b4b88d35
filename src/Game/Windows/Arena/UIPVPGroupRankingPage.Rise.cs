using System.Numerics;
using System.Text.Json;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Animates a better place in the group. The page first shows the list from before the race. The player's line floats above it, the list
// changes and scrolls, place and points count up, and the line takes its new place.
public sealed partial class UIPVPGroupRankingPage
{
    private const long GroupPlace = 810009609;

    private const float Lifted = 1.05f, LiftSeconds = 0.2f, FadeSeconds = 0.5f, RollSeconds = 1.5f, SettleSeconds = 0.6f;

    /// <summary>Covers the list while its lines change.</summary>
    [FromTemplate] private readonly UIImage _imageUpgradePerformMask = null!;
    [FromTemplate] private readonly RectTransform _rectUpgradePerformPlayerTesselItemRoot = null!;
    [FromTemplate] private readonly UIPVPRankingTesselItem _uiUpgradePerformPlayerTesselItem = null!;

    private bool _doUpgradePerformance;

    /// <summary>Saves the list. Call it when a race begins.</summary>
    public static void SaveUpgradePerformDataList(IReadOnlyList<UIPVPWindow.PlayerData> group) =>
        SaveManager.SetString(ZDefine.KEY_PVP_UPGRADE_PERFORM_DATA_LIST, JsonSerializer.Serialize(group));

    /// <summary>The list from before the race; null when the player's place hasn't improved since.</summary>
    private List<UIPVPWindow.PlayerData>? ListBeforeRise()
    {
        _doUpgradePerformance = false;
        if (Arena.PlayerGroupScore == 0 || Arena.PlayerGroupRanking >= SaveManager.GetInt(ZDefine.KEY_PVP_UPGRADE_PERFORM_RANKING))
            return null;
        try
        {
            var before = JsonSerializer.Deserialize<List<UIPVPWindow.PlayerData>>(
                SaveManager.GetString(ZDefine.KEY_PVP_UPGRADE_PERFORM_DATA_LIST));
            _doUpgradePerformance = before?.Exists(player => player.AccID == ZClient.Account!.ID.ID) == true;
            return _doUpgradePerformance ? before : null;
        }
        catch (JsonException)
        {
            return null; // nothing was saved
        }
    }

    private async Task PerformRankingUpgraded()
    {
        await Wait.While(() => _pvpAdapter.IsSmoothScrolling, Disabled);
        if (_pvpAdapter.Data.Find(line => line.IsPlayer) is not { } old)
            return;
        int oldRank = old.PlayerData.Rank, oldScore = old.PlayerData.Score;
        RectTransform floating = _rectUpgradePerformPlayerTesselItemRoot;
        _uiUpgradePerformPlayerTesselItem.Assign(new ZPVPRankingGridItemData
        {
            PlayerData = old.PlayerData,
            IsPlayer = true,
            IsGroupRanking = true,
            IsPromotionLevel2 = old.IsPromotionLevel2,
            IsPromotionLevel1 = old.IsPromotionLevel1,
        });
        if (PlaceOf(oldRank - 1) is { } start)
            floating.LocalPosition = start;
        floating.LocalScale = Vector3.One;
        floating.Object.SetActive(true);
        old.HideRoot = true;
        _pvpAdapter.RefreshItems();
        await floating.ScaleTo(Lifted, LiftSeconds).Unscaled().Task;

        await Fade(1);
        ZPVPRankingGridItemData? own = ShowList(Arena.GroupPlayerDataList, hidesPlayer: true);
        await Fade(0);
        int rank = Arena.PlayerGroupRanking, score = Arena.PlayerGroupScore;
        var rolled = new TaskCompletionSource();
        AudioManager.PlaySound("counting");
        _pvpAdapter.SmoothScrollTo(rank - 1, RollSeconds, placeInView: 0.3f, progress: share =>
        {
            float counted = MathF.Min(1, 2 * share); // the numbers reach their end before the movement does
            int place = (int)(oldRank + (rank - oldRank) * counted);
            _uiUpgradePerformPlayerTesselItem.SetRankForcibly(place);
            _uiUpgradePerformPlayerTesselItem.SetScoreForcibly((long)(oldScore + (score - oldScore) * counted));
            ShowGroupRank(place);
        }, done: rolled.SetResult, replace: true);
        await rolled.Task;
        _uiUpgradePerformPlayerTesselItem.SetRankForcibly(rank);
        _uiUpgradePerformPlayerTesselItem.SetScoreForcibly(score);
        ShowGroupRank(rank);

        if (PlaceOf(rank - 1) is { } goal)
            await Task.WhenAll(floating.LocalMoveTo(goal, SettleSeconds).Unscaled().Task,
                floating.ScaleTo(1, SettleSeconds).Unscaled().Task);
        AudioManager.PlaySound("strike");
        if (own != null)
            own.HideRoot = false;
        _pvpAdapter.RefreshItems();
        floating.Object.SetActive(false);
    }

    /// <summary>Position of the floating line over a line of the list; null while that one isn't visible.</summary>
    private Vector3? PlaceOf(int index) => _pvpAdapter.FindVisible(index) is { } cell
        ? _rectUpgradePerformPlayerTesselItemRoot.Parent!.ToLocal(cell.Root.Rect.ToWorld(new Vector3(cell.Root.Rect.Area.Centre, 0)))
        : null;

    private Task Fade(float alpha) => _imageUpgradePerformMask.FadeTo(alpha, FadeSeconds / 2).Unscaled().Task;
}
