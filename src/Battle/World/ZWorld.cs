using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// One battle: a clock of 32 frames a second, everything that flies in it, and the order in which a frame happens.
/// It knows no scene and no real time. The picture steps it with <see cref="Update"/>, reads it, and empties
/// <see cref="Commands"/>; without a picture it runs just the same.
/// </summary>
public sealed partial class ZWorld : SharedObject<ZWorld>, IDisposable
{
    /// <summary>The side of the player.</summary>
    public const int AllyGroupID = 0;

    public const int EnemyGroupID = 1;

    /// <summary>Lists with room for a busy battle needn't grow in flight.</summary>
    internal const int UsualEntities = 512;

    public ZPlayerMoveController UserControl = new();

    /// <summary>The battle's only source of random numbers.</summary>
    public VarientValueSelector ValueSelector;

    public ZEntityWaver Waver = new();

    /// <summary>Null in a viewer world, as are the tile map and the score.</summary>
    public ZStage? Stage;

    public ZMileageController Mileage = ZMileageController.Create(true);
    public ZTileMapController? TileMap;
    public ZTaskScheduler Scheduler = ZTaskScheduler.Create();
    public ZBuffHandler BuffHandler = ZBuffHandler.Create();

    /// <summary>In order of joining.</summary>
    public List<ZEntity> Entities = PoolFactory.RentList<ZEntity>(UsualEntities);

    /// <summary>The player's aircraft.</summary>
    public ZEntityTeam? MainTeam;

    /// <summary>An entity that only has the stage's AI.</summary>
    public ZEntity? StageAIEntity;

    public FixedTime Timer = new();

    /// <summary>Where the player may steer.</summary>
    public MinMax<FVector2> MoveEdges;

    public MinMax<FVector2> AreaEdges;

    /// <summary>Bits of <see cref="ZWorldFlags"/>.</summary>
    public Int32Flags Flags;

    /// <summary>Bits of <see cref="ZWorldBuff"/>.</summary>
    public Int32Flags Buffs;

    /// <summary>Levels that the stage's AI adds to new enemies.</summary>
    public ZUnitLevel IncreasedUnitLevel;

    public ZCalcuateScore? CalcuateScore;
    public ZTimelineDirector TimelineDirector;
    public ZAIActionSequencePlayerHandler AISequenceHandler = new();
    public ZWorldConfig Config;
    public ZMoveHandler MoveHandler = null!;
    public ZMoveModifierHandler MoveModifierHandler = null!;
    public ZCollisionHandler CollideHandler = null!;
    public ZUnitAIHandler AIHandler = null!;

    /// <summary>The timing lists that hold removed skills; bits of <see cref="ZSkillTimings"/>.</summary>
    public Int32Flags TimingSkillsHasRemoved;

    public List<ZSkill> FrameTimingSkills = PoolFactory.RentList<ZSkill>(UsualEntities);
    public List<ZSkill> DetermineTimingSkills = PoolFactory.RentList<ZSkill>();
    public List<ZSkill> DeadTimingSkills = PoolFactory.RentList<ZSkill>();
    public List<ZSkill> DisposeTimingSkills = PoolFactory.RentList<ZSkill>();

    /// <summary>Weapons that have fired in this frame.</summary>
    public List<ZSkillShotTiming> ResetShotTimings = PoolFactory.RentList<ZSkillShotTiming>();

    public List<ZEntity> DeferDeathEntities = PoolFactory.RentList<ZEntity>();
    public List<ZEntity> DetermineEntities = PoolFactory.RentList<ZEntity>();
    public List<ZEntity> DeadEntities = PoolFactory.RentList<ZEntity>();
    public List<ZEntity> DisposeEntities = PoolFactory.RentList<ZEntity>();
    public List<ZEntity> SkillRemovedEntities = PoolFactory.RentList<ZEntity>();

    public readonly ZBehaviourCommands Commands = new();

    /// <summary>The picture, if there is one.</summary>
    public IWorldBehaviour? Behaviour;

