using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The season: its pass with a reward for each level, and the missions that raise the level.</summary>
public sealed partial class UIElitePassWindow : ZElitePassBase
{
    public enum PAGE_TYPE
    {
        PAGE_ELITE_PASS,
        PAGE_DAILY_MISSION,
        PAGE_WEEKLY_MISSION,
        PAGE_SEASON_MISSION,
    }

    private const long
        GetThePass = ZDefine.LOCALIZATION_UNLOCK_OBTAIN_ELITE_PASS,
        ReachLevel = ZDefine.LOCALIZATION_UNLOCK_REACH_ELITE_PASS_LEVEL,
        PassObtained = ZDefine.LOCALIZATION_MALL_GAINED_ELITE_PASS_CONTENT;
    private const long Delivered = ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_TITLE,
        SignedFor = ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_MESSING;
    private const long
        FreeLevel = ZDefine.LOCALIZATION_ELITE_PASS_RECEIVE_FREE_SUCCESS_MESSING,
        FreeLevels = ZDefine.LOCALIZATION_ELITE_PASS_RECEIVE_FREE_MULTI_SUCCESS_MESSING,
        PassLevel = ZDefine.LOCALIZATION_ELITE_PASS_RECEIVE_SUCCESS_MESSING,
        PassLevels = ZDefine.LOCALIZATION_ELITE_PASS_RECEIVE_MULTI_SUCCESS_MESSING;
    private const long NewMissions = ZDefine.LOCALIZATION_DEPLOYMENT_REFRESH_CONFIRM_TITLE,
        SeasonOver = 800910008, SeasonBegins = 800910009;

    /// <summary>Key of the last season whose beginning was shown on this device.</summary>
    private const string WelcomedKey = "Carrier.ElitePass.New.Session.ActivityID";

    /// <summary>Seconds until the next attempt when a new day's missions couldn't be loaded.</summary>
    private const double NextTry = 60;

    /// <summary>In the order of <see cref="PAGE_TYPE"/>.</summary>
    [FromTemplate] private readonly UIPageBase[] _pages = null!;

    [FromTemplate] private readonly UIEliteMissionPage _daily = null!;
    [FromTemplate] private readonly UIEliteWeeklyMissionPage _weekly = null!;
    [FromTemplate] private readonly UIEliteMissionPage _season = null!;
    [FromTemplate] private readonly Countdown _TextDayRefresh = null!;
    [FromTemplate] private readonly SceneObject _head = null!;

    /// <summary>Shown when there is no season.</summary>
    [FromTemplate] private readonly SceneObject _nothing = null!;

    private PageTurns _turns = null!;
    private long _seasonTemplate; // used for the purchase of levels
    private long _dayRefresh;
    private long _term;
    private bool _isNewSeason; // true when the season's beginning has to be shown
    private PassInfo? _unseen; // levels that were gained while another page was shown

    protected override string PassText => LocalizationManager.Get(GetThePass);

    protected override string BuyText => LocalizationManager.Get(ZDefine.LOCALIZATION_BUY_PASS);

    private static string NewSeason => LocalizationManager.Get(SeasonOver) + LocalizationManager.Get(SeasonBegins);

    private long CurrentTerm => ZUtility.GetPassTerm(ShopID)?.Number ?? 0;

    private bool IsTrackShown => _turns.Index == (int)PAGE_TYPE.PAGE_ELITE_PASS && !_turns.IsChanging;

    /// <summary>False also while the window is filled before it opens.</summary>
    private bool IsTrackSeen => IsTrackShown && UIWindowManager.Instance!.IsWindowOpened(WindowName);

    public static Task OpenFresh() => UIWindowManager.Instance!.OpenWindow<UIElitePassWindow>(window => window.RefreshWindowInfo());

    /// <summary>Loads pass and missions. Await it before the window is shown.</summary>
    public async Task RefreshWindowInfo()
    {
        if (PassID == 0 && await ZUtility.GetElitePassInfo() is { } sold)
        {
            ShopID = sold.ShopID;
            ShopItemID = sold.ShopItemID;
            PassID = sold.PassID;
            await Build();
        }

        bool isThere = PassID > 0 && await LoadSeason() && await LoadPass();
        _head.SetActive(isThere);
        _nothing.SetActive(!isThere);
        foreach (UIPageBase page in _pages)
            page.Object.SetActive(isThere && _turns.Index >= 0 && page == _pages[_turns.Index]);
        if (!isThere)
            return;
        ShowMissions(); // only now is it known whether the player has the pass
        ShowElitePassLevel(animated: false);
        await _turns.MoveTo(Math.Max(_turns.Index, 0));
        Track.MoveFocusReward(ZClient.Account!.SeasonLV, atOnce: true);
    }

