using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows how the rivals of a race are found, and then starts it. The player can't close it.</summary>
public sealed class UIPVPGroupingWindow : UIGenericWindow
{
    private const string EnterKey = "Arena.Enter";

    /// <summary>Seconds for which the complete list of rivals is shown.</summary>
    private const double LastLook = 2;

    private const long FailedTitle = ZDefine.LOCALIZATION_MESSAGE_WINDOW_DEFAULT_TITLE, FailedMessage = 810009608;

    [FromTemplate] private readonly SceneObject _goTitleGrouping = null!;
    [FromTemplate] private readonly SceneObject _goTitleGroupingFinished = null!;
    [FromTemplate] private readonly UIText _textCourse = null!;
    [FromTemplate] private readonly TimelineDirector _pdCircle = null!;
    [FromTemplate] private readonly UIPVPGroupingStarInfo[] _uiPVPGroupingStarInfoList = null!;

    /// <summary>The first one is for the player.</summary>
    [FromTemplate] private readonly UIPVPGroupingCompetitor[] _uiPVPGroupingItemList = null!;

    /// <summary>Sounds for each rival that is found, and for the end of the search.</summary>
    [FromTemplate] private readonly string _acGrouped = "";
    [FromTemplate] private readonly string _acGroupingFinished = "";

    private readonly List<SPVPGameData> _opponentInfoList = [];

    private static GameConfig Config => ZentorDocument.Instance!.GameConfigs;

    /// <summary>
    /// Enters a race: requests the rivals, shows the energy being used, and opens the window. Further taps are ignored meanwhile.
    /// </summary>
    /// <param name="group">The current list of the group, with which the arena later shows the player's progress.</param>
    /// <returns>False when the race doesn't start. The player has been told why.</returns>
    public static async Task<bool> Enter(long stageID, long energy, SceneObject energyIcon, IReadOnlyList<UIPVPWindow.PlayerData> group)
    {
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(EnterKey);
        if (!entry)
            return false;
        NetPVPStageEnterAck ack = await ZClient.Instance!.PVPStageEnter(stageID, ZClient.Account!.PVPJoin, 0, []);
        if (!ack.Succeed())
        {
            // DAY_CHANGED can be ten seconds away, and until then each try would be refused.
            (UIWindowManager.Instance!.FindWindow(nameof(UIPVPWindow)) as UIPVPWindow)?.FollowDay();
            return false;
        }

        int now = GameTools.GetCurrentAP();
        if (energy > 0)
            await UIFormationWindow.ShowEnergy(now, now - (int)energy, energyIcon, toBattle: true);
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            await UIWindowManager.Instance!.OpenWindow<UIPVPGroupingWindow>(window => window.Assign(ack));
            UIPVPGroupRankingPage.SaveUpgradePerformDataList(group);
            return true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The energy is taken only with the result, so nothing is lost.
            Log.Error(error, nameof(UIPVPGroupingWindow));
            await UIWindowManager.Instance!.CloseWindow(nameof(UIPVPGroupingWindow));
            await ZUtility.Ask(FailedTitle, FailedMessage);
            return false;
        }
        finally
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    public override Task GoBack() => Task.CompletedTask;

    /// <summary>Completed when all names and pictures are loaded.</summary>
    public async Task Assign(NetPVPStageEnterAck pvpStageEnterInfo)
    {
        _pdCircle.Wrap = TimelineWrap.Loop;
        _pdCircle.Play();
        _textCourse.Text = ZentorDocument.Instance!.Stages.TryGetValue(GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L), out Stage? course)
            ? ZUtility.GetCourseFeatures(course) : "";
        for (int i = 0; i < _uiPVPGroupingStarInfoList.Length; i++)
        {
            UIPVPGroupingStarInfo place = _uiPVPGroupingStarInfoList[i];
            place.Object.SetActive(i < Config.PVPStar.Count);
            if (i >= Config.PVPStar.Count)
                continue;
            place.SetPosition(i + 1);
            place.SetStarCount((int)Config.PVPStar[i]);
        }

