using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Slow motion while the clip runs. Without an easing the change comes at once.</summary>
public sealed class PlayableTimeScaleToAsset : TimelineClip
{
    public float Value { get; set; } = 1;

    /// <summary>Real seconds until the slow motion is reached.</summary>
    public float Duration { get; set; }

    public Ease Easing { get; set; }

    /// <summary>Real seconds until the usual pace is back.</summary>
    public float StopDuration { get; set; }

    public Ease StopEasing { get; set; }

    protected override void OnStart() => Go(Value, Duration, Easing);

    protected override void OnStop() => Go(1, StopDuration, StopEasing);

    private static void Go(float value, float seconds, Ease ease) =>
        ZGlobalBehaviour.TweenTimeScale(value, ease == Ease.None ? 0 : seconds)?.Ease(ease).Unscaled();
}
