using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The arena: the player's group and the best of the world. It asks the servers once for both; its pages read what they said here.</summary>
public sealed class UIPVPWindow : UIGenericWindow
{
    /// <summary>Also a page's place in the template.</summary>
    public enum UIPageType
    {
        GroupRanking,
        WorldRanking,
    }

    /// <summary>Somebody on a list. Saved as it stands.</summary>
    public sealed record PlayerData(long AccID, int Score, int Rank, long Commission, long Helmet, string Name, bool HasElitePass);

    [FromTemplate] private readonly IUIPVPPageBase[] _uiPages = null!;
    [FromTemplate] private readonly UIImage _imageWorldPageLock = null!;

    private PageTurns _turns = null!;
    private long _syncedTime;
    private bool _isFromMissionPage;
    private bool _isReloading;

    /// <summary>The arena is closed to the player, or there is none.</summary>
    public bool IsPVPLocked { get; private set; }

    public bool IsPVPNotFound { get; private set; }

    /// <summary>The last day of a season: nobody flies.</summary>
    public bool IsPVPRestDay { get; private set; }

    /// <summary>The judges count yesterday's races.</summary>
    public bool IsPVPTeaTime { get; private set; }

    public NetPVPInfoAck PlayerPVPInfo { get; private set; }

    public List<PlayerData> GroupPlayerDataList { get; } = [];

    public List<PlayerData> WorldPlayerDataList { get; } = [];

    /// <summary>0 for a player without a group.</summary>
    public int PlayerGroupRanking => Own(GroupPlayerDataList)?.Rank ?? 0;

    public int PlayerGroupScore => Own(GroupPlayerDataList)?.Score ?? 0;

    /// <summary>0 for whoever isn't among the best.</summary>
    public int PlayerWorldRanking => Own(WorldPlayerDataList)?.Rank ?? 0;

    /// <summary>Since the servers were asked.</summary>
    public int PassedTime => (int)(ZDayChangedNotifier.GetCurrentServerTimeStamp() - _syncedTime);

    /// <summary>The way in, for whoever has reached it. The window comes when the servers have answered and the page is filled.</summary>
    /// <returns>False when it didn't come.</returns>
    public static async Task<bool> Open(bool fromMissionPage)
    {
        if (!ZUtility.IsSystemUnlocked(ZDefine.SYSTEM_UNLOCK_ID_PVP))
        {
            ZUtility.ShowFloatingWindow(ZUtility.GetUnlockHint(ZentorDocument.Instance!.SystemUnlock[ZDefine.SYSTEM_UNLOCK_ID_PVP].UnlockID), showIcon: true);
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
            await lobby.FadeOut(); // nobody can do anything in the dark
        }
    }

    public async Task UpdatePVPInfo() => Assign(await ZClient.Instance!.GetPVPInfo());

    /// <summary>A state is no error. After one the times go on as they were told before.</summary>
    public void Assign(NetPVPInfoAck ack)
    {
        GroupPlayerDataList.Clear();
        WorldPlayerDataList.Clear();
        var state = (RESULT)(-(int)ack.Result.ResponseCode);
        (IsPVPLocked, IsPVPNotFound) = (state == RESULT.ERROR_PVP_TABLE_LOCKED, state == RESULT.ERROR_PVP_ID_NOT_FOUND);
        (IsPVPRestDay, IsPVPTeaTime) = (state == RESULT.ERROR_PVP_REST_DAY, state == RESULT.ERROR_PVP_TEA_TIME);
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

    /// <summary>What the last day or season left, when it ended while the player was in the lobby.</summary>
    public async Task ShowWaitingRewards()
    {
        NetPVPInfoAck info = PlayerPVPInfo;
        PlayerPVPInfo = info with { YesterdayStarRewards = [], HasDailyReward = false, HasExpiredReward = false };
        await Wait.While(() => ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT), Disabled); // the lobby's own welcome fetches the same
        if (ZLobbyModule.Instance is not { } lobby)
            return;
        await lobby.ShowAsOne(async () =>
        {
            await lobby.ShowPVPStarRewards(info.YesterdayStarRewards);
            if (info.HasDailyReward || info.HasExpiredReward)
                await lobby.ReceivePVPReward();
        });
    }

    /// <summary>A day has begun, or a pause is over.</summary>
    public void Reload() => ReloadPage().Forget();

    /// <summary>The servers keep the might of each aircraft: it may have grown since the fleet was put together.</summary>
    public static async Task UpdatePVPFleet()
    {
        if (ZUtility.GetPVPFleetToFly() is { } fleet)
            await ZUtility.ServerPVPFleetChange(fleet, 0);
    }

    /// <summary>A page that is seen already comes in again, with all that is new.</summary>
    public Task MoveToPage(UIPageType type)
    {
        _imageWorldPageLock.Object.SetActive(IsPVPNotFound || IsPVPTeaTime);
        return _turns.MoveTo((int)type, again: true);
    }

    /// <summary>Where the way back leads.</summary>
    public void SetFromMissionPage(bool isFromMissionPage) => _isFromMissionPage = isFromMissionPage;

    /// <summary>The lobby closes the window when it moves.</summary>
    public Task CloseWindow() => UIPageButtonBar.Instance!.GoPage((int)(_isFromMissionPage ? ZLobbyModule.LobbyPage.Mission : ZLobbyModule.LobbyPage.Carrier), preload: true, showFadeEffect: true);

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
    }

    protected override void OnWindowEnable() => _turns.Reset();

    private async Task ReloadPage()
    {
        if (_isReloading) // several clocks of a page end at once
            return;
        _isReloading = true;
        try
        {
            await UpdatePVPInfo();
            await Wait.While(() => _turns.IsChanging, Disabled); // a page that is coming in shows yesterday
        }
        finally
        {
            _isReloading = false;
        }

        await MoveToPage(UIPageType.GroupRanking);
    }

    private static PlayerData? Own(List<PlayerData> list) => list.Find(player => player.AccID == ZClient.Account!.ID.ID);

    private static PlayerData Read(SPVPInfo player) => new(
        player.accID, player.score, player.rank, player.Commission, player.ImageIndex, ZUtility.GetRivalName(player.accID, player.name), player.hasElitePass);
}