        foreach (UIPVPGroupingCompetitor slot in _uiPVPGroupingItemList)
            slot.InitUI().Forget("Init");
        int rivals = Math.Min((int)Config.PVPPlayerNum, _uiPVPGroupingItemList.Length) - 1;
        _opponentInfoList.Clear();
        _opponentInfoList.AddRange((pvpStageEnterInfo.OpponentList ?? []).Take(rivals)
            .Select(rival => rival with { PlayerName = ZUtility.GetRivalName(rival.AccID, rival.PlayerName) }));
        List<long> names = [.. Enumerable.Range(0, (int)Config.PVPGeneralAINameID.Num).Select(i => Config.PVPGeneralAINameID.StartID + i)];
        while (_opponentInfoList.Count < rivals)
            _opponentInfoList.Add(new SPVPGameData(0, GetRandomAIName(names), GetRandomAIHelmet(), GetRandomAICommission(), ""));

        Account account = ZClient.Account!;
        var shown = new List<Task>
        {
            _uiPVPGroupingItemList[0].SetCompetitorInfo(account.PlayerName, account.ImageIndex, account.Commission),
        };
        for (int i = 0; i < rivals; i++)
            shown.Add(_uiPVPGroupingItemList[i + 1].SetCompetitorInfo(
                _opponentInfoList[i].PlayerName, _opponentInfoList[i].ImageIndex, _opponentInfoList[i].Commission));
        await Task.WhenAll(shown);
        PlayGroupingPerformance().Forget();
    }

    /// <summary>Shows the rivals one after the other.</summary>
    private async Task PlayGroupingPerformance()
    {
        _goTitleGrouping.SetActive(true);
        _goTitleGroupingFinished.SetActive(false);
        (double shortest, double longest) = Config.PVPJoinTime is [var from, var to, ..] ? (from / 10.0, to / 10.0) : (0.5, 0.5);
        for (int i = 0; i < _uiPVPGroupingItemList.Length; i++)
        {
            if (i > 0)
            {
                await Wait.Seconds(shortest + Random.Shared.NextDouble() * (longest - shortest), Disabled);
                AudioManager.PlaySound(_acGrouped);
            }

            _uiPVPGroupingItemList[i].PlayGrouped().Forget("Grouped");
        }

        _pdCircle.Wrap = TimelineWrap.Hold; // the radar stops at the top
        _goTitleGrouping.SetActive(false);
        _goTitleGroupingFinished.SetActive(true);
        AudioManager.PlaySound(_acGroupingFinished);
        await Wait.Seconds(LastLook, Disabled);
        EnterGameScene();
    }

    private void EnterGameScene()
    {
        GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, _opponentInfoList.ToList());
        GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)ZLobbyModule.LobbyPage.Mission);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, (int)UILobbyMissionPage.UISubPageType.PVP);
        ModuleManager.Instance!.LoadModule(ZDefine.MODULE_GAME);
    }

    /// <summary>Returns a random name and removes it from the list, so that each is used once.</summary>
    private static string GetRandomAIName(List<long> usable)
    {
        if (usable.Count == 0)
            return "";
        int index = Random.Shared.Next(usable.Count);
        long id = usable[index];
        usable.RemoveAt(index);
        return ZentorDocument.Instance!.AIName.ContainsKey(id) ? ZUtility.GetRivalName(1, $"{id}") : "";
    }

    private static long GetRandomAIHelmet() =>
        Config.PVPAIHelmet.Count == 0 ? 0 : Config.PVPAIHelmet[Random.Shared.Next(Config.PVPAIHelmet.Count)];

    /// <summary>A random rank near the player's. The upper limit is excluded.</summary>
    private static long GetRandomAICommission()
    {
        long own = ZClient.Account!.Commission, highest = ZentorDocument.Instance!.Commissions.Count;
        if (Config.PVPAICommission is not [var above, var below, ..])
            return own;
        long one = Math.Clamp(own + below, 1, highest), other = Math.Clamp(own + above, 1, highest);
        return one == other ? one : one < other ? Random.Shared.NextInt64(one, other) : one - Random.Shared.NextInt64(one - other);
    }
}
