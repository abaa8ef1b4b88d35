/*
 * Fills the arena's world ranking page from what its window and the account already hold: the
 * season with its countdowns, the list of players with the own line below it, and a row of chests
 * for the season's ranks. OnLoad waits for the list and then calls Refresh, which redraws these
 * three parts. After the page has come in, Welcome may open the window that celebrates a new
 * place. A tap on a receivable chest claims it from the servers and then changes that chest alone,
 * without a Refresh.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using UIStatus = Zentor.Game.Windows.UIPVPRankRewardItem.UIStatus;

namespace Zentor.Game.Windows;

/// <summary>The page of the world ranking, with a chest for each rank.</summary>
public sealed class UIPVPWorldRankingPage : IUIPVPPageBase
{
    /// <summary>Setting with the place that the player was told last.</summary>
    private const string ShownPlaceKey = "PVP.Master.Rank.Shown";

    [FromTemplate] private readonly SceneObject _goSeasonTitle = null!;
    [FromTemplate] private readonly UIImage _imageSeasonIcon = null!;
    [FromTemplate] private readonly Countdown _textCurrentPVPCountDown = null!;
    [FromTemplate] private readonly Countdown _textNextPVPCountDown = null!;
    [FromTemplate] private readonly SceneObject _goHasPVPNoPlayerInfo = null!;
    [FromTemplate] private readonly UIText _textNoPlayerInfoHint = null!;
    [FromTemplate] private readonly SceneObject _goMasterRewardCountDown = null!;
    [FromTemplate] private readonly Countdown _textMasterRewardCountDown = null!;
    [FromTemplate] private readonly UIButton _btnMasterRewardReview = null!;
    [FromTemplate] private readonly UIPVPRankingTesselGridAdapter _pvpAdapter = null!;
    [FromTemplate] private readonly SceneObject _foot = null!;
    [FromTemplate] private readonly UIPVPRankingTesselItem _own = null!;
    [FromTemplate] private readonly SceneObject _notListed = null!;
    [FromTemplate] private readonly UIText _wayIn = null!;
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _tfRewardRoot = null!;
    /// <summary>
    /// Pattern for the chests, as _goArrowRes is for the arrows between them. Neither may be a
    /// child of _tfRewardRoot, because RefreshRankingReward destroys the children of that object
    /// before it copies the patterns.
    /// </summary>
    [FromTemplate] private readonly SceneObject _uiRankRewardItemRes = null!;
    [FromTemplate] private readonly SceneObject _goArrowRes = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;

    /// <summary>Chests by their rank.</summary>
    private readonly Dictionary<long, UIPVPRankRewardItem> _uiPVPRankRewardList = [];

    /// <summary>
    /// ID of the text that WayIn returns for a player who has already reached the top rank.
    /// </summary>
    private const long FlyToday = 810009627;

    /// <summary>
    /// The count of the season's ranks serves as the number of the highest one, so ranks must be
    /// numbered from 1 without gaps: five entries make rank 5 the top. Without a season it is 0.
    /// </summary>
    private static int TopRank => Season?.RankID.Count ?? 0;

    public void Refresh()
    {
        RefreshSeason();
        RefreshRankingInfo();
        RefreshRankingReward();
    }

    protected override void OnCreated()
    {
        _btnMasterRewardReview.Click.Add(ButtonMasterRewardReviewOnClick);
        _btnClose.Click.Add(() => Arena.MoveToPage(UIPVPWindow.UIPageType.GroupRanking));
    }

    protected override async Task OnLoad()
    {
        // The list takes data only after its initialization. The second condition ends the wait
        // when the list is hidden, as RefreshRankingInfo leaves it when there is no ranking to
        // show.
        await Wait.Until(() => _pvpAdapter.IsInitialized || !_pvpAdapter.Object.ActiveInHierarchy, Disabled);
        Refresh();
    }

    protected override void OnEntered() => Welcome().Forget();

    /// <summary>
    /// Both places are read first, because the steps below delete or overwrite the saved values.
    /// The new place is stored before the window opens, so an interrupted celebration still counts
    /// as told.
    /// </summary>
    private async Task Welcome()
    {
        new ZentorEventArgs(EGameEvent.UI_PVP_WORLD_PAGE_ENTERED).SendEvent();
        int place = SaveManager.GetInt(ZDefine.KEY_PVP_MASTER_RANK), before = SaveManager.GetInt(ShownPlaceKey);
        if (ZClient.Account!.PVPRank < TopRank)
            SaveManager.DeleteKey(ShownPlaceKey); // a new season: the next climb to the top is a joy again
        if (!ZUtility.HasPVPWorldPerformance())
            return;
        ZUtility.ClearPVPWorldPerformanceData();
        SaveManager.SetInt(ShownPlaceKey, place);
        if (await UIWindowManager.Instance!.OpenWindow<UIPVPRankingUpWindow>(window =>
            window.PlayWorldRankingUp(TopRank, place, before)) is { } show)
        {
            await show.WaitFinish();
        }
    }

    private void RefreshSeason()
    {
        _goSeasonTitle.SetActive(Season != null);
        ZUtility.Show(_imageSeasonIcon, ZUtility.GetCachedSprite(SeasonContent.ImageAddr)).Forget();
        // During a pause the countdown to the next season replaces the one to today's results. The
        // countdown of the season itself depends on IsOpen alone.
        bool pauses = !HasPVP || Arena.IsPVPRestDay;
        _textNextPVPCountDown.Object.SetActive(pauses);
        _textCurrentPVPCountDown.Object.SetActive(IsOpen);
        _goMasterRewardCountDown.SetActive(!pauses);
        if (pauses)
            _textNextPVPCountDown.Begin(GetRemainedSecondToNextSeason(), LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_TO_NEXT_SEASON));
        else
            _textMasterRewardCountDown.Begin(RemainedSecondToday, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_RESULT));
        if (IsOpen)
            _textCurrentPVPCountDown.Begin(RemainedSecondSeason, SeasonContent.CountDown);
    }

    /// <summary>
    /// Has three outcomes: without an arena both the hint and the list are hidden, without a
    /// ranking only the hint appears, and otherwise the list and its foot do. In the first two the
    /// hidden list keeps its old lines.
    /// </summary>
    private void RefreshRankingInfo()
    {
        _goHasPVPNoPlayerInfo.SetActive(HasPVP && !HasMasterInfo);
        _textNoPlayerInfoHint.Text = WayInBelow(TopRank);
        _pvpAdapter.Object.SetActive(HasPVP && HasMasterInfo);
        _foot.SetActive(HasPVP && HasMasterInfo);
        if (!HasPVP || !HasMasterInfo)
            return;
        _pvpAdapter.SetNewData([.. Arena.WorldPlayerDataList.Select(Line)]);
        _pvpAdapter.ResetItems();
        _pvpAdapter.Offset = 0; // may have been scrolled at the last visit
        ShowOwn();
    }

    /// <summary>Text that tells how a player of this rank gets into the world ranking.</summary>
    public static string WayIn(long rank, int topRank) => rank < topRank ? WayInBelow(topRank) : LocalizationManager.Get(FlyToday);

    private static string WayInBelow(int topRank) =>
        LocalizationManager.Format(ZDefine.LOCALIZATION_PVP_WORLD_RANKING_PAGE_HINT, ZContentManager.Assets.GetRankingPVP(topRank).Name);

    /// <summary>Shows the player's own line below the list, or how to get one.</summary>
    private void ShowOwn()
    {
        UIPVPWindow.PlayerData? own = Arena.WorldPlayerDataList.Find(IsSelf);
        _own.Object.SetActive(own != null);
        _notListed.SetActive(own == null);
        if (own != null)
            _own.Assign(Line(own));
        // Hidden only for a player of the top rank while the ranking isn't open, since a call to
        // fly today would be no use then.
        _wayIn.Object.SetActive(ZClient.Account!.PVPRank < TopRank || IsOpen);
        _wayIn.Text = WayIn(ZClient.Account.PVPRank, TopRank);
    }

    private static bool IsSelf(UIPVPWindow.PlayerData player) => player.AccID == ZClient.Account!.ID.ID;

    /// <summary>
    /// IsPlayer makes the own line show the account's present name, helmet and commission, while
    /// score and place stay those of the ranking.
    /// </summary>
    private static ZPVPRankingGridItemData Line(UIPVPWindow.PlayerData player) => new()
    {
        PlayerData = player,
        IsPlayer = IsSelf(player),
        IsWorldRanking = true,
        OnClick = line => UIPVPPlayerDetailWindow.Open(line.PlayerData, isMaster: true).Forget(),
    };

    /// <summary>Updates the chests and scrolls to the first one that isn't open.</summary>
    private void RefreshRankingReward()
    {
        // Works on a copy of the children, because DestroyNow changes the collection during the
        // loop.
        foreach (SceneObject made in _tfRewardRoot.Children.ToArray())
            made.DestroyNow();
        _uiPVPRankRewardList.Clear();
        UIPVPRankRewardItem? next = null;
        Account account = ZClient.Account!;
        foreach (long id in Season?.RankID ?? [])
        {
            if (!ZentorDocument.Instance!.PVPRankSetting.TryGetValue(id, out PVPRankSetting? rank))
            {
                Log.Error($"Invalid PVP rank setting design ID {id}");
                continue;
            }

            // Puts an arrow before every chest but the first. It counts chests already made, so a
            // skipped invalid ID leaves no stray arrow.
            if (_uiPVPRankRewardList.Count > 0)
                _goArrowRes.Copy(_tfRewardRoot).SetActive(true);
            SceneObject copy = _uiRankRewardItemRes.Copy(_tfRewardRoot);
            copy.SetActive(true);
            UIPVPRankRewardItem chest = _uiPVPRankRewardList[rank.Rank] = copy.Get<UIPVPRankRewardItem>()!;
            // Bit rank - 1 of PVPReceiveRank marks a claimed chest: rank 3 tests 1 << 2, which is
            // 4. On a rest day a reached rank counts as received even without its bit, so nothing
            // can be claimed.
            UIStatus status = account.PVPRank < rank.Rank ? UIStatus.Lock
                : (account.PVPReceiveRank & 1L << (int)rank.Rank - 1) != 0 || Arena.IsPVPRestDay ? UIStatus.Received : UIStatus.Receivable;
            chest.SetData(rank, status);
            chest.SetActions(() => UIPVPRewardPreviewWindow.Open(rank.RankReward, UIPVPRewardPreviewWindow.RewardType.Ranking, rank.Rank),
                () => RewardReceivableOnClick(rank));
            if (status != UIStatus.Received)
                next ??= chest;
        }

        // The positions of the new copies must be known before FocusOnRewardItem measures them. If
        // all chests are received, the last one gets the focus.
        UILayout.Rebuild(_tfRewardRoot);
        if ((next ?? _uiPVPRankRewardList.Values.LastOrDefault()) is { } focus)
            FocusOnRewardItem(focus);
    }

    /// <summary>
    /// Centers the chest as far as the row's ends allow. With a row of 1000 and a view of 400, 600
    /// are hidden; a chest at 500 gives (500 - 200) / 600 = 0.5, and one at 100 gives a negative
    /// value that is clamped to 0. A row that fits stays at 0.
    /// </summary>
    private void FocusOnRewardItem(UIPVPRankRewardItem chest)
    {
        float hidden = _tfRewardRoot.Rect.Width - _scrollRect.Rect.Width;
        float middle = chest.Rect.LocalPosition.X - _tfRewardRoot.Rect.Area.Min.X;
        _scrollRect.HorizontalPosition = hidden <= 0 ? 0 : Math.Clamp((middle - _scrollRect.Rect.Width / 2) / hidden, 0, 1);
    }

    private async Task RewardReceivableOnClick(PVPRankSetting rank)
    {
        using ZMonitor.Lockable entry = ZMonitor.TryEnter($"Arena.Rank.{rank.Rank}");
        // A second tap on the same rank ends here while the first claim, including the display of
        // its reward, is still running.
        if (!entry)
            return;
        NetPVPRankRewardAck ack = await ZClient.Instance!.PVPRankReward((int)rank.Rank);
        if (!ack.Succeed())
            return;
        // Looks the chest up after the answer, because a Refresh during the request may have
        // replaced the one that was tapped.
        _uiPVPRankRewardList[rank.Rank].SetData(rank, UIStatus.Received);
        await ShowOpened(rank.Rank, ack.Reward, ZUtility.GetPVPRankRewardTitle(rank.Rank), ZUtility.GetPVPRankRewardMsg());
    }

    private Task ButtonMasterRewardReviewOnClick() => UIWindowManager.Instance!.OpenWindow<UIPVPRankingRewardWindow>(window =>
    {
        // The value -1 stands for no running countdown, as the ranking isn't open.
        window.SetRemainedTime(IsOpen ? RemainedSecondToday : -1);
        // Who is on the list has flown, even if the place earns nothing.
        window.ShowWay(ZClient.Account!.PVPRank < TopRank || (IsOpen && Arena.PlayerWorldRanking == 0));
        // The last results are already paid.
        return window.InitWorldRanking(ZClient.Account!.PVPRank, IsOpen ? Arena.PlayerWorldRanking : 0, ZClient.Account.PVPJoin);
    });
}
