namespace Zentor.Battle;

/// <summary>
/// Flies a battle without a picture: makes the world and the team, watches for the end and asks for the result once. Reads
/// the design document that is current.
/// </summary>
public sealed class BattleRunner : IDisposable
{
    /// <summary>Battle time of one frame.</summary>
    public const float FrameStep = 1f / FixedTime.FramesPerSecond;

    private float _time;

    /// <param name="config">Null for the team and the settings in the design document.</param>
    /// <param name="pilot">Null to leave the aircraft at its start.</param>
    /// <param name="behaviour">Is told of every entity that joins; it may not change the battle.</param>
    public BattleRunner(long stage, int seed, ZWorldConfig? config = null, IBattlePilot? pilot = null, IWorldBehaviour? behaviour = null)
        : this(stage, seed, config, new BattleLog { Pilot = pilot }, behaviour)
    {
    }

    /// <summary>Flies a recorded battle again.</summary>
    public BattleRunner(BattleRecording recording, ZWorldConfig? config = null)
        : this(recording.Stage, recording.Seed, config, new BattleLog { Replay = recording }, null)
    {
        World.UserControl.SmoothTime = recording.Smooth ?? World.UserControl.SmoothTime;
    }

    private BattleRunner(long stage, int seed, ZWorldConfig? config, BattleLog log, IWorldBehaviour? behaviour)
    {
        Log = log;
        World = Begin(new ZWorldCreation
        {
            RandomSeed = seed,
            Behaviour = behaviour,
            Configuration = config ?? DesignConfig(stage),
        });
        World.Observer = log;
    }

    public ZWorld World { get; }

    public BattleLog Log { get; }

    public BattleOutcome Outcome => Log.Outcome;

    /// <summary>The last frame; once there is an outcome, the one in which it was seen.</summary>
    public int Frame => World.Timer.CurLogicalFrame;

    /// <inheritdoc cref="BattleLog.Hashes"/>
    public IReadOnlyList<ulong> Hashes => Log.Hashes;

    /// <inheritdoc cref="BattleLog.Inputs"/>
    public IReadOnlyList<BattleInput> Inputs => Log.Inputs;

    public ulong Hash => Log.Hash;

    /// <summary>Makes a world, places the team and begins the stage.</summary>
    internal static ZWorld Begin(ZWorldCreation creation)
    {
        ZWorld world = ZWorld.Create(creation);
        ZEntity leader = world.CreateTeam(world.Config.StartPosition, world.Config.Team, Fixed.Half, out _);
        world.ResetCalculateScore();
        world.TileMap!.OnTileActivate(world);
        leader.Phases = leader.Phases.Set(ZEntityPhases.Joined);
        world.PlayStage();
        return world;
    }

    public static ZWorldConfig DesignConfig(long stage) =>
        ZWorldConfig.FromDesign(DesignRows.Document.BattleConfigs ?? new Design.BattleConfig(), stage);

    /// <summary>Flies to the end, or as many frames as given.</summary>
    /// <param name="step">Battle time of one update, in seconds.</param>
    /// <param name="updated">Called after each update in which frames ran, before the commands are forgotten.</param>
    public BattleOutcome Run(int frames = int.MaxValue, float step = FrameStep, Action? updated = null)
    {
        while (Outcome == BattleOutcome.Playing && Frame < frames)
            Update(step, updated);
        return Outcome;
    }

    /// <summary>Flies on by some seconds.</summary>
    public void Update(float step = FrameStep, Action? updated = null)
    {
        _time += step;
        if (!World.Update(_time))
            return;
        updated?.Invoke();
        World.Commands.Clear();
        if (Outcome != BattleOutcome.Playing && !World.Flags.Any(ZWorldFlags.Reacting))
            Conclude(World, Outcome);
    }

    public void Dispose() => World.Dispose();

    /// <summary>Stops damage and score, and reckons the result.</summary>
    public static void Conclude(ZWorld world, BattleOutcome outcome)
    {
        world.Flags = world.Flags.Set(ZWorldFlags.Reacting);
        if (world.Recorder is { } recorder)
        {
            int phase = outcome == BattleOutcome.Defeated ? ZReplay.ValueKeys.Dead : ZReplay.ValueKeys.Complete;
            recorder.SetValue(ZReplay.ValueKeys.Phase, phase);
            recorder.SetValue(phase, world.Timer.CurLogicalFrame);
            recorder.RecordLastFrameImmediate();
        }

        if (outcome == BattleOutcome.Completed)
            world.CalcuateScore!.Result(world, true);
        else
            world.CalcuateScore!.Result(world, Fixed64.Zero, false);
    }
}
