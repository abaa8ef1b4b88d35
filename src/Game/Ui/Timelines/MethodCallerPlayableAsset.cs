using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// A timeline's clip that drives the <see cref="ITimelineControl"/> of its target:
/// <c>&lt;MethodCallerPlayableAsset of="Sign" at="1" for="2"/&gt;</c>.
/// </summary>
public sealed class MethodCallerPlayableAsset : TimelineClip
{
    private ITimelineControl? _target;

    protected override double DefaultLength => 1;

    protected override void OnStart()
    {
        _target ??= Target.OrNone()?.Get<ITimelineControl>();
        _target?.SetDuration(Length);
        _target?.OnControlTimeStart();
    }

    protected override void OnFrame(double time) => _target?.SetTime(time);

    protected override void OnStop() => _target?.OnControlTimeStop();
}
