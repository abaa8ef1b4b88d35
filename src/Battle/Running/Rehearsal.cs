namespace Zentor.Battle;

/// <summary>
/// Flies a stage once before the player does, without a picture and with a team that can't fall. The real battle then finds
/// pooled entities, lists with enough room, parsed skills and compiled code, and doesn't stutter.
/// </summary>
public sealed class Rehearsal : IDisposable
{
    /// <summary>About as long as a flight, so that it fills the pools with as many entities.</summary>
    private const int Frames = 95 * FixedTime.FramesPerSecond;

    private const float SweepFrames = 20, SweepWidth = 3;

    private readonly ZWorld _world;

    public Rehearsal(in ZWorldConfig config) => _world = BattleRunner.Begin(new ZWorldCreation { RandomSeed = 1, Configuration = config });

    /// <summary>Runs one frame. The aircraft goes from side to side, to meet as many enemies and shots as possible.</summary>
    /// <returns>False when the rehearsal is over.</returns>
    public bool Step()
    {
        int frame = _world.Timer.CurLogicalFrame;
        foreach (ZEntity member in _world.MainTeam!.Wingmans)
            if (member.Attributes is { } attributes)
                attributes.HP.Value = attributes.HP.Max;
        if (_world.UserControl.Target is { Transform: { } place })
            place.worldPosition = new FVector2(SweepWidth * MathF.Sin(frame / SweepFrames), _world.Config.StartPosition.y);
        _world.Update((frame + 1) * BattleRunner.FrameStep);
        _world.Commands.Clear();
        return frame < Frames;
    }

    public void Dispose() => _world.Dispose();
}
