namespace Zentor.Battle;

/// <summary>
/// Records a battle's input and hash in each frame: enough to fly it again and to prove that it was the same. It also counts the
/// hits, notices the end, and steers the aircraft for a pilot or a recording.
/// </summary>
public sealed class BattleLog : IWorldObserver
{
    // Room for ten minutes, so that a flight makes no garbage here.
    private const int UsualFrames = 10 * 60 * FixedTime.FramesPerSecond;

    private FVector2 _velocity;
    private int _scoredHits;

    /// <summary>Steers the aircraft. Null when the player does, or when it stays where it is.</summary>
    public IBattlePilot? Pilot { get; init; }

    /// <summary>Steers the aircraft as it was recorded, with the recorded calls and answers.</summary>
    public BattleRecording? Replay { get; init; }

    /// <summary>Whether the log moves the aircraft. Then nothing else may.</summary>
    public bool Steers => Pilot != null || Replay != null;

    public BattleOutcome Outcome { get; private set; }

    /// <summary>The hash after each frame.</summary>
    public List<ulong> Hashes { get; } = new(UsualFrames);

    /// <summary>The player's part in each frame: all that is needed to fly the battle again.</summary>
    public List<BattleInput> Inputs { get; } = new(UsualFrames);

    /// <summary>Answers to the battle's questions, by the index of the frame's input.</summary>
    public Dictionary<int, bool> Answers { get; } = [];

    /// <summary>The player's calls for skills and supports, by the index of the frame's input.</summary>
    public Dictionary<int, ZCalls> Calls { get; } = [];

    /// <summary>
    /// The answer to a question of the last frame: the recorded one, or always right with a pilot. Null when the player answers.
    /// </summary>
    public bool? NextAnswer =>
        Replay != null ? Replay.Answers.TryGetValue(Inputs.Count, out bool answer) ? answer : null : Pilot != null ? true : null;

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
        // In each frame, not in each update, so that the frames in an update don't change the result.
        List<ZGotDamageArg> hits = world.Commands.GotDamages;
        for (; _scoredHits < hits.Count; _scoredHits++)
            world.CalcuateScore?.AddDamage(hits[_scoredHits].Entity, hits[_scoredHits].Damage);
        Hashes.Add(WorldHash.Of(world, Hash));

        if (world.Stage == null || world.Flags.Any(ZWorldFlags.Reacting))
            return;
        BattleOutcome before = Outcome;
        Outcome = OutcomeOf(world, world.Stage);
        if (Outcome != before && Outcome != BattleOutcome.Playing)
            world.Flags = world.Flags.Set(ZWorldFlags.DiscardFrames); // the client must show the end before the next frame
    }

    private static BattleOutcome OutcomeOf(ZWorld world, ZStage stage) => stage.GetState(world) switch
    {
        ZStageState.Completed => BattleOutcome.Completed,
        ZStageState.TimesUp => BattleOutcome.TimesUp,
        _ => world.Flags.Any(ZWorldFlags.TeamDefeated) ? BattleOutcome.Defeated : BattleOutcome.Playing,
    };

    /// <summary>Moves the aircraft as the player's finger would: towards a point in the player's area, with the same spring.</summary>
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
