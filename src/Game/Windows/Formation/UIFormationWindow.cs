using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using static Zentor.Game.Windows.UIFormationEditWindow;

namespace Zentor.Game.Windows;

/// <summary>
/// The fleet before a flight: the leader with equipment and two skills, and four places for an aircraft with its pilot. The opener sets
/// stage and fleet in <see cref="GameData"/> first; the arena sets its own state there as well.
/// </summary>
public sealed partial class UIFormationWindow : UIGenericWindow
{
    /// <summary>Key that is saved when the player has changed the fleet by hand.</summary>
    private const string ByHand = "Formation.ByHand";

    /// <summary>A team while the window edits it.</summary>
    public sealed class ZFormationInfo
    {
        public ZAircraftData? Aircraft;

        /// <summary>Null for the leader.</summary>
        public ZPilotData? Pilot;

        public ZSpEquipData? SpEquip;
        public ZSkillData? SkillA;
        public ZSkillData? SkillB;
        public int CalculatedMight;
        public int CalculatedSpeed;
    }

    /// <summary>Number of the leader's place.</summary>
    public const int Leader = -1;

    /// <summary>Shares of the stage's requirement from which a value counts as enough, and as more than enough.</summary>
    private const float Enough = 0.85f, Plenty = 1.15f;

    private const long FleetForChapter = 810005502, FleetForArena = 810005521, FleetForEndless = 810005522,
        FleetForEvents = 810005523, PlacesAreEmpty = 810005524, HowToGetStronger = 810005526;

    private static readonly int[] _userNames =
    [
        ZDefine.LOCALIZATION_FORMATION_LEADER, ZDefine.LOCALIZATION_FORMATION_WINGMAN1, ZDefine.LOCALIZATION_FORMATION_WINGMAN2,
        ZDefine.LOCALIZATION_FORMATION_SUPPORT1, ZDefine.LOCALIZATION_FORMATION_SUPPORT2,
    ];

    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIButton _btnAuto = null!;
    [FromTemplate] private readonly UIButton _btnSkip = null!;
    [FromTemplate] private readonly SceneObject _goSkipLock = null!;
    [FromTemplate] private readonly SceneObject _goSkipUnlock = null!;
    [FromTemplate] private readonly SceneObject _goConfirmEffect = null!;
    [FromTemplate] private readonly UILeaderFormation _leaderFormationUI = null!;
    [FromTemplate] private readonly UIWingmanFormation[] _wingmanFormationUI = null!;
    [FromTemplate] private readonly UIText _textCostAP = null!;
    [FromTemplate] private readonly SceneObject _imageCostAP = null!;
    [FromTemplate] private readonly UIMightInfo _totalMightInfo = null!;
    [FromTemplate] private readonly UIMightInfo _totalSpeedInfo = null!;
    [FromTemplate] private readonly UIText _textNeededMight = null!;
    [FromTemplate] private readonly UIText _textNeededSpeed = null!;

    /// <summary>Explains the colours, for flights that need a certain fleet.</summary>
    [FromTemplate] private readonly SceneObject _needs = null!;

    /// <summary>Tick for a value that is enough. Colours mark more than enough and too little.</summary>
    [FromTemplate] private readonly SceneObject _goEnoughMight = null!;
    [FromTemplate] private readonly SceneObject _goEnoughSpeed = null!;

    /// <summary>The flights for which this fleet is.</summary>
    [FromTemplate] private readonly UIText _textPurpose = null!;

    /// <summary>What matters most before this flight. It replaces the usual hint.</summary>
    [FromTemplate] private readonly UIText _textNotice = null!;
    [FromTemplate] private readonly SceneObject _goHowItWorks = null!;

    /// <summary>Lets the leader take off, then the others.</summary>
    [FromTemplate] private readonly TimelineDirector _departure = null!;

    private readonly ZFormationInfo _leaderFormationInfo = new();
    private readonly ZFormationInfo[] _wingmanFormationInfo = [new(), new(), new(), new()];

    private bool _isPVP;
    private long _costAP;
    private float _recommendMight;
    private float _recommendSpeed;

    /// <summary>True when a film after a flight was watched to its end and its reward wasn't shown yet.</summary>
    public static bool watchingADSuccess { get; set; }

    public override bool LeadsToFlight => true;

