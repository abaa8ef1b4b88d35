using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shakes the battle's camera while the clip runs. Outside a battle nothing shakes.</summary>
public sealed class PlayableVibrateCameraAsset : TimelineClip
{
    private ZCameraVibrateInstance? _vibrate;

    /// <summary>Strength at the beginning and at the end.</summary>
    public float From { get; set; } = 1;

    public float To { get; set; }

    public Ease Easing { get; set; } = Ease.Linear;

    protected override void OnStart() =>
        _vibrate = Director.Object.GetInParents<ZWorldBehaviour>()?.VibrateBehaviour?.NewVibrate(From, (float)Length);

    protected override void OnFrame(double time)
    {
        if (_vibrate != null && Length > 0)
            _vibrate.Strength = From + (To - From) * Easing.At((float)(time / Length));
    }

    protected override void OnStop()
    {
        _vibrate?.Dispose();
        _vibrate = null;
    }
}
