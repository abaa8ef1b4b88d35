/*
 * Fills the announcement of a season with its picture and the aircraft for the first place. The
 * opener calls PlayNewSeason, which finds the prize through GetTopRewardAircraft and prepares the
 * window; the timeline starts only once the window has opened.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Announces a new season, with the aircraft that is the first prize.</summary>
public sealed class UIRankingNewSeasonWindow : UIShowWindow
{
    [FromTemplate] private readonly UIImage _imageNewSeason = null!;
    [FromTemplate] private readonly UIImage _imageMainAircraft = null!;
    [FromTemplate] private readonly UIText _textMainAircraft = null!;

    /// <summary>Number of the aircraft that is the first prize; 0 for another prize.</summary>
    public static long GetTopRewardAircraft(long board)
    {
        AllDataSheet design = ZentorDocument.Instance!;
        // Follows the sheets from the board to its first reward, then to what that gives and to
        // its scope. A missing row passes 0 on instead of failing.
        long reward = design.LeaderboardSetting.GetValueOrDefault(board)?.LeaderboardRewardID.FirstOrDefault() ?? 0;
        long give = design.LeaderboardReward.GetValueOrDefault(reward)?.RewardID ?? 0;
        // Takes the first type that names a scope and skips those without one.
        long scope = design.Give.GetValueOrDefault(give)?.GiveType
            .Select(type => type.ST?.ObjList?.ID.FirstOrDefault() ?? 0).FirstOrDefault(id => id != 0) ?? 0;
        // The ID counts as an aircraft only if the scope refers to the table of airplanes. Rows of
        // other tables give 0.
        return design.GiveScopePro.TryGetValue(scope, out GiveScopePro? row) && row.Table == "Airplanes"
            ? row.OS?.List.FirstOrDefault()?.ID ?? 0 : 0;
    }

    public void PlayNewSeason(long board, long season)
    {
        long aircraft = GetTopRewardAircraft(board);
        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraft);
        ZUtility.SetCachedSprite(_imageNewSeason, UIRankingWindow.ContentOf(season).ImageAddr, false).Forget();
        // With another prize the picture is hidden and the name emptied.
        _imageMainAircraft.Object.SetActive(aircraft != 0);
        ZUtility.SetCachedSprite(_imageMainAircraft, content.FullImageAddr, false).Forget();
        _textMainAircraft.Text = aircraft != 0 ? content.Name : "";
        Prepare();
    }

    protected override void OnOpened() => PlayTimelineEffect();
}
