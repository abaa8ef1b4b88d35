namespace Zentor.Battle;

/// <summary>
/// Flies a stage before it is fought, without a picture and with a team that can't fall. Whatever a battle needs for the
/// first time is there afterwards: entities to be used again, room in lists, plans of skills, code for its own kinds of values.
/// </summary>
public sealed class Rehearsal : IDisposable
{
    /// <summary>About as long as a flight: what is used again comes from the battle before.</summary>
    private const int Frames = 95 * FixedTime.FramesPerSecond;

    private const float SweepFrames = 20, SweepWidth = 3;

    private readonly ZWorld _world;

    public Rehearsal(in ZWorldConfig config) => _world = BattleRunner.Begin(new ZWorldCreation { RandomSeed = 1, Configuration = config });

    /// <summary>One frame. The aircraft goes from side to side, so that it meets whatever there is.</summary>
    /// <returns>False once there is nothing left to learn.</returns>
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
