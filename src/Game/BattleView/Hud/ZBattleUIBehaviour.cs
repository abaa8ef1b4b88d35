using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>
/// The display over the battle: bars, counters, buttons and messages. <see cref="ZWorldBehaviour"/> tells it what happens, and it passes
/// the player's buttons on to the battle. It also shows the end: continue, victory or defeat.
/// </summary>
public sealed partial class ZBattleUIBehaviour : IMonoSingleton<ZBattleUIBehaviour>
{
    private const float HurtSeconds = 0.35f;

    private readonly string[] _clipNames = ["engagingnow", "copythat", "victory", "defeat"];
    private readonly ZBattleHPLink?[] _hpLinkCache = new ZBattleHPLink?[Enum.GetValues<ZBattleHPLinkType>().Length];

    [FromTemplate] private readonly TimelineController m_timelineController = null!;

    /// <summary>Root of everything that is shown during the flight.</summary>
    [FromTemplate] private readonly SceneObject m_UIRoot = null!;

    [FromTemplate] private readonly SceneObject _pauseButton = null!;
    [FromTemplate] private readonly SceneObject m_ExitButton = null!;
    [FromTemplate] private readonly string m_showUIKey = "show";
    [FromTemplate] private readonly UIText m_playerName = null!;
    [FromTemplate] private readonly ZMileageBehaviour m_Mileage = null!;
    [FromTemplate] private readonly ZReplayManager m_Replay = null!;
    [FromTemplate] private readonly UIText m_Score = null!;
    [FromTemplate] private readonly UIText m_Coins = null!;

    /// <summary>Parent of score and coins.</summary>
    [FromTemplate] private readonly SceneObject _earnings = null!;

    [FromTemplate] private readonly ZBattleTimeBehaviour m_Time = null!;

    /// <summary>Texts for the special rules of a race's course.</summary>
    [FromTemplate(Optional = true)] private readonly UIText[] m_Features = [];

    [FromTemplate] private readonly ZBattleHPLink[] HPLinks = [];

    private bool _uiPlayed;
    private bool _isHidden;
    private int _score = -1;
    private int _coins = -1;

    /// <summary>Set by the battle's scene.</summary>
    public ZWorldBehaviour m_WorldBehaviour { get; internal set; } = null!;

    [FromTemplate]
    public ZMenuBehaviour m_MenuBehaviour { get; private set; } = null!;

    /// <summary>True when the battle is over, or waits for the player's decision to continue.</summary>
    public bool IsResultShown { get; private set; }

    private ZWorldAssetManagement Assets => m_WorldBehaviour.Assets;

    /// <summary>Loads the faces and equipment pictures of the team.</summary>
    public async Task PreloadAsync(ZWorldConfig cfg)
    {
        if (ZClient.Account is { } player)
            await Assets.PreloadHelmetContents(player.ImageIndex, UIContentFilters.ALL);
        foreach (AircraftInfo info in cfg.Team.Wingmans.Concat(cfg.Team.Supports))
            await Assets.PreloadWingmanContents(info.Pilot.WingManID, UIContentFilters.ALL);
        if (cfg.LeaderSpecialEquipment != 0)
            await Assets.PreloadSpEquipContents(cfg.LeaderSpecialEquipment, UIContentFilters.SMALL);
    }

    public void Apply(ZWorldConfig cfg)
    {
        foreach (ZBattleHPLink link in HPLinks)
        {
            _hpLinkCache[(int)link.m_Type] = link;
            link.ShowValue(0);
            link.ShowHitEffect(0);
        }

        ApplyPlayer();
        ApplyStage(_stageId = cfg.StageID);
        SetSpecialEquipmentId(cfg.LeaderSpecialEquipment);
        EnableDispersionButton(cfg.Team.Supports.Length);
        SetDispersionButtonYellID(cfg.StraightFtypeDialogueID, cfg.HorizontalFtypeDialogueID);
    }

    private void ApplyPlayer()
    {
        m_playerName.Text = ZClient.Account?.PlayerName ?? "Player";
        if (Assets.HelmetUIContent.Card is not { } helmet)
            return;
        foreach (ZBattleHPLink link in HPLinks)
            if (link is { m_Type: not ZBattleHPLinkType.Boss, m_Image: { } face })
                face.Sprite = helmet;
        m_yellMain.SetImage(helmet);
    }

    public void ApplyStage(long stageId)
    {
        Design.AllDataSheet document = ZentorDocument.Instance!;
        if (!document.Stages.TryGetValue(stageId, out Design.Stage? stage))
            throw new ArgumentException($"missing Stage reference #{stageId}");
        bool isTraining = stageId == document.BattleConfigs.TrainingStage;
        m_ExitButton.SetActive(!isTraining && GameData.GetData(ZDefine.KEY_GUIDE_BATTLE_LIMIT_EXIT, 0) < 1);
        _pauseButton.SetActive(stage.SubType != Design.StageSubType.Pvp); // rivals don't wait
        _earnings.SetActive(!isTraining); // the training flight pays nothing
        m_Time.Object.SetActive(stage.TimeLimit != 0);
        if (stage.SubType == Design.StageSubType.Unlimited)
            m_Mileage.ApplyUnlimitedMode();
        else
            m_Mileage.ShowGoal(hasBoss: stage.BossReputation > 0);
        m_Mileage.Object.SetActive(stage.SubType != Design.StageSubType.Pvp);
        foreach (UIText features in m_Features)
            features.Text = ZUtility.GetCourseFeatures(stage);
        if (stage.BattleGuideID.Length > 0 && GuideManager.HasInstance() && !m_WorldBehaviour.Flight.Steers)
            GuideManager.Instance!.Run(stage.BattleGuideID).Forget(stage.BattleGuideID);
    }