    /// <summary>Feeds recorded input or compares frames; null in ordinary play.</summary>
    public IWorldObserver? Observer;

    /// <summary>Only in PVP, as are the rivals' replays.</summary>
    public ZReplayRecorder? Recorder;

    public List<IReplayAccessor>? Replays;

    private static bool _stocked;

    /// <summary>The document whose skills and paths are parsed. They are used by all battles with the same document.</summary>
    private static Design.AllDataSheet? _rowsReadFrom;

    private ZWorld(in ZWorldCreation creation)
    {
        if (_rowsReadFrom != DesignRows.Document)
        {
            _rowsReadFrom = DesignRows.Document;
            SkillPlan.ForgetAll();
            ZTimelineAsset.ForgetAll();
        }

        Design.BattleConfig? battle = DesignRows.Document.BattleConfigs;
        MoveEdges = ZUtil.FromDesign(battle?.UserMoveEdges);
        AreaEdges = ZUtil.FromDesign(battle?.AreaEdges);
        ValueSelector = new VarientValueSelector(creation.RandomSeed);
        TimelineDirector = new ZTimelineDirector(Commands);
        Behaviour = creation.Behaviour;
        Config = creation.Configuration;
    }

    public Fixed GameTime => Timer.Now - CalcuateScore!.StartTime;

    public ZUnitLevel CurrentUnitLevel => Stage!.UnitLevel + IncreasedUnitLevel;

    public bool IsGameStarted => Flags.Any(ZWorldFlags.StageStarted) && MainTeam!.Leader.Phases.Any(ZEntityPhases.Joined);

    public bool IsGamePlaying => IsGameStarted && !Flags.Any(ZWorldFlags.Reacting);

    /// <summary>A battle, ready for the player's team.</summary>
    public static ZWorld Create(ZWorldCreation creation)
    {
        // As many as come and go in a flight of a minute or two, so that not even the first one makes much garbage.
        if (!_stocked)
            Reused<ZEntity>.Stock(4096);
        _stocked = true;

        var world = new ZWorld(creation)
        {
            Stage = ZStage.FromDesign(creation.Configuration.StageID),
            CalcuateScore = new ZCalcuateScore(),
        };
        if (world.Stage.PVP)
        {
            world.Recorder = new ZReplayRecorder(FixedTime.FramesPerSecond);
            world.Replays = PoolFactory.RentList<IReplayAccessor>(8);
        }

        world.Awake();
        world.UpdateAircraftEngine(Fixed64.Zero, false);
        world.TileMap = ZTileMapController.Create(world.Stage.DefaultMap);
        return world;
    }

    /// <summary>A world that only shows aircraft.</summary>
    public static ZWorld CreateAsViewer(ZWorldCreation creation)
    {
        var world = new ZWorld(creation) { Flags = ZWorldFlags.Viewer };
        world.Awake();
        return world;
    }

    public void Awake()
    {
        MoveHandler = new ZMoveHandler(MoveEdges, AreaEdges);
        MoveModifierHandler = new ZMoveModifierHandler(new ZForce { Layer = 8, VectorArg = Config.DropForceVectorArg });
        CollideHandler = new ZCollisionHandler(AreaEdges);
        CollideHandler.EntityList.Prepare(ZLayers.ALL);
        MoveModifierHandler.Prepare(ZLayers.DROP | ZLayers.PROJECTILE);
        AIHandler = new ZUnitAIHandler();
        foreach (ZEntity entity in Entities)
            OnEntityAdded(entity);
    }

