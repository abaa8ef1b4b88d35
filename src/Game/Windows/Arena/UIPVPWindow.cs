using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The arena. It loads the data for both pages: the player's group and the world ranking.</summary>
public sealed class UIPVPWindow : UIGenericWindow
{
    /// <summary>Index of a page in the template.</summary>
    public enum UIPageType
    {
        GroupRanking,
        WorldRanking,
    }

    /// <summary>A player in a ranking. It is also saved in this form.</summary>
    public sealed record PlayerData(long AccID, int Score, int Rank, long Commission, long Helmet, string Name, bool HasElitePass);

    [FromTemplate] private readonly IUIPVPPageBase[] _uiPages = null!;
    [FromTemplate] private readonly UIImage _imageWorldPageLock = null!;
    [FromTemplate] private readonly SceneObject _worldNews = null!;

    private PageTurns _turns = null!;
    private long _syncedTime;
    private bool _isFromMissionPage;
    private bool _isReloading;

    /// <summary>True when the player can't use the arena, or there is no season.</summary>
    public bool IsPVPLocked { get; private set; }

    public bool IsPVPNotFound { get; private set; }

    /// <summary>True on the last day of a season, which has no races.</summary>
    public bool IsPVPRestDay { get; private set; }

    /// <summary>True while yesterday's races are being counted.</summary>
    public bool IsPVPTeaTime { get; private set; }

    public NetPVPInfoAck PlayerPVPInfo { get; private set; }

    public List<PlayerData> GroupPlayerDataList { get; } = [];

    public List<PlayerData> WorldPlayerDataList { get; } = [];

    /// <summary>The player's place in the group; 0 without a group.</summary>
    public int PlayerGroupRanking => Own(GroupPlayerDataList)?.Rank ?? 0;

    public int PlayerGroupScore => Own(GroupPlayerDataList)?.Score ?? 0;

    /// <summary>The player's place in the world ranking; 0 for none.</summary>
    public int PlayerWorldRanking => Own(WorldPlayerDataList)?.Rank ?? 0;

    /// <summary>Seconds since the servers' answer.</summary>
    public int PassedTime => (int)(ZDayChangedNotifier.GetCurrentServerTimeStamp() - _syncedTime);

    /// <summary>True when the day of the servers' answer is over, or hasn't begun: then the computer's clock was set back.</summary>
    public bool IsOfAnotherDay =>
        !IsPVPLocked && !IsPVPNotFound && PlayerPVPInfo.LeftTime_Today - PassedTime is <= 0 or > Design.GameDays.DaySeconds;

    /// <summary>Opens the arena if the player has unlocked it. The window appears when the data is loaded.</summary>
    /// <returns>False when it wasn't opened.</returns>
    public static async Task<bool> Open(bool fromMissionPage)
    {
        if (!ZUtility.IsSystemUnlocked(ZDefine.SYSTEM_UNLOCK_ID_PVP))
        {
            ZUtility.ShowFloatingWindow(
                ZUtility.GetUnlockHint(ZentorDocument.Instance!.SystemUnlock[ZDefine.SYSTEM_UNLOCK_ID_PVP].UnlockID), showIcon: true);
            return false;
        }

        if (ZLobbyModule.Instance is not { } lobby)
            return false;
        await lobby.FadeIn();
        try
        {
            return await UIWindowManager.Instance!.OpenWindow<UIPVPWindow>(async window =>
            {
                await window.UpdatePVPInfo();
                await UpdatePVPFleet();
                window.SetFromMissionPage(fromMissionPage);
                await window.MoveToPage(UIPageType.GroupRanking);
            }) != null;
        }
        finally
        {
            await lobby.FadeOut(); // the screen must become bright again in any case
        }
    }

    public async Task UpdatePVPInfo() => Assign(await ZClient.Instance!.GetPVPInfo());

    /// <summary>Takes over the servers' answer. For a state such as a rest day, the earlier times stay valid.</summary>
    public void Assign(NetPVPInfoAck ack)
    {
        GroupPlayerDataList.Clear();
        WorldPlayerDataList.Clear();
        var state = (RESULT)(-(int)ack.Result.ResponseCode);
        IsPVPLocked = state == RESULT.ERROR_PVP_TABLE_LOCKED;
        IsPVPNotFound = state == RESULT.ERROR_PVP_ID_NOT_FOUND;
        IsPVPRestDay = state == RESULT.ERROR_PVP_REST_DAY;
        IsPVPTeaTime = state == RESULT.ERROR_PVP_TEA_TIME;
        if (!ack.Succeed() && !IsPVPLocked && !IsPVPNotFound && !IsPVPRestDay && !IsPVPTeaTime)
        {
            Log.Error("Get PVP info failed");
            return;
        }

        PlayerPVPInfo = ack;
        _syncedTime = ZDayChangedNotifier.GetCurrentServerTimeStamp();
        GroupPlayerDataList.AddRange((ack.Current ?? []).Select(Read));
        WorldPlayerDataList.AddRange((ack.GrandMaster ?? []).Select(Read));
    }

