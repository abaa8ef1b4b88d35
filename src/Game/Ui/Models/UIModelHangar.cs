using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// The hangar's stage. Fingers turn the camera rig round the aircraft and zoom; after some seconds without a touch it turns by itself. Each
/// size of aircraft has a camera of its own.
/// </summary>
public sealed class UIModelHangar : IMonoSingleton<UIModelHangar>
{
    /// <summary>Position, angles and field of view of a camera at the start.</summary>
    private readonly record struct OriginalCameraInfo(Vector3 LocalPosition, Vector3 LocalRotation, float FieldOfView);

    private const float ManualSeconds = 1.5f, ZoomSeconds = 0.5f, ResetSeconds = 0.3f;

    /// <summary>The camera rig. Turning and scaling it moves the cameras.</summary>
    [FromTemplate] private readonly SceneObject _camAniRoot = null!;

    [FromTemplate] private readonly SceneObject _aircraftRoot = null!;

    /// <summary>Height of a floor that mirrors the aircraft; null for none.</summary>
    [FromTemplate] private readonly float? _mirrorHeight = null;

    /// <summary>Seconds without a touch before it turns by itself.</summary>
    [FromTemplate] private float _autoRotateIdleTime = 5;

    // Degrees a frame, and the most degrees for one movement of a finger.
    [FromTemplate] private readonly float _autoHorRotateSpeed = 0.15f;
    [FromTemplate] private readonly float _manualHorRotateSpeedLimit = 3;
    [FromTemplate] private readonly float _manualVerRotateSpeedLimit = 1;

    [FromTemplate] private readonly float _rotateVerticalMaxValue = 10;
    [FromTemplate] private readonly float _rotateVerticalMinValue = -5;

    /// <summary>
    /// In the order of <see cref="ZHangarAircraftPerformSetting.CameraType"/>. Only the first one draws; it moves to the positions of the
    /// others.
    /// </summary>
    [FromTemplate] private readonly Camera[] _cameraTypes = null!;

    [FromTemplate] private readonly float _scaleMaxLimit = 1.5f;
    [FromTemplate] private readonly float _scaleMinLimit = 0.5f;

    private readonly List<OriginalCameraInfo> _oriCamInfo = [];
    private Camera _camMain = null!;
    private int _cameraType;
    private float _lookDown;
    private double _timer;
    private bool _autoRotate;
    private Vector3 _camAniRootGoalEulerAngles;
    private Tween? _tweenCamRootRotation;
    private Tween? _tweenCamRootScale;
    private Tween? _tweenCamLocalPosition;
    private Tween? _tweenCamLocalRotation;
    private Tween? _tweenCamFieldOfView;

    public bool AutoRotating => _autoRotate;

    private Transform Rig => _camAniRoot.Transform;

    public void ChangeAutoRotateIdleTime(float idleTime) => _autoRotateIdleTime = idleTime;

    public void StartAutoRotate()
    {
        ResetAutoRotateTimer();
        _autoRotate = true;
    }

    public void ResetAutoRotateTimer() => _timer = Time.RealNow;

    public void StopAutoRotate() => _autoRotate = false;

    public void ResetCamAniRootRotate()
    {
        ResetAutoRotateTimer();
        _camAniRootGoalEulerAngles = Vector3.Zero;
        Replace(ref _tweenCamRootRotation, Rig.TurnTo(Vector3.Zero, ResetSeconds));
    }

    public void ResetCamAniRootScale() => Replace(ref _tweenCamRootScale, Rig.ScaleTo(1, ResetSeconds));