    protected override void OnWindowAwake()
    {
        base.OnWindowAwake();
        _turns = new PageTurns(_pages);
        _turns.Reset();
        foreach (UIEliteMissionPage page in new[] { _daily, _weekly, _season })
            page.SetOnClickAction(missions => Once(() => ClaimMissions(missions)));
        ((UIElitePassPage)_pages[(int)PAGE_TYPE.PAGE_ELITE_PASS]).Entered = () => ShowUnseen().Forget();
        _ButtonBuyElitePassLevel.Click.Add(BuyLevels);
        this.Listen(EGameEvent.DAY_CHANGED, () => BeginDay().Forget());
    }

    protected override void OnOpened()
    {
        if (IsTrackShown)
            ShowUnseen().Forget();
        TellSeen(); // the window opens on the page that was shown last
    }

    protected override string LockedText(UIElitePassItem row) => LocalizationManager.Format(ReachLevel, row.UnlockLevel);

    protected override void OnPassBought()
    {
        new ZentorEventArgs(EGameEvent.CARRIER_ELITEPASS_BUY_PASS).SendEvent();
        _UIEffectPlayer.Play();
    }

    /// <summary>Unlocks the missions of the pass.</summary>
    protected override void OnPassOpened()
    {
        ZUtility.ShowFloatingWindow(LocalizationManager.Get(PassObtained), showIcon: true);
        LoadSeason().Forget();
    }

    protected override Task Claim(int index, PassRewardType side) => ClaimRows(side, index);

    protected override async Task ClaimAll()
    {
        if (Track.Pass.ObtainPass && Track.Rows.Any(row => row.Pay.IsOpen))
            await ClaimRows(PassRewardType.Pass, Track.Pass.TopIndex);
        if (Track.Rows.Any(row => row.Free.IsOpen))
            await ClaimRows(PassRewardType.Free, Track.Pass.TopIndex);
    }

    /// <summary>Claims all rewards of one track up to a row.</summary>
    private async Task ClaimRows(PassRewardType side, int target)
    {
        int first = Track.Rows.First(row => (side == PassRewardType.Pass ? row.Pay : row.Free).IsOpen).Index;
        NetObtainPassRewardsAck ack = await ZClient.Instance!.ObtainPassRewards(PassID, side, target);
        if (!ack.Succeed())
            return;
        ShowPass(side == PassRewardType.Pass ? Track.Pass with { PassRStep = target } : Track.Pass with { FreeRStep = target });
        TellClaimed();
        (long one, long several) = side == PassRewardType.Pass ? (PassLevel, PassLevels) : (FreeLevel, FreeLevels);
        string message = LocalizationManager.Format(first == target ? one : several, first + 1, target + 1);
        await ShowRewards(ack.Rewards, side == PassRewardType.Pass ? ZDefine.WINDOW_MALL_REWARD : ZDefine.WINDOW_REWARD, message);
    }

    private async Task ClaimMissions(UIEliteMissionItem[] missions)
    {
        if (missions.Length == 0)
            return;
        ZClient.Instance!.SetCacheDirty(ZClient.PassCache);
        NetGetMissionRewardAck ack = await ZClient.Instance.GetMissionReward([.. missions.Select(mission => mission.EntityID)]);
        if (!ack.Succeed())
            return;
        AudioManager.PlaySound("stamp");
        Task flight = FlyPoints(missions);
        ShowMissions();
        await flight;
        ShowElitePassLevel(animated: true);
        await ShowRewards(ack.Rewards, ZDefine.WINDOW_REWARD, LocalizationManager.Get(SignedFor));
        new ZentorEventPlayerInfoArgs().SendEvent();
        await LoadPass();
        new ZentorEventCarrierElitePassMissionReceiveRewardArgs().SendEvent();
    }

    private async Task ShowRewards(RewardItem[]? rewards, string windowName, string message)
    {
        if (rewards is not [_, ..])
            return;
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        await ZUtility.ShowRewardWindow(windowName, ZUtility.LinesOf(rewards), LocalizationManager.Get(Delivered), message);
        Destroyed.ThrowIfCancellationRequested(); // the player has left the lobby
    }

