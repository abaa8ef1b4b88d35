using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The battle's camera: follows the player from side to side, and comes closer in a rush.</summary>
public sealed class ZCameraBehaviour : Component
{
    private Vector3 _movePosition;
    private Vector3 _moveVelocity;
    private float _depthVelocity;
    private bool _lastRush;
    private float _transit;
    private Tween? _transitTween;
    private SceneObject? _transitNode;

    /// <summary>Seconds that it takes to follow to the side.</summary>
    public float SmoothMoveTime { get; set; } = 0.35f;

    /// <summary>Seconds between the normal position and that of a rush.</summary>
    public float SmoothDepthTime { get; set; } = 0.5f;

    /// <summary>Its position while the player is at the left edge.</summary>
    public Vector3 Left { get; set; }

    public Vector3 Right { get; set; }

    /// <summary>Its position in a rush. The x isn't used: that follows the player.</summary>
    public Vector3 Rush { get; set; }

    /// <summary>Degrees.</summary>
    public Vector3 NormalRotation { get; set; }

    public Vector3 RushRotation { get; set; }

    public RadialBlur? BlurEffect { get; set; }

    /// <summary>0 is the normal position, 1 that of a rush.</summary>
    public float DepthPosition { get; private set; }

    /// <summary>The camera of the stage's environment.</summary>
    public Engine.Camera FieldCamera { get; set; } = null!;

    /// <summary>Puts the camera into its position at once, without a movement.</summary>
    /// <param name="normalizedPos">The player's place, from the left edge of the area (0) to the right (1).</param>
    public void Evaluate(bool rush, float normalizedPos)
    {
        _moveVelocity = default;
        _depthVelocity = 0;
        DepthPosition = rush ? 1 : 0;
        _movePosition = Vector3.Mix(Left, Right, normalizedPos);
        Place();
    }

    public void SmoothEvaluate(bool rush, float normalizedPos, float deltaTime)
    {
        Vector3 goal = Vector3.Mix(Left, Right, normalizedPos);
        _movePosition = Motion.SmoothDamp(_movePosition, goal, ref _moveVelocity, SmoothMoveTime, deltaTime);
        DepthPosition = Motion.SmoothDamp(DepthPosition, rush ? 1 : 0, ref _depthVelocity, SmoothDepthTime, deltaTime);
        Place();
        if (rush == _lastRush)
            return;
        _lastRush = rush;
        if (rush)
            BlurEffect?.Show();
        else
            BlurEffect?.Hide();
    }

    /// <summary>A point above the battle's plane that is seen from the camera's usual place exactly over that point of the plane.</summary>
    public Vector3 Raise(Vector2 point, float height)
    {
        Vector3 eye = (Left + Right) / 2;
        // The hangar's viewer has no usual place: it looks from anywhere.
        return eye.Y > 0 ? Vector3.Lerp(new Vector3(point.X, 0, point.Y), eye, height / eye.Y) : new Vector3(point.X, height, point.Y);
    }

    /// <summary>The timeline's clip that moves the camera now.</summary>
    public PlayableTransitCameraAsset? CurrentTransitBehaviour { get; private set; }

    /// <summary>Lets the camera follow an object of a timeline.</summary>
    public void StartTransitCamera(PlayableTransitCameraAsset clip, SceneObject parentTo)
    {
        CurrentTransitBehaviour = clip;
        _transitNode = parentTo;
        Blend(1, clip.Duration, clip.Easing);
        ShowFarGround(true);
    }

    /// <summary>Gives the camera back to the battle. A clip that has lost it to a later one changes nothing.</summary>
    public void EndTransitCamera(PlayableTransitCameraAsset clip)
    {
        if (CurrentTransitBehaviour != clip)
            return;
        CurrentTransitBehaviour = null;
        Blend(0, clip.StopDuration, clip.StopEasing);
        ShowFarGround(false);
    }

    /// <summary>Shakes for a second.</summary>
    public void Shake() => Get<ZCameraVibrateBehaviour>()?.Shake(1, 1);

    private void Place()
    {
        Vector3 rush = Rush with { X = _movePosition.X };
        Transform.LocalPosition = Vector3.Mix(_movePosition, rush, DepthPosition);
        Transform.LocalAngles = Vector3.Mix(NormalRotation, RushRotation, DepthPosition);
        if (_transit <= 0 || !_transitNode.Exists())
            return;
        Transform.Position = Vector3.Mix(Transform.Position, _transitNode.Transform.Position, _transit);
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, _transitNode.Transform.Rotation, _transit);
    }

    private void Blend(float goal, float seconds, Ease ease)
    {
        _transitTween?.Kill();
        if (ease == Ease.None)
            _transit = goal;
        else
            _transitTween = Tween.To(() => _transit, value =>
            {
                _transit = value;
                Place(); // called here too, for the time in which the battle is frozen
            }, goal, seconds, this).Ease(ease).Unscaled();
    }

    private void ShowFarGround(bool shown)
    {
        if (Object.GetInParents<ZWorldBehaviour>()?.TileMapManager is { } ground)
            ground.EnableMinor = shown;
    }
}
