/*
 * Builds the list of arena rewards, either by places within a group for each rank or by places in
 * the world ranking. Both Init methods clear the old list, work out ranges of places and pass each
 * to CreateRewardItem, which also fills the line on top when the range is the player's own.
 * ShowList then lays out the result. Clear sets the state for a player without a reward, and only
 * an own range changes it.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lists the arena's daily rewards for each rank and place. The player's own is on top and marked in the list.</summary>
public sealed class UIPVPRankingRewardWindow : UIGenericWindow
{
    private const string Range = "{0} \n {1} ~ {2}";
    private const long FlyOne = 810009620;

    [FromTemplate] private readonly SceneObject _goCountDownRoot = null!;
    [FromTemplate] private readonly Countdown _textCountDown = null!;
    [FromTemplate] private readonly SceneObject _goNoRewawrd = null!;
    [FromTemplate] private readonly SceneObject _goArrowLegend = null!;
    [FromTemplate] private readonly UIText _textWayToReward = null!;
    [FromTemplate] private readonly UIPVPPayLine _uiPlayerRewardItem = null!;
    [FromTemplate] private readonly Sprite _imageRewardBGLight = null!;
    [FromTemplate] private readonly Sprite _imageRewardBGNormal = null!;
    [FromTemplate] private readonly UIScrollView _scrollRectReward = null!;
    [FromTemplate] private readonly SceneObject _goRewardRoot = null!;
    [FromTemplate] private readonly SceneObject _uiRewardItemRes = null!;

    /// <summary>
    /// The copies made for the current list, kept so that Clear can destroy them before the next
    /// one is built.
    /// </summary>
    private readonly List<SceneObject> _rewardItemList = [];

    /// <param name="remainedTime">Seconds until the day's results; negative on days without races.</param>
    public void SetRemainedTime(int remainedTime)
    {
        // 0 still shows the countdown; only negative values hide it.
        _goCountDownRoot.SetActive(remainedTime >= 0);
        _textCountDown.Begin(remainedTime, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_RESULT));
    }

    /// <summary>Whether to tell how to get a reward. Not on days without races, when nobody can.</summary>
    public void ShowWay(bool isThere) => _textWayToReward.Object.SetActive(isThere);

    /// <param name="playerGroupRanking">The player's place in the group; 0 without a race today, which gives no reward.</param>
    public async Task InitGroupRanking(long playerRanking, long playerGroupRanking, long pvpSettingID)
    {
        Clear();
        AllDataSheet design = ZentorDocument.Instance!;
        // With an unknown setting the window stays as Clear left it: no lines, and the notice that
        // there is no reward.
        if (!design.PVPSetting.TryGetValue(pvpSettingID, out PVPSetting? season))
            return;
        _textWayToReward.Text = LocalizationManager.Get(FlyOne);
        // Last places of the two upper ranges. If 2 places rise by two ranks and 3 by one, two is
        // 2 and one is 5, so the ranges are 1 to 2, 3 to 5, and 6 to the group's size.
        long two = design.GameConfigs.PVPAdvance2LV, one = two + design.GameConfigs.PVPAdvance1LV;
        // IDs without a design are dropped, and the highest rank comes first.
        foreach (PVPRankSetting rank in season.RankID.Select(id => design.PVPRankSetting.GetValueOrDefault(id))
            .OfType<PVPRankSetting>().OrderByDescending(rank => rank.Rank))
        {
            ZRankingPVPContent content = ZContentManager.Assets.GetRankingPVP(rank.Rank);
            Sprite? medal = await ZUtility.GetCachedSprite(content.ImageMedalAddr);
            (long From, long To, long Give, int Ranks)[] bands =
            [
                (1, two, rank.DailyRankingReward2LV, 2),
                (two + 1, one, rank.DailyRankingReward1LV, 1),
                (one + 1, design.GameConfigs.PVPGroupNum, rank.DailyRankingReward, 0),
            ];
            // The arrows are capped by the ranks left above. In a season of 5 ranks, the best
            // range of rank 4 shows Min(2, 1) = 1 and that of rank 5 shows 0. A group place of 0
            // is below the first range and so marks no line.
            foreach ((long from, long to, long give, int ranks) in bands)
                CreateRewardItem(string.Format(Range, content.Name, from, to), give, medal,
                    rank.Rank == playerRanking && playerGroupRanking >= from && playerGroupRanking <= to,
                    (int)Math.Min(ranks, season.RankID.Count - rank.Rank));
        }

        ShowList();
    }

    /// <param name="playerWorldRanking">The player's place in the world ranking; 0 for none.</param>
    public async Task InitWorldRanking(long playerRanking, long playerWorldRanking, long pvpSettingID)
    {
        Clear();
        AllDataSheet design = ZentorDocument.Instance!;
        if (!design.PVPSetting.TryGetValue(pvpSettingID, out PVPSetting? season))
            return;
        _goArrowLegend.SetActive(false); // nobody flies higher than these
        _textWayToReward.Text = UIPVPWorldRankingPage.WayIn(playerRanking, season.RankID.Count);
        Sprite? medal = await ZUtility.GetCachedSprite(ZContentManager.Assets.GetRankingPVP(season.RankID.Count).ImageMedalAddr);
        // Each row holds only its last place and starts right after the row before, so the rows
        // must be listed from the best place down. Last places of 1, 3 and 10 give "1", "2 ~ 3"
        // and "4 ~ 10".
        long from = 1;
        foreach (LeaderboardReward row in season.PVPMasterRewardID.Select(id => design.LeaderboardReward.GetValueOrDefault(id))
            .OfType<LeaderboardReward>())
        {
            long to = row.RangeType.Ranking;
            // Only a player of the highest rank can own a line here, and a world place of 0
            // matches none.
            CreateRewardItem(from == to ? $"{from}" : $"{from} ~ {to}", row.RewardID, medal,
                playerRanking == season.RankID.Count && playerWorldRanking >= from && playerWorldRanking <= to, 0);
            from = to + 1;
        }

        ShowList();
    }

    protected override void OnWindowAwake() => this.Listen(EGameEvent.DAY_CHANGED, () =>
    {
        // The event can arrive while the window isn't running, and then there is nothing to close.
        if (IsRunning)
            Close().Forget(); // the arena behind it loads the new day
    });

    private void CreateRewardItem(string title, long giveID, Sprite? medal, bool isOwn, int ranks)
    {
        SceneObject copy = _uiRewardItemRes.Copy(_goRewardRoot);
        copy.SetActive(true);
        copy.Get<UIPVPPayLine>()!.Show(title, giveID, medal, isOwn ? _imageRewardBGLight : _imageRewardBGNormal, ranks);
        _rewardItemList.Add(copy);
        if (!isOwn)
            return;
        // The notice and the player's own line exclude each other; Clear sets them the other way
        // round. The line on top gets null as its ground, which leaves its background as it is.
        _goNoRewawrd.SetActive(false);
        _uiPlayerRewardItem.Object.SetActive(true);
        _uiPlayerRewardItem.Show(title, giveID, medal, null, ranks);
    }

    private void Clear()
    {
        foreach (SceneObject line in _rewardItemList)
            line.Destroy();
        _rewardItemList.Clear();
        _goNoRewawrd.SetActive(true);
        _goArrowLegend.SetActive(true);
        _uiPlayerRewardItem.Object.SetActive(false);
    }

    private void ShowList()
    {
        // The layout is rebuilt first, so that the scroll position is applied to the new height of
        // the list.
        UILayout.Rebuild(_goRewardRoot);
        _scrollRectReward.VerticalPosition = 1;
    }
}
