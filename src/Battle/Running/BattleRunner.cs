using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// Flies a battle without a picture: makes the world and the team, hands the hits to the score, watches for the end and
/// asks for the result once. Reads the design document that is current.
/// </summary>
public sealed class BattleRunner : IWorldObserver, IDisposable
{
    /// <summary>Battle time of one frame.</summary>
    public const float FrameStep = 1f / FixedTime.FramesPerSecond;

    private readonly IBattlePilot? _pilot;
    private readonly BattleRecording? _replay;
    private FVector2 _velocity;
    private float _time;
    private int _scoredHits;

    /// <param name="config">None: the stage as the design document's own team flies it.</param>
    /// <param name="pilot">None: the aircraft stays where it starts.</param>
    /// <param name="behaviour">Hears of everything that joins; it may not change the battle.</param>
    public BattleRunner(long stage, int seed, ZWorldConfig? config = null, IBattlePilot? pilot = null, IWorldBehaviour? behaviour = null)
    {
        _pilot = pilot;
        World = ZWorld.Create(new ZWorldCreation
        {
            RandomSeed = seed,
            Behaviour = behaviour,
            Configuration = config ?? DesignConfig(stage),
        });
        World.Observer = this;
        ZEntity leader = World.CreateTeam(World.Config.StartPosition, World.Config.Team, Fixed.Half, out _);
        World.ResetCalculateScore();
        World.TileMap!.OnTileActivate(World);
        leader.Phases = leader.Phases.Set(ZEntityPhases.Joined);
        World.PlayStage();
    }

    /// <summary>Flies a recorded battle again.</summary>
    public BattleRunner(BattleRecording recording, ZWorldConfig? config = null)
        : this(recording.Stage, recording.Seed, config) => _replay = recording;

    public ZWorld World { get; }

    public BattleOutcome Outcome { get; private set; }

    /// <summary>The frame in which the outcome was seen.</summary>
    public int Frame => World.Timer.CurLogicalFrame;

    /// <summary>The hash after each frame.</summary>
    public List<ulong> Hashes { get; } = [];

    /// <summary>The player's part in each frame: all that is needed to fly the battle again.</summary>
    public List<BattleInput> Inputs { get; } = [];

    public ulong Hash => Hashes.Count == 0 ? 0 : Hashes[^1];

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
        _scoredHits = 0;
    }

    public void Dispose() => World.Dispose();

    void IWorldObserver.OnFrameBegins(ZWorld world)
    {
        if (world.UserControl.Target is { Transform: { } transform } aircraft)
        {
            if (_replay == null)
            {
                if (_pilot != null && world.IsGamePlaying)
                    Steer(world, aircraft, transform);
            }
            else if (Inputs.Count < _replay.Inputs.Count)
            {
                (transform.worldPosition, world.UserControl.MoveTo) = _replay.Inputs[Inputs.Count];
            }
        }
        Inputs.Add(new BattleInput(world.UserControl.Target?.Transform?.worldPosition ?? default, world.UserControl.MoveTo));
    }

    void IWorldObserver.OnFrameEnds(ZWorld world)
    {
        // After each frame, not after each update, so that the length of a step changes nothing.
        List<ZGotDamageArg> hits = world.Commands.GotDamages;
        for (; _scoredHits < hits.Count; _scoredHits++)
            world.CalcuateScore!.AddDamage(hits[_scoredHits].Entity, hits[_scoredHits].Damage);
        Hashes.Add(WorldHash.Of(world, Hash));
        if (Outcome == BattleOutcome.Playing)
            WatchForTheEnd();
    }

    /// <summary>As a finger would: towards a point inside the player's area, with the same spring.</summary>
    private void Steer(ZWorld world, ZEntity aircraft, ZTransform transform)
    {
        ZPlayerMoveController control = world.UserControl;
        FVector2 goal = _pilot!.Steer(world, aircraft);
        control.MoveTo = FVector2.Min(FVector2.Max(goal, world.MoveEdges.Min), world.MoveEdges.Max);
        FVector2 place = transform.worldPosition;
        place = new(
            control.SmoothDamp(place.x, control.MoveTo.x, ref _velocity.x),
            control.SmoothDamp(place.y, control.MoveTo.y, ref _velocity.y));
        if (!aircraft.Phases.Any(ZEntityPhases.TimelinePlaying))
            transform.worldPosition = place;
    }

    private void WatchForTheEnd()
    {
        Outcome = World.Stage!.GetState(World) switch
        {
            ZStageState.Completed => BattleOutcome.Completed,
            ZStageState.TimesUp => BattleOutcome.TimesUp,
            _ => World.Flags.Any(ZWorldFlags.TeamDefeated) ? BattleOutcome.Defeated : BattleOutcome.Playing,
        };
        if (Outcome == BattleOutcome.Playing)
            return;

        World.Flags = World.Flags.Set(ZWorldFlags.Reacting | ZWorldFlags.DiscardFrames);
        if (World.Recorder is { } recorder)
        {
            int phase = Outcome == BattleOutcome.Defeated ? ZReplay.ValueKeys.Dead : ZReplay.ValueKeys.Complete;
            recorder.SetValue(ZReplay.ValueKeys.Phase, phase);
            recorder.SetValue(phase, Frame);
            recorder.RecordLastFrameImmediate();
        }
        if (Outcome == BattleOutcome.Completed)
            World.CalcuateScore!.Result(World, true);
        else
            World.CalcuateScore!.Result(World, Fixed64.Zero, false);
    }
}
