/*
 * Shows the season, the player's level and the points towards the next one, and sells further
 * levels. BuyLevel offers a single level and BuyLevels a chosen number; both remember the season
 * at opening and end in BuyLevelsFromServer, which buys, redraws the level, reloads the pass and
 * turns to the rewards. ShowElitePassLevel compares the account with the level and score it showed
 * last to decide what to animate, then stores the new ones. FlyPoints stands apart and only
 * animates the points of visible missions.
 */
using System.Numerics;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The upper part of the window: level, progress, and the price of the next levels.
public sealed partial class UIElitePassWindow
{
    private const long
        BuyLevelText = 810006022,
        TopLevel = ZDefine.LOCALIZATION_BUY_ELITE_PASS_LEVEL_MAX_LEVEL,
        LevelTitle = ZDefine.LOCALIZATION_BUY_ELITE_PASS_LEVEL_SUCCESS_TITLE,
        LevelQuestion = ZDefine.LOCALIZATION_BUY_ELITE_PASS_LEVEL_SINGLE_MESSAGE;
    private const float BarSeconds = 0.5f, FlightSeconds = 0.6f;

    [FromTemplate] private readonly UIImage _ImageSeason = null!;
    [FromTemplate] private readonly UIText _seasonName = null!;
    [FromTemplate] private readonly Countdown _TextSeasonRemaining = null!;
    [FromTemplate] private readonly UIButton _ButtonBuyElitePassLevel = null!;
    [FromTemplate] private readonly UIText _TextBuyElitePassLevel = null!;
    [FromTemplate] private readonly UIText _TextCurrentLevel = null!;
    [FromTemplate] private readonly UIText _TextCurrentExp = null!;
    [FromTemplate] private readonly UIImage _ImageExpProgressBar = null!;
    [FromTemplate] private readonly UIEffectPlayer _UIEffectPlayer = null!;

    /// <summary>Shows a mission's points while they fly to the level.</summary>
    [FromTemplate] private readonly SceneObject _points = null!;

    /// <summary>
    /// Level and score as last displayed, not the account's present state. They are the starting
    /// point of the next animation.
    /// </summary>
    private int _LastSeasonLevel;
    private int _LastSeasonScore;

    /// <summary>Asks before levels are bought.</summary>
    protected override void BuyLevel()
    {
        // Kept in a local variable, because _term may have changed by the time the player answers.
        // The price and the gap below are likewise those of the moment of asking.
        long term = _term;
        long cost = ZentorDocument.Instance!.PriceOf(ZClient.Account!.SeasonLV, ZClient.Account.SeasonLV + 1, ZClient.Account.SeasonScore);
        string gap = Track.TellGap(ZClient.Account.SeasonLV, ZClient.Account.SeasonLV + 1);
        ZUtility.Open<UIMaterialConsumedConfirmWindow>(window =>
        {
            window.SetWindowTitle(LocalizationManager.Get(LevelTitle), LocalizationManager.Get(LevelQuestion));
            window.SetMessage(gap.Length > 0, gap);
            window.SetCoin(false, 0);
            window.SetStone(true, cost);
            window.AssignItem(false, [], [], []);
            window.SetOnClickAction(_ => BuyLevelsFromServer(1, term));
        });
    }

    private void BuyLevels()
    {
        long term = _term;
        // At the top level nothing opens, so the slider in that window has at least one level to
        // offer.
        if (ZClient.Account!.SeasonLV < Track.Rows.Count)
            ZUtility.Open<UIElitePassBuyLevelConfirmWindow>(window =>
                window.Assign(Track, ZClient.Account!.SeasonLV, levels => BuyLevelsFromServer(levels, term)));
    }

    /// <param name="term">The season for which the price was shown.
    /// In the next one all levels up to the same target would have to be paid.</param>
    private void BuyLevelsFromServer(int levels, long term) => Once(async () =>
    {
        // Compares the season of the shown price with the present one before anything is sent.
        if (term != CurrentTerm)
        {
            ZUtility.ShowFloatingWindow(NewSeason, showIcon: true);
            return;
        }

        // The server is given the target level, not the number of levels: 3 levels bought at level
        // 12 ask for 15.
        if (!(await ZClient.Instance!.SeasonLvUpgrade(_seasonTemplate, ZClient.Account!.SeasonLV + levels)).Succeed())
            return;
        new ZentorEventPlayerInfoArgs().SendEvent();
        ShowElitePassLevel(animated: true);
        // The pass is loaded before the page turns, because the page unlocks the new rows on being
        // shown and needs the new progress for that.
        await LoadPass();
        await _turns.MoveTo((int)PAGE_TYPE.PAGE_ELITE_PASS); // if it wasn't shown, it unlocks the new levels now
        new ZentorEventCarrierElitePassBuyLevelArgs().SendEvent();
    }).Forget();

