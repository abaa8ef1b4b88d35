using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The battle's camera follows the clip's target. Outside a battle nothing happens.</summary>
public sealed class PlayableTransitCameraAsset : TimelineClip
{
    private ZCameraBehaviour? _camera;

    /// <summary>Seconds until the camera has reached the target; without an easing it is there at once.</summary>
    public float Duration { get; set; }

    public Ease Easing { get; set; }

    /// <summary>Seconds until the camera is back.</summary>
    public float StopDuration { get; set; }

    public Ease StopEasing { get; set; }

    protected override void OnStart()
    {
        _camera = Director.Object.GetInParents<ZWorldBehaviour>()?.CameraBehaviour;
        if (Target.Exists())
            _camera?.StartTransitCamera(this, Target);
    }

    protected override void OnStop() => _camera.OrNone()?.EndTransitCamera(this);
}
