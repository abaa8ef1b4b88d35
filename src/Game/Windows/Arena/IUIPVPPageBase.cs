using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of the arena's pages, with the arena's state and countdowns. Times are in seconds.</summary>
public abstract class IUIPVPPageBase : UIPageBase
{
    private const int Day = 24 * 60 * 60;

    protected UIPVPWindow Arena { get; private set; } = null!;

    /// <summary>True while the player takes part in a season, also on days without races.</summary>
    public bool HasPVP => !Arena.IsPVPLocked && !Arena.IsPVPNotFound;

    /// <summary>True while races are possible.</summary>
    public bool IsOpen => HasPVP && !Arena.IsPVPRestDay && !Arena.IsPVPTeaTime;

    public bool HasGroupRanking => Arena.PlayerGroupRanking != 0;

    public bool HasMasterInfo => Arena.WorldPlayerDataList.Count > 0;

    /// <summary>Seconds until today's rewards.</summary>
    public int RemainedSecondToday => (int)(Arena.PlayerPVPInfo.LeftTime_Today - Arena.PassedTime);

    public int RemainedSecondSeason => (int)(Arena.PlayerPVPInfo.LeftTime - Arena.PassedTime);

    public int RemainedSecondTeaTime => (int)(Arena.PlayerPVPInfo.LeftTime_TeaTime - Arena.PassedTime);

    /// <summary>Seconds until the next course. Each is used for a few days.</summary>
    public int RemainedSecondStage
    {
        get
        {
            if (Arena.PlayerPVPInfo.PVP_id == 0)
                return 0;
            int days = (int)ZentorDocument.Instance!.GameConfigs.PVPStageChange, over = Arena.PlayerPVPInfo.PVP_Day % days;
            return RemainedSecondToday + (over == 0 ? 0 : (days - over) * Day);
        }
    }

    public void SetOwner(UIPVPWindow window) => Arena = window;

    /// <summary>Seconds until the next season; -1 when none is planned. Seasons that repeat start at the end of the current one.</summary>
    public static int GetRemainedSecondToNextSeason()
    {
        long now = ZDayChangedNotifier.GetCurrentServerTimeStamp();
        AllDataSheet design = ZentorDocument.Instance!;
        return (int)design.Activity.Values.Where(row => row.ActivityType is { PVPEnable: not 0 })
            .Select(row => (design.TermOf(row, now)?.Ends ?? row.StartDateTime?.ToUnixSeconds() ?? 0) - now)
            .Where(left => left >= 1).DefaultIfEmpty(-1).Min();
    }

    /// <summary>Shows a chest being opened, then its rewards.</summary>
    /// <param name="chest">Number of the chest's content record.</param>
    protected async Task ShowOpened(long chest, RewardItem[] rewards, string title, string message)
    {
        await ZUtility.PlayBeforeRewards(ZContentManager.Assets.GetRankingPVP(chest).GoOpeningPrefabAddr, this);
        if (ZLobbyModule.Instance is { } lobby)
            await lobby.ShowRewardWindow(rewards, title, message);
    }

    /// <summary>The season that the player has joined; null without one.</summary>
    protected static PVPSetting? Season => ZentorDocument.Instance!.PVPSetting.GetValueOrDefault(ZClient.Account!.PVPJoin);

    /// <summary>Symbol, name and countdown text of the season.</summary>
    protected static ZRankingSeasonContent SeasonContent => ZContentManager.Assets.GetRankingSeason(Season?.CTerm ?? 0);
}