    /// <summary>Shows the rewards of a day or season that has ended while the player was in the lobby.</summary>
    public async Task ShowWaitingRewards()
    {
        NetPVPInfoAck info = PlayerPVPInfo;
        PlayerPVPInfo = info with { YesterdayStarRewards = [], HasDailyReward = false, HasExpiredReward = false };
        await Wait.While(() => ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT), Destroyed); // the lobby's own start claims the same rewards
        if (ZLobbyModule.Instance is not { } lobby)
            return;
        await lobby.ShowAsOne(async () =>
        {
            await lobby.ShowPVPStarRewards(info.YesterdayStarRewards);
            if (info.HasDailyReward || info.HasExpiredReward)
                await lobby.ReceivePVPReward();
        });
    }

    /// <summary>Loads the arena's state again. Called on a new day and after a pause.</summary>
    public void Reload() => ReloadPage().Forget();

    /// <summary>
    /// Loads the arena's state again if its day is over and no countdown has done it,
    /// as on the world's page or after the computer has slept.
    /// </summary>
    public void FollowDay()
    {
        if (IsRunning && IsOfAnotherDay)
            Reload();
    }

    /// <summary>Saves the fleet again, because the servers store the combat power of each aircraft, which may have grown.</summary>
    public static async Task UpdatePVPFleet()
    {
        if (ZUtility.GetPVPFleetToFly() is { } fleet)
            await ZUtility.ServerPVPFleetChange(fleet, 0);
    }

    /// <summary>Opens a page. The current one comes in again with new data.</summary>
    public Task MoveToPage(UIPageType type)
    {
        _imageWorldPageLock.Object.SetActive(IsPVPNotFound || IsPVPTeaTime);
        _worldNews.SetActive(!_imageWorldPageLock.Object.ActiveSelf); // nobody can look at it now
        return _turns.MoveTo((int)type, again: true);
    }

    /// <summary>Sets the page to which closing the arena leads.</summary>
    public void SetFromMissionPage(bool isFromMissionPage) => _isFromMissionPage = isFromMissionPage;

    /// <summary>Closes the window by changing the lobby's page.</summary>
    public Task CloseWindow() => UIShortcut.Enter(_isFromMissionPage ? ZLobbyModule.LobbyPage.Mission : ZLobbyModule.LobbyPage.Carrier);

    public override Task GoBack() => _turns.Index == (int)UIPageType.WorldRanking ? MoveToPage(UIPageType.GroupRanking) : CloseWindow();

    public void ButtonGroupRankingOnClick() => MoveToPage(UIPageType.GroupRanking).Forget();

    public void ButtonWorldRankingOnClick()
    {
        if (!IsPVPNotFound && !IsPVPTeaTime)
            MoveToPage(UIPageType.WorldRanking).Forget();
    }

    protected override void OnWindowAwake()
    {
        _turns = new PageTurns(_uiPages);
        _uiPages[(int)UIPageType.GroupRanking].SetTabButtonOnClickAction(ButtonGroupRankingOnClick);
        _uiPages[(int)UIPageType.WorldRanking].SetTabButtonOnClickAction(ButtonWorldRankingOnClick);
        foreach (IUIPVPPageBase page in _uiPages)
            page.SetOwner(this);
        this.Listen(EGameEvent.DAY_CHANGED, FollowDay);
    }

    protected override void OnWindowEnable() => _turns.Reset();

    private async Task ReloadPage()
    {
        if (_isReloading) // several countdowns of a page can end at once
            return;
        _isReloading = true;
        try
        {
            await UpdatePVPInfo();
            await Wait.While(() => _turns.IsChanging, Disabled); // a page that is still coming in shows yesterday's data
        }
        finally
        {
            _isReloading = false;
        }

        await MoveToPage(UIPageType.GroupRanking);
    }

    private static PlayerData? Own(List<PlayerData> list) => list.Find(player => player.AccID == ZClient.Account!.ID.ID);

    private static PlayerData Read(SPVPInfo player) => new(
        player.accID, player.score, player.rank, player.Commission, player.ImageIndex,
        ZUtility.GetRivalName(player.accID, player.name), player.hasElitePass);
}