    /// <summary>Loads the pass. New levels are animated when the page with the rewards is shown.</summary>
    private async Task<bool> LoadPass()
    {
        if (await AskPass() is not { } pass)
            return false;
        if (pass.TopIndex == 0 && SaveManager.GetInt64(WelcomedKey) is var welcomed && welcomed != _term)
        {
            _isNewSeason = welcomed > 0; // at the very first season a guide explains the window instead
            ShowPass(pass with { TopIndex = -1 }); // starts below the first level, so that its unlocking is animated
            _unseen = pass;
            if (IsTrackSeen)
                await ShowUnseen();
            return true;
        }

        bool isFirst = Track.Pass.PassID == 0;
        if (isFirst || pass.TopIndex < Track.Pass.TopIndex
            || pass.TopIndex == Track.Pass.TopIndex && pass.ObtainPass == Track.Pass.ObtainPass)
        {
            ShowPass(pass);
        }
        else if (IsTrackSeen)
        {
            await AdvancePass(pass);
        }
        else
        {
            _unseen = pass;
        }

        return true;
    }

    private async Task ShowUnseen()
    {
        if (_unseen is not { } pass || !IsRunning)
            return;
        _unseen = null;
        if (pass.TopIndex == 0)
            SaveManager.SetInt64(WelcomedKey, _term); // not before: the player may leave without a look at the track
        if (_isNewSeason)
        {
            _isNewSeason = false;
            UIWindowManager manager = UIWindowManager.Instance!;
            await manager.OpenWindow(ZDefine.WINDOW_PAGE_GUIDE_BROWSER_ELITE_PASS);
            await Wait.While(() => manager.IsWindowOpened(ZDefine.WINDOW_PAGE_GUIDE_BROWSER_ELITE_PASS), Disabled);
        }

        await AdvancePass(pass);
    }

    private async Task<bool> LoadSeason()
    {
        ZClient.Instance!.SetCacheDirty(ZClient.SeasonCache);
        NetSeasonInfoAck ack = await ZClient.Instance.SeasonInfo();
        if (!ack.Succeed() || Season.Resolve(ack.SeasonID) is not { } season)
            return false;
        _seasonTemplate = season.Template;
        _dayRefresh = season.DayRefresh;
        _term = CurrentTerm;
        _weekly.SetWeek(season.WeekIndex, ack.WeekRefresh);
        ShowMissions();
        _TextDayRefresh.Begin(Math.Max(1, _dayRefresh - ZDayChangedNotifier.GetCurrentServerTimeStamp()),
            LocalizationManager.Get(ZDefine.LOCALIZATION_SEASON_MISSION_NEXT_DAY_RESET), () => BeginDay().Forget());
        return true;
    }

    private void ShowMissions()
    {
        if (Season.Resolve(ZClient.Account!.SeasonID) is not { } season)
            return;
        bool hasPass = Track.Pass.ObtainPass;
        _daily.SetMissions(season.DG, season.DE, hasPass);
        _weekly.SetMissions(season.WG, season.WE, hasPass);
        _season.SetMissions(season.SG, season.SE, hasPass);
    }

    private void TellSeen() => (Array.Find(_pages, page => page.Object.ActiveSelf) as UIEliteMissionPage)?.TellSeen();

    /// <summary>
    /// Loads a new day's missions, or a new season, while the window is open.
    /// Also an earlier day's, after the computer's clock was set back.
    /// </summary>
    private async Task BeginDay()
    {
        if (!IsRunning || _dayRefresh == 0
            || _dayRefresh - ZDayChangedNotifier.GetCurrentServerTimeStamp() is > 0 and <= Design.GameDays.DaySeconds)
        {
            return;
        }

        using ZMonitor.Lockable entry = ZMonitor.TryEnter(this);
        if (!entry)
            return;
        long term = _term;
        bool isTold = false;
        while (!await LoadSeason() || ZDayChangedNotifier.GetCurrentServerTimeStamp() >= _dayRefresh)
            await Wait.RealSeconds(NextTry, Disabled);
        if (_term != term)
        {
            ZUtility.ZPlayerElitePassInfo.Instance.SetElitePassUser(false);
            _unseen = null;
            ShowElitePassLevel(animated: false); // before the new season's greeting, which the player closes
            await LoadPass();
            ShowMissions();
            isTold = true;
        }

        TellSeen();
        ShowElitePassLevel(animated: false);
        ZUtility.ShowFloatingWindow(isTold ? NewSeason : LocalizationManager.Get(NewMissions), showIcon: true);
    }
}