    /// <summary>Shows the standings of a race, in the place of the mileage.</summary>
    public void ApplyReplay(ZWorld world) => m_Replay.Assign(world);

    /// <summary>Plays the entrance of the display when the player takes control.</summary>
    public void StartGame()
    {
        m_timelineController.AddOnFinished(SetUIEnabled);
        m_timelineController.Play(m_showUIKey).Forget(m_showUIKey);
        Speak(AudioManager.GetAudioClip(_clipNames[0]));
    }

    /// <summary>Parent of the requests for a tap.</summary>
    [FromTemplate]
    public SceneObject m_QTERoot { get; private set; } = null!;

    /// <summary>
    /// Shows or hides the display, with the bars over the aircraft. It only turns them transparent: switched off and on, their animations
    /// would start again in the middle of the flight.
    /// </summary>
    public void ShowUI(bool shown)
    {
        _isHidden = !shown;
        m_UIRoot.GetOrAdd<CanvasGroup>().BlocksTouches = shown;
        foreach (SceneObject part in (SceneObject[])[m_UIRoot, m_WorldBehaviour.GeneralRect.Object, m_WorldBehaviour.HighlightRect.Object])
            part.GetOrAdd<CanvasGroup>().Alpha = shown ? 1 : 0;
    }

    public void AssignScore(int score)
    {
        if (score == _score)
            return;
        _score = score;
        m_Score.Text = WholeNumbers.Text(score);
    }

    /// <summary>Puts the pause menu off. Guides call it when they let the battle go on.</summary>
    public void ForceTouch() => m_MenuBehaviour.Touch();

    protected override void Init()
    {
        _leftHanded = UIHandSide.IsLeft;
        m_buttonGroup.Alpha = 0;
        m_buttonGroup.BlocksTouches = false;
        m_SkillBtn.m_Button.Click.Add(OnSkillClicked);
        m_DispersionBtn.m_Button.Click.Add(OnDispersionClicked);
        m_Continue.OnCountdownFinished.Add(OnContinueCancelled);
        m_AreaClearedTimelineController.AddOnFinished(HideAreaCleared);
        m_AreaClearedTimelineController.Prepare().Forget(); // or the banner would flash up before it comes in
    }

    protected override void OnStart()
    {
        m_SkillBtn.Timer = m_DispersionBtn.Timer = m_WorldBehaviour.GameTimer;
        Quieten(false);
    }

    protected override void OnUpdate()
    {
        if (m_Hurt is { Alpha: > 0 } hurt)
            hurt.Alpha = MathF.Max(hurt.Alpha - Time.Delta / HurtSeconds, 0);
        if (m_WorldBehaviour.World is not { Stage: { } stage } world)
            return;
        if (stage.PVP)
            m_Replay.UpdateReplays(); // also after the player's own end: the rivals still fly
        if (world.CalcuateScore is { } score && score.FoundGold != _coins)
        {
            // Also after the victory: the last coins are still flying in.
            m_Coins.Text = WholeNumbers.Text(stage.WorthOf(_coins = score.FoundGold));
        }

        if (IsResultShown)
        {
            if (Input.WentDown(Key.Escape))
                LeaveBanner();
            return;
        }

        if (Input.WentDown(Key.Escape))
            GoBack();
        LockSkill();
        PressKeys();
        Fixed64 way = world.Mileage.CurrentMileage;
        if (!stage.PVP && stage.MileageMode == ZMileageMode.Unlimited)
        {
            // The result's own figure, rounded as there, so that both show the same.
            m_Mileage.AssignUnlimited((float)(world.CalcuateScore?.Mileage ?? way) + 0.5f);
        }
        else if (!stage.PVP)
        {
            m_Mileage.AssignLimited(Math.Clamp((float)(way / stage.TotalMileage), 0, 1), stage.TotalMileage - way);
        }

        if (stage.VictoryCond == Design.VictoryCondition.WaveEnd && way >= stage.TotalMileage)
            m_Mileage.ShowEnemiesLeft(CountEnemies(world));
        if (stage.TimeLimited > Fixed.Zero)
            m_Time.Assign(stage.TimeLimited - world.GameTime);
        if (!_uiPlayed)
            return;
        Fade(m_buttonGroup, IsBehindButtons && !UIPointer.IsAnyShown);
        SeeThrough();
    }

    protected override void Finish()
    {
        _quiet?.Kill();
        SoundGroup.Music.Volume = 1;
    }

    /// <summary>Enemies in the battle, and those of the stage that haven't come yet.</summary>
    private static int CountEnemies(ZWorld world)
    {
        int count = world.Waver.UnitsToCome;
        foreach (ZEntity entity in world.Entities)
            if (entity.Group?.GroupID == ZWorld.EnemyGroupID && entity.Tags.Any(ZTags.UNIT) && !entity.IsDeadOrWillDispose)
                count++;
        return count;
    }

    private void SetUIEnabled()
    {
        _uiPlayed = true;
        m_buttonGroup.BlocksTouches = true;
        m_timelineController.RemoveOnFinished(SetUIEnabled);
    }
}