    /// <summary>Begins the stage: its AI and the player's team join, the mileage runs.</summary>
    public void PlayStage()
    {
        if (Flags.AnyAndSet(ZWorldFlags.StageStarted))
            return;

        Design.Stage row = DesignRows.Document.Stages.Row(Config.StageID, "Stage reference");
        StageAIEntity = new ZEntity();
        if (row.AIID.Count > 0)
            StageAIEntity.AI = [.. row.AIID.Select(NewStageAI).OfType<ZUnitAI>()];

        JoinEntity(StageAIEntity);
        JoinTeam(MainTeam!);
        CalcuateScore!.StartTime = Timer.Now;
        if (Stage!.PVP)
            Scheduler.Add(new ZTaskMileageEnable { AtTime = Config.PVPStartTime, Enabled = true });
        else
            Mileage.Pause(false);
    }

    /// <summary>Null if its rows are faulty: the stage goes on with its other AIs.</summary>
    private static ZUnitAI? NewStageAI(long id)
    {
        try
        {
            return ZUnitAI.FromDesign(DesignRows.Document.StageAIs.Row(id, "StageAI reference"), AIActionKind.StageAction);
        }
        catch (Exception error)
        {
            Log.Error(error, $"The stage goes without its AI #{id}");
            return null;
        }
    }

    /// <summary>Once the player's team is there.</summary>
    public void ResetCalculateScore()
    {
        ZCalcuateScore score = CalcuateScore!;
        ZStage stage = Stage!;
        score.Reset();
        score.MaxTime = stage.StageTime;
        score.MaxLeaderHP = Fixed64.Zero;
        foreach (ZEntity member in MainTeam!.Wingmans)
            score.MaxLeaderHP += member.Attributes!.HP.Max;
        score.TotalMileage = stage.TotalMileage;
        score.MileageReputation = stage.MileageReputation;
        score.BossHPReputation = stage.BossReputation;
        score.KillReputation = stage.KillReputation;
    }

    /// <summary>New enemies of a skill: its level, with the stage's levels for hit points.</summary>
    public ZUnitLevel UnitLevelFromSkillLevel(ZLevel level) => new(level, Stage!.UnitLevel.HPIncLV + IncreasedUnitLevel.HPIncLV);

    public void ResetGlobalBuff() => Buffs = 0;

    public void Dispose()
    {
        if (Flags.AnyAndSet(ZWorldFlags.Disposed))
            return;

        UserControl.Target = null; // code outside the battle may still refer to the controller, but not to a pooled entity
        foreach (ZEntity entity in Entities)
        {
            if (entity.World == this) // no more if it had joined twice
                Reused<ZEntity>.Return(entity);
        }

        ZEntity.ReturnAll(_longGone);
        ZEntity.ReturnAll(_lastGone);
        PoolFactory.Return(_goneSkills);
        PoolFactory.Return(Entities);
        PoolFactory.Return(FrameTimingSkills);
        PoolFactory.Return(DetermineTimingSkills);
        PoolFactory.Return(DeadTimingSkills);
        PoolFactory.Return(DisposeTimingSkills);
        PoolFactory.Return(ResetShotTimings);
        PoolFactory.Return(DeferDeathEntities);
        PoolFactory.Return(DetermineEntities);
        PoolFactory.Return(DeadEntities);
        PoolFactory.Return(DisposeEntities);
        PoolFactory.Return(SkillRemovedEntities);
        // The lists are in the pool again and may have another user.
        Entities = DeferDeathEntities = DetermineEntities = DeadEntities = DisposeEntities = SkillRemovedEntities = [];
        FrameTimingSkills = DetermineTimingSkills = DeadTimingSkills = DisposeTimingSkills = [];
        ResetShotTimings = [];

        Scheduler.Dispose();
        BuffHandler.Dispose();
        MoveHandler.Dispose();
        MoveModifierHandler.Dispose();
        CollideHandler.Dispose();
        AIHandler.Dispose();
        TimelineDirector.Dispose();
        MainTeam?.Dispose();
        Recorder?.Dispose();
        DisposeList(Replays);
        Replays = null;
    }

    public static void DisposeList<T>(List<T>? list)
        where T : IDisposable
    {
        if (list == null)
            return;
        foreach (T item in list)
            item.Dispose();
        PoolFactory.Return(list);
    }
}