    /// <summary>Turns the rig by a finger's movement, in degrees.</summary>
    public void ManualRotate(float deltaX, float deltaY)
    {
        ResetAutoRotateTimer();
        if (_tweenCamRootRotation is not { IsActive: true })
            _camAniRootGoalEulerAngles = Angles.FromRotation(Rig.LocalRotation); // it may have turned by itself since the last drag
        deltaX = Math.Clamp(deltaX, -_manualHorRotateSpeedLimit, _manualHorRotateSpeedLimit);
        deltaY = Math.Clamp(deltaY, -_manualVerRotateSpeedLimit, _manualVerRotateSpeedLimit);
        Vector3 goal = CheckVector(_camAniRootGoalEulerAngles);
        _camAniRootGoalEulerAngles = new Vector3(
            Math.Clamp(goal.X + deltaY, _rotateVerticalMinValue, _rotateVerticalMaxValue), goal.Y + deltaX, 0);
        Replace(ref _tweenCamRootRotation, Rig.TurnTo(_camAniRootGoalEulerAngles, ManualSeconds));
    }

    /// <summary>Brings the first two angles between -180 and 180 degrees.</summary>
    public Vector3 CheckVector(Vector3 vec)
    {
        return new Vector3(Half(vec.X), Half(vec.Y), vec.Z);

        static float Half(float angle)
        {
            if (angle > 180)
                angle -= 360;
            return angle < -180 ? angle + 360 : angle;
        }
    }

    /// <summary>Scales the rig by this amount: above 0 the aircraft gets smaller.</summary>
    public void ManualZoomIn(float deltaScale) =>
        Replace(ref _tweenCamRootScale,
            Rig.ScaleTo(Math.Clamp(Rig.LocalScale.X + deltaScale, _scaleMinLimit, _scaleMaxLimit), ZoomSeconds));

    /// <summary>Puts a model on the stage and moves the camera to the position for its size.</summary>
    public void SetAircraft(SceneObject aircraft)
    {
        aircraft.SetParent(_aircraftRoot);
        GameTools.SetAllLayer(aircraft, _aircraftRoot.Layer);
        foreach (ModelVisual visual in aircraft.AllBelow<ModelVisual>(includeInactive: true))
            visual.MirrorHeight = _mirrorHeight;
        int type = 0;
        if (aircraft.Get<ZHangarAircraftPerformSetting>() is { } setting)
            type = (int)setting.CamType;
        else
            Log.Warning("Got null ZHangarAircraftPerformSetting, use default setting");

        _cameraType = type;
        OriginalCameraInfo preset = _oriCamInfo[type];
        Replace(ref _tweenCamLocalPosition, _camMain.Transform.LocalMoveTo(preset.LocalPosition, ResetSeconds));
        TurnCamera();
        Replace(ref _tweenCamFieldOfView,
            Tween.To(() => _camMain.FieldOfView, value => _camMain.FieldOfView = value, preset.FieldOfView, ResetSeconds, _camMain));
    }

    /// <summary>Tilts the camera down by these degrees, so that the aircraft stands higher in the picture.</summary>
    public void LookDown(float degrees)
    {
        _lookDown = degrees;
        TurnCamera();
    }

    protected override void Init()
    {
        _oriCamInfo.Clear();
        foreach (Camera camera in _cameraTypes)
        {
            _oriCamInfo.Add(new OriginalCameraInfo(camera.Transform.LocalPosition,
                Angles.FromRotation(camera.Transform.Rotation), camera.FieldOfView));
            camera.Object.SetActive(camera == _cameraTypes[0]);
        }

        _camAniRootGoalEulerAngles = Angles.FromRotation(Rig.Rotation);
        _camMain = _cameraTypes[0];
    }

    protected override void OnUpdate()
    {
        if (_autoRotate && Time.RealNow - _timer >= _autoRotateIdleTime)
            Rig.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _autoHorRotateSpeed * MathF.PI / 180) * Rig.LocalRotation;
    }

    private void TurnCamera() =>
        Replace(ref _tweenCamLocalRotation,
            _camMain.Transform.TurnTo(_oriCamInfo[_cameraType].LocalRotation + new Vector3(_lookDown, 0, 0), ResetSeconds));

    /// <summary>Replaces a running tween. The new one starts at the current position.</summary>
    private static void Replace(ref Tween? running, Tween next)
    {
        running?.Kill();
        running = next;
    }
}
