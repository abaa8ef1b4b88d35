namespace Zentor.Battle;

/// <summary>The data from which a battle is built, apart from its seed. A struct: each world has its own copy.</summary>
public struct ZWorldConfig
{
    /// <summary>With <see cref="RC"/> and <see cref="GC"/> the coefficients by which shooting technique moves damage.</summary>
    public Fixed SC;

    public Fixed RC;
    public Fixed GC;

    /// <summary>The shortest time between bursts that buffs can reach.</summary>
    public Fixed HitSpeedLimit;

    /// <summary>The least by which buffs can divide that time.</summary>
    public Fixed HitSpeedDivisionLimit;

    public ZFormation DefaultFormation;
    public long StageID;

    /// <summary>A continue doesn't count against the stage's.</summary>
    public bool FreeContinue;

    public ZTeamInfo Team;
    public Fixed LeaderSpecialEquipmentSkillCD;
    public Fixed FormationCD;
    public int DispersionSkill;
    public Fixed DispersionCD;
    public ZDebugSettings DebugSettings;
    public ZPercentageGrade StageGrade1;
    public ZPercentageGrade StageGrade2;
    public ZPercentageGrade StageGrade3;
    public long StraightFtypeDialogueID;
    public long HorizontalFtypeDialogueID;
    public long LeaderSpecialEquipment;
    public ZLevelID LeaderSpecialEquipmentSkill;
    public string? LeaderSpecialEquipmentYell;
    public Design.TeamControl TeamCtrl;
    public ZBattleItemConfig BattleItem;

    /// <summary>The push that drops get in every frame.</summary>
    public FVector2 DropForceVectorArg;

    /// <summary>In x, the distance from which the team's aircraft draw drops to them.</summary>
    public FVector2 AircraftForceVectorArg;

    /// <summary>How fast: the least at that distance, the most close by.</summary>
    public VarientValue<Fixed> AircraftForceIntensity;

    /// <summary>Where the leader enters.</summary>
    public FVector2 StartPosition;

    /// <summary>Seconds until the flight begins in a battle against other players.</summary>
    public Fixed PVPStartTime;

    /// <param name="stageId">0 for a world without a stage, such as the hangar's.</param>
    public static ZWorldConfig FromDesign(Design.BattleConfig cfg, long stageId)
    {
        var config = new ZWorldConfig
        {
            SC = cfg.SC,
            RC = cfg.RC,
            GC = cfg.GC,
            HitSpeedLimit = cfg.HitSpeedLimit,
            HitSpeedDivisionLimit = cfg.HitSpeedDivisionLimit,
            DefaultFormation = GetDefaultFormation(cfg),
            Team = ZTeamInfo.FromDesign(cfg),
            LeaderSpecialEquipmentSkill = new ZLevelID((int)cfg.AS, ZLevel.One),
            LeaderSpecialEquipmentSkillCD = cfg.ASCD,
            FormationCD = cfg.FCD,
            DispersionSkill = (int)cfg.DS,
            DispersionCD = cfg.DSCD,
            DebugSettings = GetDebugSettings(cfg),
            StraightFtypeDialogueID = cfg.StraightFtypeDialogue,
            HorizontalFtypeDialogueID = cfg.HorizontalFtypeDialogue,
            StartPosition = ZUtil.FromDesign(cfg.StartPosition),
            PVPStartTime = cfg.PVPStartTime,
            TeamCtrl = cfg.TeamCtrl ?? new Design.TeamControl(),
            AircraftForceVectorArg = new FVector2(cfg.AircraftForceAffectDistance, Fixed.Zero),
            AircraftForceIntensity = ZUtil.Multiply(ZUtil.FromDesign(cfg.AircraftForceIntensity), FixedTime.FrameDuration),
            DropForceVectorArg = ZUtil.FromDesign(cfg.DropDirection).normalized * (Fixed)cfg.DropForceItensity * FixedTime.FrameDuration,
            StageID = stageId,
            LeaderSpecialEquipment = 110001,
        };
        config.BattleItem.Levels = cfg.BattleItemLevels;
        config.BattleItem.DropSkills = new(ReferenceEqualityComparer.Instance);
        if (stageId != 0)
            config.SetStage(cfg, DesignRows.Document.Stages.Row(stageId, "Stage reference"));
        return config;
    }

    public static ZFormation GetDefaultFormation(Design.BattleConfig cfg)
    {
        Design.Formation formation = cfg.DefaultFormation ?? new Design.Formation();
        return new ZFormation { Slots = [Slot(formation.F1, formation.F1Skill), Slot(formation.F2, formation.F2Skill)] };

        static ZFormationSlot Slot(Design.Coordinate3D? at, long skill) => new()
        {
            RelativePosition = at == null ? default : new FVector3(at.X, at.Y, at.Z),
            DispersionSkill = (int)skill,
        };
    }

    public static ZDebugSettings GetDebugSettings(Design.BattleConfig cfg) => new()
    {
        FixedY = cfg.FixedVertical,
        FixedYPosition = (float)cfg.FixedY,
        MoveSmooth = (float)cfg.MoveSmooth,
        PauseDelay = (float)cfg.PauseDelay,
        Quality = cfg.Quality ? 1 : 0,
    };

    /// <summary>Of several entries for one item the last counts.</summary>
    public static Dictionary<long, long> BuildBattleItemReplaces(Design.Stage stage)
    {
        var replaces = new Dictionary<long, long>(stage.DropReplace.Count);
        foreach (Design.IDReplace replace in stage.DropReplace)
            replaces[replace.Old] = replace.New;
        return replaces;
    }

    private void SetStage(Design.BattleConfig cfg, Design.Stage stage)
    {
        bool unlimited = stage.GameMode == Design.GameMode.Unlimited;
        StageGrade1 = ZPercentageGrade.FromDesign(unlimited ? cfg.MilageGrade : cfg.StageTimeGrade);
        StageGrade2 = ZPercentageGrade.FromDesign(cfg.StageKillGrade);
        StageGrade3 = ZPercentageGrade.FromDesign(unlimited ? cfg.BossLossHPGrade : cfg.StageHPGrade);
        BattleItem.IDReplaces = BuildBattleItemReplaces(stage);
    }
}
