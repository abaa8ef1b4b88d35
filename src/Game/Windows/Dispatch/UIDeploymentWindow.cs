/*
 * Runs the dispatch window: it loads the missions, lets the player page through them, opens the
 * editor for a team's aircraft and pilot, and draws tabs, teams and buttons. InitDeploymentInfo
 * loads the list and picks the first page before the window is shown; OnOpened then scrolls there
 * and starts the watch for returning teams. The list of missions and the viewed Index are the
 * shared state of all parts of the class. Whatever changes either calls Refresh afterwards, which
 * redraws everything from them. Choices for a mission live only in its item until it is sent.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using static Zentor.Game.Windows.UIFormationEditWindow;

namespace Zentor.Game.Windows;

/// <summary>Dispatch missions, which teams fly by themselves. The player chooses and sends the teams, and claims the rewards.</summary>
public sealed partial class UIDeploymentWindow : UIGenericWindow
{
    /// <summary>
    /// Index of a mission starts at 1, while tabs and pages start at 0, hence the many subtractions
    /// of MIN_DEPLOYMENT. The maximum also limits how many missions are read from an answer.
    /// </summary>
    private const int MIN_DEPLOYMENT = 1, MAX_DEPLOYMENT = 6;
    private const long SendOff = 810004021, InTheAir = 810005525;

    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnStart = null!;
    [FromTemplate] private readonly UIText _textStart = null!;
    [FromTemplate] private readonly UIButton _btnReceive = null!;
    [FromTemplate] private readonly UIButton _btnAutoComplete = null!;
    [FromTemplate] private readonly UIButton _btnPrevious = null!;
    [FromTemplate] private readonly UIButton _btnNext = null!;
    [FromTemplate] private readonly UIDeploymentTesselGridAdapter _grid = null!;
    [FromTemplate] private readonly UIDeploymentTabsStatus[] _tabs = null!;
    [FromTemplate] private readonly UIDeploymentTeam[] _teams = null!;

    /// <summary>"Init1" to "Init3" let the teams take off.</summary>
    [FromTemplate] private readonly TimelineController _TimelineController = null!;

    [FromTemplate] private readonly float _ScrollingDuration = 0.5f;

    private readonly List<ZDeploymentGridItemData> _DeploymentDataList = [];
    /// <summary>
    /// Holds the Index of a mission and not its position in the list.
    /// </summary>
    private int _CurrentViewingMissionLevel = MIN_DEPLOYMENT;

    /// <summary>True while an action runs. Further taps are ignored.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>
    /// Null before the first load, or when no mission has the viewed Index. It is searched anew on
    /// each read, so keep the result in a variable across steps that belong together.
    /// </summary>
    private ZDeploymentGridItemData? Viewed => _DeploymentDataList.Find(mission => mission.Index == _CurrentViewingMissionLevel);

    /// <summary>Loads the missions. Awaited before the window is shown.</summary>
    public async Task InitDeploymentInfo()
    {
        if (!await RefreshMissionDataFromServer())
            return;
        // Begins with a mission whose teams are back.
        if (_DeploymentDataList.Find(mission =>
            mission is { State: eDispatchStatus.eDispatchStatus_CanReport, IsMissionFinish: false }) is { } back)
        {
            View((int)back.Index, smoothly: false);
        }
    }

    /// <summary>Closes the window behind a dark screen, because the lobby shows another scene.</summary>
    public override Task GoBack() => ZLobbyModule.Instance is { } lobby ? lobby.InTheDark(Close) : Task.CompletedTask;

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(GoBack);
        _btnStart.Click.Add(ButtonStartMissionOnClick);
        _btnReceive.Click.Add(ButtonReceiveRewardOnClick);
        _btnAutoComplete.Click.Add(ButtonAutoCompleteOnClick);
        _btnPrevious.Click.Add(() => OnPageChanged(-1));
        _btnNext.Click.Add(() => OnPageChanged(1));
        _grid.SetPageChangedAction(OnPageChanged);
        for (int i = 0; i < _tabs.Length; i++)
        {
            // Copied for each pass, because the handler runs later and would otherwise see the
            // final value of the shared loop variable.
            int mission = i + MIN_DEPLOYMENT;
            _tabs[i].Btn.Click.Add(() => View(mission, smoothly: true));
        }

        for (int i = 0; i < _teams.Length; i++)
        {
            // Needs its own copy for the same reason as the mission above.
            int team = i;
            _teams[i].AircraftButton.Click.Add(() => OpenFormationEditWindow(UIPageType.Aircraft, team));
            _teams[i].PilotButton.Click.Add(() => OpenFormationEditWindow(UIPageType.Pilot, team));
        }
    }

    protected override void OnOpened()
    {
        // The page may have been chosen before the window was open, so the grid is brought to it
        // here without animation.
        _grid.SmoothScroll(_CurrentViewingMissionLevel - MIN_DEPLOYMENT, 0);
        AwaitTeams().Forget();
    }

    /// <summary>Notices teams that come back. The letter of a mission does so only while it is shown.</summary>
    private async Task AwaitTeams()
    {
        // The first check runs at once and then every second. Code called from the inner loop must
        // not add or replace missions in the list, because its enumerator would then throw.
        for (; ; await Wait.RealSeconds(1, Disabled))
            foreach (ZDeploymentGridItemData mission in _DeploymentDataList)
                if (mission.State == eDispatchStatus.eDispatchStatus_Countdown && mission.FinishTimeStamp <= ZClient.Instance!.ServerTime)
                {
                    // Also keeps the mission from matching again in the next second, so each
                    // return causes one Refresh.
                    mission.State = eDispatchStatus.eDispatchStatus_CanReport;
                    Refresh();
                }
    }

    /// <summary>Loads the missions. Choices for unchanged missions are kept.</summary>
    /// <returns>False without an answer. The old data is kept then.</returns>
    private async Task<bool> RefreshMissionDataFromServer()
    {
        ZClient.Instance!.SetCacheDirty(ZClient.DispatchCache);
        NetDispatchMissionAck ack = await ZClient.Instance.GetDispatchMission();
        if (!ack.Succeed())
            return false;
        // Lets TakeAnew find the player's current aircraft by serial number. ToDictionary throws
        // on a duplicate, so the numbers must be unique.
        Dictionary<long, ZAircraftData> aircraft = ZUtility.GetOwnedAircraft().ToDictionary(own => own.Entity!.SerialNumber);
        Dictionary<long, ZPilotData> pilots = ZUtility.GetJoinedPilot().ToDictionary(own => own.Entity!.SerialNumber);
        for (int i = 0; i < ack.Infos.Length && i < MAX_DEPLOYMENT; i++)
        {
            sDispatchMissionInfo info = ack.Infos[i];
            var entity = DispatchEntity.Resolve(info.Mission_CID);
            // Without a resolved entity or a design the place is skipped, and an item already in
            // the list for it stays as it is.
            if (entity == null || !ZentorDocument.Instance!.Dispatch.TryGetValue(entity.Template, out Design.Dispatch? design))
                continue;
            int known = _DeploymentDataList.FindIndex(mission => mission.Index == i + MIN_DEPLOYMENT);
            // The old item is kept only for the same mission template that hasn't been claimed.
            // This preserves the player's choices and the chance last shown. A claimed mission
            // gets a new item even if its template comes again.
            ZDeploymentGridItemData item = known >= 0
                && _DeploymentDataList[known] is { IsMissionFinish: false } same && same.DispatchID == entity.Template
                ? same
                : new ZDeploymentGridItemData(design, entity.Template, i + MIN_DEPLOYMENT)
                {
                    _ButtonRefreshMissionOnClick = mission => OnClickActionRefreshMission(mission).Forget(),
                    _ButtonReceiveRewardOnClick = _ => ButtonReceiveRewardOnClick().Forget(),
                    _ActionMissionFinishOnClick = _ => Refresh(),
                };
            // IsFree still reflects the state before this answer, as Update sets the new one
            // afterwards. Update also recalculates the chance, so the crew has to be renewed
            // first.
            if (item.IsFree)
                item.TakeAnew(aircraft, pilots);
            Update(item, info, entity);
            if (known >= 0)
                _DeploymentDataList[known] = item;
            else
                _DeploymentDataList.Add(item);
        }

        // The grid gets the new list before Refresh, which redraws the grid's items.
        _grid.SetNewData(_DeploymentDataList);
        _grid.ResetItems();
        Refresh();
        return true;
    }

    private static void Update(ZDeploymentGridItemData item, sDispatchMissionInfo info, DispatchEntity entity)
    {
        item.DispatchEntityID = info.Mission_CID;
        item.State = info.Status;
        item.FinishTimeStamp = entity.Finish_TS;
        item.IsExtraReward = entity.ExtraReward;
        Design.GameConfig config = ZentorDocument.Instance!.GameConfigs;
        // The cost rises evenly with each refresh: an initial value of 10 and a growth of 5 give
        // 20 after two refreshes.
        item.Cost = config.DispatchRefreshInitialValue + config.DispatchRefreshGrowingValue * entity.RefreshCount;
        for (int team = 0; team < item.Number; team++)
        {
            // A list shorter than the number of teams gives 0 for the missing entries and doesn't
            // throw.
            item.TypeArray[team] = info.Labels.ElementAtOrDefault(team);
            item.TierArray[team] = info.Tiers.ElementAtOrDefault(team);
            // For a mission not yet sent the crew is the player's local choice and must not be
            // overwritten. Once it is sent, the server's lists decide.
            if (!item.IsFree)
            {
                item.AirplaneArray[team] = ZUtility.GetAircraftData(entity.OnDutyAirplane?.ElementAtOrDefault(team).ID ?? 0);
                item.PilotArray[team] = ZUtility.GetPilotData(entity.OnDutyWingman?.ElementAtOrDefault(team).ID ?? 0);
            }
        }

        // Comes last, when types, tiers and crew are all in place.
        item.UpdateChance();
    }

    /// <summary>Updates the selected mission, its teams and all tabs.</summary>
    private void Refresh()
    {
        // Tabs are found by Index, so _tabs needs an entry for each Index in the list. A mission
        // without data leaves its tab unchanged.
        foreach (ZDeploymentGridItemData mission in _DeploymentDataList)
            _tabs[mission.Index - MIN_DEPLOYMENT].Assign(mission.State, mission.Index == _CurrentViewingMissionLevel);
        _btnPrevious.Object.SetActive(_CurrentViewingMissionLevel > MIN_DEPLOYMENT);
        _btnNext.Object.SetActive(_CurrentViewingMissionLevel < _DeploymentDataList.Count);
        bool known = Viewed != null;
        // Stays visible during the flight, where it shows another text and can't be pressed. Once
        // the teams are back, the receive button takes over.
        _btnStart.Object.SetActive(known && Viewed!.State != eDispatchStatus.eDispatchStatus_CanReport);
        _btnReceive.Object.SetActive(Viewed is { State: eDispatchStatus.eDispatchStatus_CanReport, IsMissionFinish: false });
        _btnAutoComplete.Object.SetActive(Viewed is { IsFree: true });
        // Before any data has arrived only the buttons above are set, and the teams and the grid
        // are left alone.
        if (Viewed is not { } viewed)
            return;
        _btnStart.Interactable = viewed.IsFree;
        _textStart.TextID = viewed.IsFree ? SendOff : InTheAir;
        _btnStart.LooksDisabled = !viewed.IsReady; // a tap on the button then explains what is missing
        for (int team = 0; team < _teams.Length; team++)
            _teams[team].Show(viewed, team);
        viewed.Dirty();
        _grid.RefreshItems();
    }

    private void OnPageChanged(int way) => View(_CurrentViewingMissionLevel + way, smoothly: true);

    private void View(int mission, bool smoothly)
    {
        // Going on from page 6 of 6 asks for 7 and stays at 6. The inner Max keeps the upper limit
        // at 1 for an empty list, since Math.Clamp throws when the maximum is below the minimum.
        _CurrentViewingMissionLevel = Math.Clamp(mission, MIN_DEPLOYMENT, Math.Max(_DeploymentDataList.Count, MIN_DEPLOYMENT));
        _grid.SmoothScroll(_CurrentViewingMissionLevel - MIN_DEPLOYMENT, smoothly ? _ScrollingDuration : 0);
        Refresh();
        new ZentorEventDeploymentSelectMissionArgs(_CurrentViewingMissionLevel).SendEvent();
    }

    /// <summary>Name of a place. Aircraft and pilots belong to a team of this mission, or to another mission.</summary>
    private static string GetUserName(int team) => LocalizationManager.Get(team switch
    {
        0 => ZDefine.LOCALIZATION_FORMATION_DEPLOYMENT1,
        1 => ZDefine.LOCALIZATION_FORMATION_DEPLOYMENT2,
        _ => ZDefine.LOCALIZATION_FORMATION_DEPLOYMENT3,
    });

    /// <summary>
    /// Mission 1 has the first ID of the row and mission 3 the one two higher, the same as in the
    /// title of the letter.
    /// </summary>
    private static string GetMissionName(long mission) =>
        LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_MESSION_NAME_1 + mission - MIN_DEPLOYMENT);

    private async Task OpenFormationEditWindow(UIPageType pageType, int team)
    {
        // A mission that has been sent or has returned can't be edited, so taps on its teams do
        // nothing.
        if (Viewed is not { IsFree: true } viewed)
            return;
        var cmd = new FormationEditCmd
        {
            EditType = UIEditType.Wingman,
            PageType = pageType,
            CurUserName = GetUserName(team),
            Wanted = (viewed.TypeArray[team], viewed.TierArray[team]),
        };
        foreach (ZDeploymentGridItemData mission in _DeploymentDataList)
            for (int i = 0; i < mission.Number; i++)
            {
                // Within the viewed mission the place is named by team, elsewhere by mission, so
                // the player sees where a choice is in use.
                string name = mission == viewed ? GetUserName(i) : GetMissionName(mission.Index);
                // Choices in unsent missions are listed as in use, and Take can move them to
                // another team. Crews already sent are listed as on duty by serial number, and
                // Take leaves their missions alone.
                if (mission.IsFree)
                {
                    cmd.AddToUsingAircrafts(mission.AirplaneArray[i], name);
                    cmd.AddToUsingPilots(mission.PilotArray[i], name);
                }
                else
                {
                    cmd.AddToOnDutyAircrafts(mission.AirplaneArray[i]?.Entity?.SerialNumber ?? 0, name);
                    cmd.AddToOnDutyPilots(mission.PilotArray[i]?.Entity?.SerialNumber ?? 0, name);
                }
            }

        // The callback keeps the mission for which the editor was opened, so the choice goes there
        // even if another page is viewed by then.
        await UIFormationEditWindow.Open(cmd, result => Take(viewed, team, result));
    }

    /// <summary>Takes over the choice for a team. Aircraft and pilot are removed from the team that had them before.</summary>
    private void Take(ZDeploymentGridItemData chosen, int team, FormationEditResult result)
    {
        // The mission being edited is included, so a pilot can also move between two of its own
        // teams.
        foreach (ZDeploymentGridItemData mission in _DeploymentDataList.Where(mission => mission.IsFree))
        {
            for (int i = 0; i < mission.Number; i++)
            {
                if (mission.AirplaneArray[i]?.Entity?.SerialNumber == result.SelectedAircraft)
                    mission.AirplaneArray[i] = null;
                if (mission.PilotArray[i]?.Entity?.SerialNumber == result.SelectedPilot)
                    mission.PilotArray[i] = null;
            }

            // Any unsent mission may just have lost an aircraft or pilot, so each chance is
            // calculated again.
            mission.UpdateChance();
        }

        // Must follow the loop, which would otherwise remove the new choice too. If pilot 7 sits
        // in team 0 and is chosen for team 2, the loop empties team 0 and this step fills team 2.
        chosen.AirplaneArray[team] = ZUtility.GetAircraftData(result.SelectedAircraft);
        chosen.PilotArray[team] = ZUtility.GetPilotData(result.SelectedPilot);
        // The loop calculated this chance without the new crew, so it is needed once more.
        chosen.UpdateChance();
        Refresh();
    }
}
