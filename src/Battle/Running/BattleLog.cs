namespace Zentor.Battle;

/// <summary>
/// Keeps what a battle is flown with and what comes of it, frame by frame: enough to fly it again and to prove that it was
/// the same. Counts the hits, notices the end, and steers where it isn't the player who does.
/// </summary>
public sealed class BattleLog : IWorldObserver
{
    // Room for ten minutes, so that a flight makes no garbage here.
    private const int UsualFrames = 10 * 60 * FixedTime.FramesPerSecond;

    private FVector2 _velocity;
    private int _scoredHits;

    /// <summary>None: the aircraft is where the player, or nobody, puts it.</summary>
    public IBattlePilot? Pilot { get; init; }

    /// <summary>The player's part comes from here.</summary>
    public BattleRecording? Replay { get; init; }

    /// <summary>The log moves the aircraft; nobody else may.</summary>
    public bool Steers => Pilot != null || Replay != null;

    public BattleOutcome Outcome { get; private set; }

    /// <summary>The hash after each frame.</summary>
    public List<ulong> Hashes { get; } = new(UsualFrames);

    /// <summary>The player's part in each frame: all that is needed to fly the battle again.</summary>
    public List<BattleInput> Inputs { get; } = new(UsualFrames);

    /// <summary>What was answered to the battle's questions, by the index of the frame's input.</summary>
    public Dictionary<int, bool> Answers { get; } = [];

    /// <summary>What the player asked for, by the index of the frame's input.</summary>
    public Dictionary<int, ZCalls> Calls { get; } = [];

    /// <summary>How whoever steers will answer a question of the last frame: pilots know all passwords. Null for a player.</summary>
    public bool? NextAnswer => Replay != null ? Replay.Answers.TryGetValue(Inputs.Count, out bool answer) ? answer : null : Pilot != null ? true : null;

    public ulong Hash => Hashes.Count == 0 ? 0 : Hashes[^1];

    public void OnFrameBegins(ZWorld world)
    {
        _scoredHits = Math.Min(_scoredHits, world.Commands.GotDamages.Count); // emptied since the last update
        if (world.UserControl.Target is { Transform: { } transform } aircraft)
        {
            if (Replay == null)
            {
                if (Pilot != null && world.IsGamePlaying)
                {
                    Steer(world, aircraft, transform);
                    world.Call(Pilot.Press(world));
                }
            }
            else if (Inputs.Count < Replay.Inputs.Count)
            {
                (transform.worldPosition, world.UserControl.MoveTo) = Replay.Inputs[Inputs.Count];
                world.Call(Replay.Calls.GetValueOrDefault(Inputs.Count));
            }
        }
        if (world.Question != null)
        {
            if (Steers)
                world.Answer = NextAnswer;
            if (world.Answer is { } answer)
                Answers[Inputs.Count] = answer;
        }

        if (world.Calls != ZCalls.None)
            Calls[Inputs.Count] = world.Calls;
        Inputs.Add(new BattleInput(world.UserControl.Target?.Transform?.worldPosition ?? default, world.UserControl.MoveTo));
    }

    public void OnFrameEnds(ZWorld world)
    {
        // After each frame, not after each update, so that the length of a step changes nothing.
        List<ZGotDamageArg> hits = world.Commands.GotDamages;
        for (; _scoredHits < hits.Count; _scoredHits++)
            world.CalcuateScore?.AddDamage(hits[_scoredHits].Entity, hits[_scoredHits].Damage);
        Hashes.Add(WorldHash.Of(world, Hash));

        if (world.Stage == null || world.Flags.Any(ZWorldFlags.Reacting))
            return;
        BattleOutcome before = Outcome;
        Outcome = OutcomeOf(world, world.Stage);
        if (Outcome != before && Outcome != BattleOutcome.Playing)
            world.Flags = world.Flags.Set(ZWorldFlags.DiscardFrames); // whoever runs the battle reacts before it goes on
    }

    private static BattleOutcome OutcomeOf(ZWorld world, ZStage stage) => stage.GetState(world) switch
    {
        ZStageState.Completed => BattleOutcome.Completed,
        ZStageState.TimesUp => BattleOutcome.TimesUp,
        _ => world.Flags.Any(ZWorldFlags.TeamDefeated) ? BattleOutcome.Defeated : BattleOutcome.Playing,
    };

    /// <summary>As a finger would: towards a point inside the player's area, with the same spring.</summary>
    private void Steer(ZWorld world, ZEntity aircraft, ZTransform transform)
    {
        ZPlayerMoveController control = world.UserControl;
        FVector2 goal = Pilot!.Steer(world, aircraft);
        control.MoveTo = FVector2.Min(FVector2.Max(goal, world.MoveEdges.Min), world.MoveEdges.Max);
        FVector2 place = transform.worldPosition;
        place = new(
            control.SmoothDamp(place.x, control.MoveTo.x, ref _velocity.x),
            control.SmoothDamp(place.y, control.MoveTo.y, ref _velocity.y));
        if (!aircraft.Phases.Any(ZEntityPhases.TimelinePlaying))
            transform.worldPosition = place;
    }
}
