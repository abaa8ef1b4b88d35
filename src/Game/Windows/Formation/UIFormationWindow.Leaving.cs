using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Saves the fleet with each change, and whenever the window is left: back to the map, to another page, or into the battle.
public sealed partial class UIFormationWindow
{
    /// <summary>Seconds of the energy's animation.</summary>
    private const double EnergyShow = 1.2;

    private const long LeaveTitle = 810005504, LeaveMessage = 810005505;

    private bool _leaving;

    private static bool IsSkipLocked => ZUtility.GetStageStatus(StageID).RankS != 0;

    public override Task GoBack() => ButtonCloseOnClicked();

    /// <returns>False when the servers have refused the fleet. The player has been told why.</returns>
    public Task<bool> ServerFleetChange() =>
        _isPVP ? ZUtility.ServerPVPFleetChange(Fleet(), 0) : ZUtility.ServerNormalFleetChange(Fleet(), FleetType, FleetIndex);

    /// <summary>Saves the fleet. If the servers refuse it, the player can leave without saving.</summary>
    public override async Task<bool> MayLeave() => await ServerFleetChange() || await ZUtility.Ask(LeaveTitle, LeaveMessage);

    /// <summary>
    /// Shows a change and saves it: the player may close the game here, and the profile or the settings close the window.
    /// </summary>
    private void Keep()
    {
        Refresh();
        ServerFleetChange().Forget();
    }

    private ZFleetData Fleet()
    {
        var fleet = new ZFleetData
        {
            LeaderAircraft = _leaderFormationInfo.Aircraft?.Entity?.SerialNumber ?? 0,
            LeaderEquipment = _leaderFormationInfo.SpEquip?.Entity?.SerialNumber ?? 0,
            LeaderS1 = _leaderFormationInfo.SkillA?.Entity?.SerialNumber ?? 0,
            LeaderS2 = _leaderFormationInfo.SkillB?.Entity?.SerialNumber ?? 0,
            LeaderMight = _leaderFormationInfo.CalculatedMight,
            LeaderSpeed = _leaderFormationInfo.CalculatedSpeed,
        };
        foreach (ZFormationInfo team in _wingmanFormationInfo)
        {
            fleet.AircraftsList.Add(team.Aircraft?.Entity?.SerialNumber ?? 0);
            fleet.PilotList.Add(team.Pilot?.Entity?.SerialNumber ?? 0);
            fleet.WingmanMightList.Add(team.CalculatedMight);
            fleet.WingmanSpeedList.Add(team.CalculatedSpeed);
        }

        return fleet;
    }

    private Task ButtonCloseOnClicked() => Leave(async () =>
    {
        if (await MayLeave())
            await Close();
    });

    private Task ButtonConfirmOnClicked() => Leave(() => TakeOff(ServerStageEnter));

    /// <summary>Starts the flight, or explains what is missing.</summary>
    private async Task TakeOff(Func<Task> enter)
    {
        if (!CheckApEnough())
            ZUtility.Open<UIEnergyChargingWindow>();
        else if (MayGo() && await ServerFleetChange())
            await enter();
    }

    private Task ButtonSkipOnClicked() => Leave(async () =>
    {
        if (IsSkipLocked)
        {
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_NOT_REACHED_S_RANK), true);
            return;
        }

        if (!MayGo() || !await ServerFleetChange())
            return;
        UIBattleResult_Utility.SetupPreResultData(_isPVP);
        await UIWindowManager.Instance!.OpenWindow<UIStageExpressWindow>(window =>
        {
            window.Assign(StageID, FleetType, FleetIndex);
            window.SetResultPerformanceAction((ack, energy, reputation) => ShowSkipResult(ack, energy, reputation).Forget());
        });
    });

    /// <summary>Shows the result of flights by express. The formation stays open below it.</summary>
    private async Task ShowSkipResult(NetStageExpressAck ack, int apBefore, int stageTotleRep)
    {
        await ShowEnergy(apBefore, GameTools.GetCurrentAP(), _imageCostAP, toBattle: false);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_EXPRESS_EXECUTE, true);
        GameData.SetData(ZDefine.KEY_GAME_BATTLE_RESULT, ack);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE,
            new ZCalcuateScore { KillEnemyPercentage = 1, LeaderHPPercentage = 1, BaseReputation = stageTotleRep });
        long activity = GameData.GetData(ZDefine.KEY_GAME_STAGE_ACTIVITY_ID, 0L);
        Refresh(); // the pilots have gained experience
        await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_BATTLE_RESULT);
        // The result has removed it, but the next flight from here needs it, too.
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ACTIVITY_ID, activity);
    }

    /// <summary>Leaves the window once. Further taps are ignored, because they would pay again.</summary>
    private async Task Leave(Func<Task> way)
    {
        if (_leaving)
            return;
        _leaving = true;
        try
        {
            await way();
        }
        finally
        {
            _leaving = false;
        }
    }

    private bool MayGo()
    {
        if (CheckFormationValid())
            return true;
        ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_ILLEGAL_FLEET), true);
        return false;
    }

    private async Task ServerStageEnter()
    {
        if (!(await ZClient.Instance!.StageEnter(StageID, FleetType, FleetIndex)).Succeed())
            return;
        _departure.Play();
        int energy = GameTools.GetCurrentAP();
        await ShowEnergy(energy, energy - (int)_costAP, _imageCostAP, toBattle: true);
        EnterGameScene();
        await Wait.While(() => Object.ActiveInHierarchy, Destroyed); // waits until the lobby is unloaded
    }

    /// <summary>Animates energy between the resource bar and an icon. Touches are blocked meanwhile.</summary>
    public static async Task ShowEnergy(int from, int to, SceneObject icon, bool toBattle)
    {
        ZLobbyModule.Instance!.SetBlockMask(true);
        try
        {
            new ZentorEvenAPPerformArgs(from, to, icon.Transform, toBattle).SendEvent();
            await Wait.Seconds(EnergyShow);
        }
        finally
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    /// <summary>Sets the page with which the lobby opens after the battle.</summary>
    private static void EnterGameScene()
    {
        GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)ZLobbyModule.LobbyPage.Mission);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, GameData.GetAndRemoveData(ZDefine.KEY_SHORTCUT_MISSION_PAGE_CACHE, -1));
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE,
            SaveManager.GetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE_CACHE));
        SaveManager.DeleteKey(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE_CACHE);
        SaveManager.SetInt(UICampaignWindow.GetStageDifficultySaveKey(), UICampaignWindow.GetStageDifficultySave());
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), UICampaignWindow.GetStageSave());
        ModuleManager.Instance!.LoadModule(ZDefine.MODULE_GAME);
    }
}
