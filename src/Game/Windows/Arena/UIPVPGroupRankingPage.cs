/*
 * Builds the group page from the season, the player's rank and the state of the arena, then plays
 * what is new since the last visit. OnLoad brings the data up to date and calls Refresh, which
 * first finds the design row, stage and energy cost that the later steps read. RefreshRankingInfo
 * may put up the list from before a race and set _doUpgradePerformance. Welcome, started when the
 * page is entered, plays rewards, a new rank, stars and that rise in turn, and stores the place
 * for the next comparison.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The page of the player's group: ranking, chests for the day's stars, and the start of a race.</summary>
public sealed partial class UIPVPGroupRankingPage : IUIPVPPageBase
{
    /// <summary>Seconds before new stars fly in.</summary>
    private const double FirstLook = 0.5;
    /// <summary>
    /// Text IDs for _textPlaces. ShowList takes the first one while there is a rank above the
    /// player's.
    /// </summary>
    private const long PlacesWithArrows = 810009629, Places = 810009636;

    private static readonly Colour _dry = new(0.27f, 0.36f, 0.45f);

    [FromTemplate] private readonly SceneObject _goSeasonTitle = null!;
    [FromTemplate] private readonly UIImage _imageSeasonIcon = null!;
    [FromTemplate] private readonly Countdown _textCurrentPVPCountDown = null!;
    [FromTemplate] private readonly Countdown _textNextPVPCountDown = null!;

    // Parts for the different states of the arena.
    [FromTemplate] private readonly SceneObject _goHasPVPHasPlayerInfo = null!;
    [FromTemplate] private readonly SceneObject _goHasPVPNoPlayerInfo = null!;
    [FromTemplate] private readonly SceneObject _goRestDay = null!;
    [FromTemplate] private readonly SceneObject _goTeaTime = null!;
    [FromTemplate] private readonly Countdown _textTeaTimeCountDown = null!;

    [FromTemplate] private readonly UIImage _imagePlayerRankIcon = null!;
    [FromTemplate] private readonly UIText _textPlayerCurrentRank = null!;
    [FromTemplate] private readonly UIText _textPlayerGroupRank = null!;
    [FromTemplate] private readonly UIText _textPlaces = null!;
    [FromTemplate] private readonly Countdown _textRankingRewardCountDown = null!;
    [FromTemplate] private readonly UIButton _btnRankingReward = null!;
    [FromTemplate] private readonly UIPVPRankingTesselGridAdapter _pvpAdapter = null!;
    [FromTemplate] private readonly UIButton _btnEventDescription = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;

    [FromTemplate] private readonly UIPVPCourse _course = null!;

    /// <summary>Paint behind the rank; grey while the arena is closed.</summary>
    [FromTemplate] private readonly UIImage[] _paint = null!;

    /// <summary>
    /// The template's own colours of _paint, at the same indices. RefreshSeason overwrites the
    /// images, so without this copy the colours couldn't come back when the arena opens.
    /// </summary>
    private Colour[] _wet = [];

    /// <summary>
    /// Design row for the player's rank; null without a season or a matching row. The chests are
    /// then locked and have size 0.
    /// </summary>
    private PVPRankSetting? _pvpRankSettingDesign;

    /// <summary>Stage of today's course; 0 for none.</summary>
    private long _stageID;

    /// <summary>Energy for a race; -1 when it isn't known.</summary>
    private long _requiredAP;

    public void Refresh()
    {
        // Has to come first: the chests, the course, the fleet's free places and the button's cost
        // all depend on the fields that it sets.
        UpdateDesignAndStage();
        RefreshSeason();
        RefreshRankingInfo();
        RefreshStarReward();
        _btnEventDescription.Interactable = HasPVP && !Arena.IsPVPRestDay;
        Stage? course = IsOpen ? ZentorDocument.Instance!.Stages.GetValueOrDefault(_stageID) : null;
        _course.Object.SetActive(course != null);
        if (course != null)
            _course.Show(course);
        // Before the button, which reads the _isFleetLegal set here.
        RefreshFleetAndGroupingInfo();
        RefreshGroupingButton();
    }

    protected override void OnCreated()
    {
        // Must happen before the first Refresh, which may paint over these colours.
        _wet = [.. _paint.Select(splash => splash.Colour)];
        _btnRankingReward.Click.Add(ButtonRankingRewardOnClick);
        _btnEventDescription.Click.Add(ButtonEventDescriptionOnClick);
        _btnTeamEditor.Click.Add(ButtonTeamEditorOnClick);
        _btnGrouping.Click.Add(ButtonGroupingOnClick);
        _btnClose.Click.Add(() => Arena.CloseWindow());
        for (int i = 0; i < _uiStarRewardItemList.Length; i++)
        {
            // Each pair of actions needs its own copy. The loop variable is shared, so with three
            // chests every tap would otherwise pass 3, which is past the last one.
            int index = i;
            _uiStarRewardItemList[i].SetActions(() => OpenRewardPreview(index), () => ButtonStarRewardReceivableOnClick(index));
        }

        this.Listen(EGameEvent.PLAYER_AP_CHANGED, RefreshGroupingButton);
        // The fleet may have been changed in the formation window. Other windows are ignored here.
        this.Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, closed =>
        {
            if (closed.WindowName != ZDefine.WINDOW_FORMATION)
                return;
            RefreshFleetAndGroupingInfo();
            RefreshGroupingButton();
        });
    }

    protected override async Task OnLoad()
    {
        // Refresh fills the list, so the adapter must be ready. An inactive adapter isn't waited
        // for, as the page might otherwise hang here.
        await Wait.Until(() => _pvpAdapter.IsInitialized || !_pvpAdapter.Object.ActiveInHierarchy, Disabled);
        if (Arena.IsOfAnotherDay) // the day has ended while the other page was shown
            await Arena.UpdatePVPInfo();
        Refresh();
    }

    /// <summary>
    /// Not awaited, because the show lasts for seconds and waits for other windows.
    /// </summary>
    protected override void OnEntered() => Welcome().Forget();

    /// <summary>Shows what has changed since the last visit, one thing after the other. Touches are blocked meanwhile.</summary>
    private async Task Welcome()
    {
        new ZentorEventArgs(EGameEvent.UI_PVP_GROUP_PAGE_ENTERED).SendEvent();
        // Kept for the whole method, so that the check after the rewards refers to this visit.
        CancellationToken left = Disabled;
        // Goes on when the page is left, or when the arena is the top window and performs nothing.
        // The token is part of the condition instead of an argument, so that leaving ends the wait
        // without an exception and the rewards below are still shown.
        await Wait.Until(() => left.IsCancellationRequested || UIWindowManager.Instance?.TopWindow == Arena && !Arena.Performing);
        await Arena.ShowWaitingRewards(); // also to players who have left meanwhile, because the servers have paid them
        left.ThrowIfCancellationRequested();
        // The flag and both ranks are read before the data is cleared. Clearing comes before the
        // window opens, so the same promotion isn't announced again if the show is interrupted.
        bool hasRisen = ZUtility.HasPVPGroupPerformance();
        int from = SaveManager.GetInt(ZDefine.KEY_PVP_LAST_PVP_RANK_FROM), to = SaveManager.GetInt(ZDefine.KEY_PVP_LAST_PVP_RANK_TO);
        ZUtility.ClearPVPGroupPerformanceData();
        if (hasRisen && await UIWindowManager.Instance!.OpenWindow<UIPVPRankingUpWindow>(window =>
            window.PlayPVPGroupRankingUp(from, to)) is { } show)
        {
            await show.WaitFinish();
        }

        // Everything from here runs inside the try, because leaving the page ends the waits with
        // an exception and the mask has to go then as well.
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            await Wait.Seconds(FirstLook, Disabled);
            ZLobbyModule.Instance?.SetBlockMask(true); // the change of the page may have removed the mask
            await ShowGainedNewStar();
            // Set by ListBeforeRise during Refresh. The list still shows the old places at this
            // point, and PerformRankingUpgraded replaces it with the current ones.
            if (_doUpgradePerformance)
                await PerformRankingUpgraded();
            // ListBeforeRise compares the next place with this one. If 7 was stored and the player
            // is now 4th, the rise is shown; then 4 is stored, and 4 against 4 shows nothing. An
            // interrupted show doesn't get here, so the older place remains for another try.
            SaveManager.SetInt(ZDefine.KEY_PVP_UPGRADE_PERFORM_RANKING, Arena.PlayerGroupRanking);
        }
        finally
        {
            _doUpgradePerformance = false;
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    private void UpdateDesignAndStage()
    {
        // Reset before anything can return early, so that no values of an earlier season or rank
        // stay behind.
        _pvpRankSettingDesign = null;
        _stageID = 0;
        _requiredAP = -1;
        if (Season is not { } season)
        {
            // Without an arena a missing season is normal; with one, the account refers to a
            // season that the design data lacks.
            if (HasPVP)
                Log.Error($"invalid PVP setting design ID {ZClient.Account!.PVPJoin}");
            return;
        }

        AllDataSheet design = ZentorDocument.Instance!;
        // Ranks count from 1 and the list from 0: rank 3 reads index 2. Rank 0 is treated like
        // rank 1, and a rank beyond the list gives 0.
        long rank = season.RankID.ElementAtOrDefault(Math.Max(ZClient.Account!.PVPRank - 1, 0));
        _pvpRankSettingDesign = design.PVPRankSetting.GetValueOrDefault(rank);
        if (_pvpRankSettingDesign == null)
        {
            // A 0 means that the season lists no such rank, which isn't logged. Any other ID
            // should have had a row.
            if (rank != 0)
                Log.Error($"Invalid PVP rank setting design ID {rank}");
            return;
        }

        _stageID = ZUtility.GetCourse(Arena.PlayerPVPInfo.PVP_Day);
        // A stage that is missing or costs 0 leaves the cost at -1, so no cost is shown and the
        // energy check passes.
        if (design.Stages.GetValueOrDefault(_stageID) is { StageCost: not 0 } stage)
            _requiredAP = ZUtility.GetEnergyCost(stage);
    }

    private void RefreshSeason()
    {
        _goSeasonTitle.SetActive(Season != null);
        ZUtility.Show(_imageSeasonIcon, ZUtility.GetCachedSprite(SeasonContent.ImageAddr)).Forget();
        _imageSeasonIcon.Object.SetActive(!Arena.IsPVPTeaTime); // there is no text beside it then
        for (int i = 0; i < _paint.Length; i++)
            _paint[i].Colour = IsOpen ? _wet[i] : _dry;
        bool pauses = !HasPVP || Arena.IsPVPRestDay;
        _textNextPVPCountDown.Object.SetActive(pauses);
        _textCurrentPVPCountDown.Object.SetActive(IsOpen);
        _goStarRewardCountDown.SetActive(IsOpen);
        // The reload is passed only while time is left. A countdown that starts at its end would
        // otherwise ask for a reload straight away.
        if (pauses)
            _textNextPVPCountDown.Begin(GetRemainedSecondToNextSeason(), LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_TO_NEXT_SEASON),
                GetRemainedSecondToNextSeason() > 0 ? Arena.Reload : null);
        if (Arena.IsPVPTeaTime)
            _textTeaTimeCountDown.Begin(RemainedSecondTeaTime,
                LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_TEA_TIME_LEFT_TIME), Arena.Reload);
        // The remaining countdowns belong to an open arena and aren't started without one.
        if (!IsOpen)
            return;
        _textCurrentPVPCountDown.Begin(RemainedSecondSeason, SeasonContent.CountDown);
        _textRankingRewardCountDown.Begin(RemainedSecondToday,
            LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_REMAINING), Arena.Reload);
        // The account holds the time of the reset, so the server's current time is subtracted to
        // get the seconds left.
        _textStarRewardCountDown.Begin(ZClient.Account!.PVPStarRefresh - ZDayChangedNotifier.GetCurrentServerTimeStamp(),
            LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_STAR_CHEST_RESET));
    }

    private void RefreshRankingInfo()
    {
        _goHasPVPHasPlayerInfo.SetActive(IsOpen && HasGroupRanking);
        _goHasPVPNoPlayerInfo.SetActive(IsOpen && !HasGroupRanking);
        _goRestDay.SetActive(!HasPVP || Arena.IsPVPRestDay);
        _goTeaTime.SetActive(HasPVP && Arena.IsPVPTeaTime);
        // PerformRankingUpgraded hides the floating line at its very end. If it was interrupted,
        // the line would still lie over the list.
        _rectUpgradePerformPlayerTesselItemRoot.Object.SetActive(false);

        // A player without a rank yet, with 0, sees the medal and name of rank 1.
        ZRankingPVPContent rank = ZContentManager.Assets.GetRankingPVP(Math.Max(ZClient.Account!.PVPRank, 1));
        ZUtility.Show(_imagePlayerRankIcon, ZUtility.GetCachedSprite(rank.ImageMedalAddr)).Forget();
        _textPlayerCurrentRank.Text = rank.Name;
        _textPlayerGroupRank.Object.SetActive(IsOpen && HasGroupRanking);
        if (!IsOpen || !HasGroupRanking)
            return;
        // ListBeforeRise also sets _doUpgradePerformance, which is read below and in Welcome. With
        // a saved list from before a rise, the page starts with the old places.
        List<UIPVPWindow.PlayerData> shown = ListBeforeRise() ?? Arena.GroupPlayerDataList;
        // Taken from the list that is shown, so before a rise it is the old place; 0 when the
        // player isn't in it.
        int own = ShowList(shown, hidesPlayer: false)?.PlayerData.Rank ?? 0;
        _pvpAdapter.Offset = 0; // may have been scrolled at the last visit
        ShowGroupRank(own);
        // Brings the old place into view, from which the line will rise: place 7 is index 6.
        // PerformRankingUpgraded waits until this scrolling has ended.
        if (_doUpgradePerformance)
            _pvpAdapter.SmoothScrollTo(own - 1, 1);
    }

    private void ShowGroupRank(int place) => _textPlayerGroupRank.Text = LocalizationManager.Format(GroupPlace, place);

    /// <returns>The player's own line; null when the player isn't in the list.</returns>
    private ZPVPRankingGridItemData? ShowList(List<UIPVPWindow.PlayerData> players, bool hidesPlayer)
    {
        GameConfig config = ZentorDocument.Instance!.GameConfigs;
        // The second limit includes the first. With 3 places for two ranks up and 5 for one, two
        // is 3 and one is 8: places 1 to 3 rise by two ranks and 4 to 8 by one.
        long two = config.PVPAdvance2LV, one = two + config.PVPAdvance1LV, self = ZClient.Account!.ID.ID;
        // With 10 ranks and the player at 8, two are left. At 9 just one is left, so all 8 places
        // of the example above rise by one; at 10 no line is marked.
        int left = (Season?.RankID.Count ?? 0) - Math.Max(ZClient.Account.PVPRank, 1); // ranks above the player's
        _textPlaces.Text = LocalizationManager.Get(left > 0 ? PlacesWithArrows : Places);
        // The two promotion marks exclude each other, and a player without points gets neither.
        // During the rise the player's own line stays hidden, because the floating one stands for
        // it.
        List<ZPVPRankingGridItemData> lines = [.. players.Select(player => new ZPVPRankingGridItemData
        {
            PlayerData = player,
            IsPlayer = player.AccID == self,
            IsGroupRanking = true,
            HideRoot = hidesPlayer && player.AccID == self,
            IsPromotionLevel2 = player.Score > 0 && left > 1 && player.Rank <= two,
            IsPromotionLevel1 = player.Score > 0 && left > 0 && player.Rank <= one && !(left > 1 && player.Rank <= two),
            OnClick = line => UIPVPPlayerDetailWindow.Open(line.PlayerData, isMaster: false).Forget(),
        })];
        _pvpAdapter.SetNewData(lines);
        _pvpAdapter.ResetItems();
        return lines.Find(line => line.IsPlayer);
    }

    private Task ButtonRankingRewardOnClick() => UIWindowManager.Instance!.OpenWindow<UIPVPRankingRewardWindow>(window =>
    {
        // While the arena is closed, -1 is passed in place of a remaining time.
        window.SetRemainedTime(IsOpen ? RemainedSecondToday : -1);
        window.ShowWay(IsOpen);
        // A player who hasn't scored is passed as place 0, whatever place the arena reports.
        return window.InitGroupRanking(
            ZClient.Account!.PVPRank, Arena.PlayerGroupScore > 0 ? Arena.PlayerGroupRanking : 0, ZClient.Account.PVPJoin);
    });

    /// <summary>
    /// Refresh leaves the button usable during tea time, so a tap is ignored here.
    /// </summary>
    private Task ButtonEventDescriptionOnClick() => Arena.IsPVPTeaTime ? Task.CompletedTask
        : UIWindowManager.Instance!.OpenWindow<UIPVPEventDescriptionWindow>(window =>
        {
            window.Assign(_stageID, RemainedSecondStage);
            window.ShowNext(NextCourses());
        });

    /// <summary>The next courses that start before the season ends.</summary>
    private IEnumerable<(long Stage, int Seconds)> NextCourses()
    {
        // Without a design row there are no courses, and nothing is returned.
        IList<long> courses = _pvpRankSettingDesign?.StageID ?? [];
        // PVPStageChange is in days, so 2 gives 172800 seconds. The first of the next courses
        // begins when the current stage ends.
        int turn = (int)ZentorDocument.Instance!.GameConfigs.PVPStageChange * 24 * 60 * 60, begins = RemainedSecondStage;
        // With courses 11, 12 and 13, the current one 12, 3600 seconds left of it, 200000 of the
        // season and a change every 2 days, this returns 13 at 3600 and 11 at 176400. Starting at
        // 1 and stopping before Count leaves out the current course; the remainder wraps round to
        // the start of the list.
        for (int i = 1; i < courses.Count && begins < RemainedSecondSeason; i++, begins += turn)
            yield return (courses[(courses.IndexOf(_stageID) + i) % courses.Count], begins);
    }
}