    private static long StageID => GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);

    /// <summary>True when the player has changed the fleet by hand or filled it automatically.</summary>
    public static bool WasArranged => SaveManager.HasKey(ByHand) || SaveManager.HasKey(ZDefine.KEY_AUTO_FORMATION);

    private static EFleetType FleetType => GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain);

    private static int FleetIndex => GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0);

    /// <summary>Name of a place, <see cref="Leader"/> or 0 to 3. The edit window finds the place's own aircraft and pilot by it.</summary>
    public static string GetUserName(int wingman) =>
        wingman >= Leader && wingman + 1 < _userNames.Length ? LocalizationManager.Get(_userNames[wingman + 1]) : "";

    public bool CheckFormationValid() =>
        _leaderFormationInfo.Aircraft != null
        && Array.TrueForAll(_wingmanFormationInfo, team => team.Aircraft == null == (team.Pilot == null));

    public bool CheckApEnough() => GameTools.GetCurrentAP() >= _costAP;

    public void Refresh()
    {
        RefreshLeader();
        int freeAircraft = ZUtility.GetSelectableAircraftsByStage(StageID).Count
            - (_leaderFormationInfo.Aircraft != null ? 1 : 0) - _wingmanFormationInfo.Count(team => team.Aircraft != null);
        int freePilots = ZUtility.GetJoinedPilot().Count - _wingmanFormationInfo.Count(team => team.Pilot != null);
        int might = _leaderFormationInfo.CalculatedMight, speed = _leaderFormationInfo.CalculatedSpeed;
        for (int i = 0; i < _wingmanFormationInfo.Length; i++)
        {
            ZFormationInfo team = _wingmanFormationInfo[i];
            _wingmanFormationUI[i].Show(team, freeAircraft > 0, freePilots > 0);
            might += team.CalculatedMight;
            speed += team.CalculatedSpeed;
        }

        RefreshNotice(isWeak: might < Enough * _recommendMight || speed < Enough * _recommendSpeed);
        _totalMightInfo.Assign(might, Plenty * _recommendMight, Enough * _recommendMight);
        _totalSpeedInfo.Assign(speed, Plenty * _recommendSpeed, Enough * _recommendSpeed);
        _goEnoughMight.SetActive(_recommendMight > 0 && might >= _recommendMight);
        _goEnoughSpeed.SetActive(_recommendSpeed > 0 && speed >= _recommendSpeed);
        RefreshConfirmButton();
        RefreshSkipButton();
    }

    /// <summary>
    /// Tells of an empty place first, then how a weak fleet gets stronger, or of the special rules of the arena's course, for which some
    /// aircraft are better.
    /// </summary>
    private void RefreshNotice(bool isWeak)
    {
        _textNotice.Text = !CheckFormationValid() ? LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_ILLEGAL_FLEET)
            : Fleet().HasRoom(StageID) ? LocalizationManager.Get(PlacesAreEmpty)
            : isWeak ? LocalizationManager.Get(HowToGetStronger)
            : _isPVP && ZentorDocument.Instance!.Stages.TryGetValue(StageID, out Stage? course) ? ZUtility.GetCourseFeatures(course) : "";
        _goHowItWorks.SetActive(_textNotice.Text.Length == 0);
    }

    public void RefreshConfirmButton()
    {
        bool enough = CheckApEnough(), go = enough && CheckFormationValid();
        _btnConfirm.Object.SetActive(!_isPVP);
        ZUtility.ShowCost(_textCostAP, _costAP, enough);
        _btnConfirm.LooksDisabled = !go; // a tap on the button then explains what is missing
        _goConfirmEffect.SetActive(go);
        RefreshGroupingButton(enough, go);
    }

    public void RefreshSkipButton()
    {
        bool offered = !_isPVP
            && ZentorDocument.Instance!.Stages.GetValueOrDefault(StageID) is { DirectWin.CatCase: DirectWinType.CatOneofCase.Main };
        _btnSkip.Object.SetActive(offered);
        if (!offered)
            return;
        bool locked = IsSkipLocked;
        _goSkipLock.SetActive(locked);
        _goSkipUnlock.SetActive(!locked);
        _btnSkip.LooksDisabled = locked || !CheckFormationValid();
    }

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(ButtonCloseOnClicked);
        _btnConfirm.Click.Add(ButtonConfirmOnClicked);
        _btnPVPGrouping.Click.Add(ButtonPVPGroupingOnClicked);
        _btnSkip.Click.Add(ButtonSkipOnClicked);
        _btnAuto.Click.Add(ButtonAutoOnClicked);
        _leaderFormationUI.AircraftBtn.Click.Add(() => OpenFormationEditWindow(UIEditType.LeaderAircraft, UIPageType.Aircraft, Leader));
        _leaderFormationUI.SpEquipBtn.Click.Add(() => OpenFormationEditWindow(UIEditType.LeaderAircraft, UIPageType.SpEquip, Leader));
        _leaderFormationUI.SkillABtn.Click.Add(() => OpenFormationEditWindow(UIEditType.LeaderSkill, UIPageType.SkillA, Leader));
        _leaderFormationUI.SkillBBtn.Click.Add(() => OpenFormationEditWindow(UIEditType.LeaderSkill, UIPageType.SkillB, Leader));
        for (int i = 0; i < _wingmanFormationUI.Length; i++)
        {
            int place = i;
            _wingmanFormationUI[i].AircraftBtn.Click.Add(() => OpenFormationEditWindow(UIEditType.Wingman, UIPageType.Aircraft, place));
            _wingmanFormationUI[i].PilotBtn.Click.Add(() => OpenFormationEditWindow(UIEditType.Wingman, UIPageType.Pilot, place));
        }

        this.Listen(EGameEvent.PLAYER_AP_CHANGED, RefreshConfirmButton);
        this.Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, OnEventWindowClosed);
        this.Listen(EGameEvent.COMMISSION_CHANGED, () =>
        {
            if (IsRunning)
                Refresh(); // a new rank can teach a skill
        });
        this.Listen<ZentorEventPVPInfoReceivedArgs>(EGameEvent.PVP_INFO_RECEIVED, arena => FollowArena(arena).Forget());
    }

    protected override void OnWindowEnable()
    {
        _isPVP = GameData.HasData(ZDefine.KEY_PVP_INFO_IN_FORMATION);
        InitStage();
        InitFormationInfo();
        _textPurpose.Text = GetPurpose();
        Refresh();
        watchingADSuccess = false;
    }

    protected override void OnWindowDisable()
    {
        GameData.RemoveData(ZDefine.KEY_PVP_INFO_IN_FORMATION);
        GameData.RemoveData(ZDefine.KEY_PVP_GROUP_PLAYER_DATA_IN_FORMATION);
    }

    /// <summary>Shows systems that were unlocked by flights by express, when the last reward window was closed.</summary>
    private void OnEventWindowClosed(ZentorEventWindowClosedArgs closed)
    {
        if (closed.WindowName == ZDefine.WINDOW_HANGAR_AIRCRAFT_UPGRADE)
            Refresh(); // a part of the leader's aircraft may have been fitted
        if (closed.WindowName != (watchingADSuccess ? ZDefine.WINDOW_REWARD : ZDefine.WINDOW_AD_BONUS_REWARD))
            return;
        watchingADSuccess = false;
        ZLobbyModule.CheckSystemUnlocked().Forget();
    }

    /// <summary>Shows the stage's costs and requirements.</summary>
    private void InitStage()
    {
        _costAP = 0;
        _recommendMight = 0;
        _recommendSpeed = 0;
        if (ZentorDocument.Instance!.Stages.GetValueOrDefault(StageID) is not { } stage)
        {
            Log.Error($"Invalid stage ID {StageID}");
        }
        else
        {
            _costAP = ZUtility.GetEnergyCost(stage);
            if (!_isPVP && stage.GameMode == GameMode.Main)
            {
                _recommendMight = (float)stage.DefaultPower;
                _recommendSpeed = (float)stage.DefaultThrust;
            }
        }

        _needs.SetActive(_recommendMight > 0 || _recommendSpeed > 0);
        Needed(_textNeededMight, _recommendMight);
        Needed(_textNeededSpeed, _recommendSpeed);
    }

    /// <summary>Each chapter has a fleet of its own, and so has each other kind of flight.</summary>
    private string GetPurpose() => _isPVP ? LocalizationManager.Get(FleetForArena) : FleetType switch
    {
        EFleetType.EFleetType_FleetInfinity => LocalizationManager.Get(FleetForEndless),
        EFleetType.EFleetType_FleetActivity => LocalizationManager.Get(FleetForEvents),
        _ => LocalizationManager.Format(FleetForChapter, FleetIndex + 1),
    };

    private static void Needed(UIText text, float value)
    {
        text.Object.SetActive(value > 0);
        text.Text = "/ " + NumberTexts.Grouped[value];
    }

    private void InitFormationInfo()
    {
        ZFleetData fleet = (_isPVP ? ZUtility.GetPVPFleetToFly() : ZUtility.GetFleetToFly(FleetType, FleetIndex)) ?? new ZFleetData();
        _leaderFormationInfo.Aircraft = ZUtility.GetAircraftData(fleet.LeaderAircraft);
        _leaderFormationInfo.SpEquip = ZUtility.GetSpEquipData(fleet.LeaderEquipment);
        _leaderFormationInfo.SkillA = ZUtility.GetSkillData(fleet.LeaderS1);
        _leaderFormationInfo.SkillB = ZUtility.GetSkillData(fleet.LeaderS2);
        for (int i = 0; i < _wingmanFormationInfo.Length; i++)
        {
            _wingmanFormationInfo[i].Aircraft = i < fleet.AircraftsList.Count ? ZUtility.GetAircraftData(fleet.AircraftsList[i]) : null;
            _wingmanFormationInfo[i].Pilot = i < fleet.PilotList.Count ? ZUtility.GetPilotData(fleet.PilotList[i]) : null;
        }
    }

    private void RefreshLeader()
    {
        ZFormationInfo team = _leaderFormationInfo;
        _leaderFormationUI.Aircraft.Assign(team.Aircraft, useFullImage: true, 0);
        _leaderFormationUI.Aircraft.ShowAddTip(team.Aircraft == null);
        _leaderFormationUI.SpEquip.Assign(team.SpEquip);
        _leaderFormationUI.SpEquip.ShowAddTip(team.SpEquip == null);
        _leaderFormationUI.SkillA.Assign(team.SkillA);
        _leaderFormationUI.SkillA.ShowAddTip(team.SkillA == null);
        _leaderFormationUI.SkillB.Assign(team.SkillB);
        _leaderFormationUI.SkillB.ShowAddTip(team.SkillB == null);

        // An empty place is marked only when the player has something for it.
        int learnt = ZUtility.GetAllSkillData().Count(skill => skill.Unlocked);
        bool hasMore = learnt > (team.SkillA == null ? 0 : 1) + (team.SkillB == null ? 0 : 1);
        _leaderFormationUI.SkillALock.SetActive(team.SkillA == null && !hasMore);
        _leaderFormationUI.SkillBLock.SetActive(team.SkillB == null && !hasMore);
        _leaderFormationUI.SpEquipLock.SetActive(team.SpEquip == null && !ZUtility.GetAllSpEquipData().Exists(piece => piece.Unlocked));
        ZUtility.GetLeaderTeamMightAndSpeed(team.Aircraft, team.SpEquip, team.SkillA, team.SkillB,
            out team.CalculatedMight, out team.CalculatedSpeed);
        _leaderFormationUI.Might.Assign(team.CalculatedMight, 0, 0);
        _leaderFormationUI.Speed.Assign(team.CalculatedSpeed, 0, 0);
    }

    private async Task OpenFormationEditWindow(UIEditType editType, UIPageType pageType, int wingman)
    {
        var cmd = new FormationEditCmd { StageID = StageID, EditType = editType, PageType = pageType, CurUserName = GetUserName(wingman) };
        string leader = GetUserName(Leader);
        cmd.AddToUsingAircrafts(_leaderFormationInfo.Aircraft, leader);
        cmd.SetUsingSpEquip(_leaderFormationInfo.SpEquip, leader);
        cmd.SetUsingSkillA(_leaderFormationInfo.SkillA, leader);
        cmd.SetUsingSkillB(_leaderFormationInfo.SkillB, leader);
        for (int i = 0; i < _wingmanFormationInfo.Length; i++)
        {
            cmd.AddToUsingAircrafts(_wingmanFormationInfo[i].Aircraft, GetUserName(i));
            cmd.AddToUsingPilots(_wingmanFormationInfo[i].Pilot, GetUserName(i));
        }

        await UIFormationEditWindow.Open(cmd, result => Take(result, wingman));
    }

    /// <summary>Takes over a choice. Aircraft and pilot are removed from the place that had them before.</summary>
    private void Take(FormationEditResult result, int wingman)
    {
        foreach (ZFormationInfo team in _wingmanFormationInfo.Prepend(_leaderFormationInfo))
        {
            if (team.Aircraft?.Entity?.SerialNumber == result.SelectedAircraft)
                team.Aircraft = null;
            if (team.Pilot?.Entity?.SerialNumber == result.SelectedPilot)
                team.Pilot = null;
        }

        ZFormationInfo edited = wingman == Leader ? _leaderFormationInfo : _wingmanFormationInfo[wingman];
        edited.Aircraft = ZUtility.GetAircraftData(result.SelectedAircraft);
        if (wingman == Leader)
        {
            edited.SpEquip = ZUtility.GetSpEquipData(result.SelectedSpEquip);
            edited.SkillA = ZUtility.GetSkillData(result.SelectedSkillA);
            edited.SkillB = ZUtility.GetSkillData(result.SelectedSkillB);
        }
        else
        {
            edited.Pilot = ZUtility.GetPilotData(result.SelectedPilot);
        }

        SaveManager.SetBool(ByHand, true);
        Keep();
    }
}