    /// <param name="animated">True to let the points count up.</param>
    private void ShowElitePassLevel(bool animated)
    {
        int level = ZClient.Account!.SeasonLV, score = ZClient.Account.SeasonScore;
        // Has to be decided before the last level is overwritten below.
        bool isNewLevel = animated && level > _LastSeasonLevel;
        if (isNewLevel)
            _UIEffectPlayer.Play();
        _TextCurrentLevel.Text = $"{level}";
        // Stops a count that is still running, which would otherwise keep writing its old points
        // over the new ones.
        Tween.KillAll(_ImageExpProgressBar);
        // A new level starts from an empty bar. Going from 80 points at level 4 to 20 at level 5
        // counts from 0 to 20, not down from 80; within a level, 80 to 95 counts on from 80. An
        // unchanged score is set at once.
        if (animated && (isNewLevel || score > _LastSeasonScore))
            Tween.Count(isNewLevel ? 0L : _LastSeasonScore, score, BarSeconds, ShowScore, _ImageExpProgressBar).Unscaled();
        else
            ShowScore(score);
        _LastSeasonLevel = level;
        _LastSeasonScore = score;

        bool isTop = level >= Track.Rows.Count;
        _ButtonBuyElitePassLevel.Interactable = !isTop;
        _TextBuyElitePassLevel.Text = LocalizationManager.Get(isTop ? TopLevel : BuyLevelText);
        ShowSeason();
    }

    private void ShowScore(long score)
    {
        int level = ZClient.Account!.SeasonLV;
        // At the top level 0 stands for no next level: the text then shows the score alone and the
        // bar is full, and the division is avoided. Below it, 150 of 600 points fill the bar to
        // 0.25.
        long needed = level < Track.Rows.Count ? ZentorDocument.Instance!.ScoreFrom(level) : 0;
        _TextCurrentExp.Text = needed > 0 ? $"{NumberTexts.Grouped[score]} / {NumberTexts.Grouped[needed]}" : NumberTexts.Grouped[score];
        _ImageExpProgressBar.FillAmount = needed > 0 ? (float)score / needed : 1;
    }

    private void ShowSeason()
    {
        Design.Terms.Term? term = ZUtility.GetPassTerm(ShopID);
        // Without a running season the number 0 is passed on, and the countdown is hidden below.
        ZRankingSeasonContent season = SeasonOf(term?.Number ?? 0);
        _seasonName.Text = season.Name;
        ZUtility.SetImageAsync(_ImageSeason, season.ImageAddr).Forget();
        _TextSeasonRemaining.Object.SetActive(term != null);
        if (term is { } running)
            _TextSeasonRemaining.Begin(running.Ends - ZDayChangedNotifier.GetCurrentServerTimeStamp(), season.CountDown);
    }

    /// <summary>Name and pictures of a season. The pass contains the number of its first one.</summary>
    private ZRankingSeasonContent SeasonOf(long term) =>
        ZUtility.GetSeasonContent(ZentorDocument.Instance!.ElitePassSetting[PassID].Type?.Season ?? 1, term);

    /// <summary>Lets the missions' points fly to the level.</summary>
    private Task FlyPoints(IReadOnlyList<UIEliteMissionItem> missions)
    {
        // Already completed, so that a caller doesn't wait when no mission is visible.
        Task last = Task.CompletedTask;
        foreach (UIEliteMissionItem mission in missions.Where(mission => mission.Object.ActiveInHierarchy))
        {
            SceneObject copy = _points.Copy();
            copy.SetActive(true);
            copy.Transform.Position = mission.Points.Position;
            copy.Get<UIText>()!.Text = $"+{mission.Score}";
            // The copy is placed by its world position but moves in its parent's space, so the
            // level text's position has to be converted first.
            Vector3 goal = copy.Transform.Parent!.ToLocal(_TextCurrentLevel.Rect.Position);
            // The flights start together and last equally long, so the task of the last one stands
            // for all of them. Each copy destroys itself on arrival.
            last = copy.Rect.LocalMoveTo(goal, FlightSeconds).Ease(Ease.InOutQuad).Unscaled().OnComplete(() => copy.Destroy()).Task;
        }

        return last;
    }
}
