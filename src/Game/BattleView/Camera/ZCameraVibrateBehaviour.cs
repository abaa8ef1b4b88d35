using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shakes the camera back and forth along a line that turns at random.</summary>
public sealed class ZCameraVibrateBehaviour : Component
{
    private readonly List<ZCameraVibrateInstance> Vibrates = [];
    private readonly ZCameraVibrateInstance _shake = new();
    private Scatter _random = new(1);
    private Vector2 _velocity;
    private float _elapsed;

    /// <summary>The environment's camera.</summary>
    public Transform? Target { get; set; }

    /// <summary>Seconds of one swing.</summary>
    public float VibrateDuration { get; set; } = 0.045f;

    /// <summary>Units by which a strength of 1 moves the camera.</summary>
    public float VibrateScale { get; set; } = 0.5f;

    /// <summary>The most degrees by which the line turns with each swing.</summary>
    public float RandomAngle { get; set; } = 40;

    public float VibrateSmoothTime { get; set; } = 0.03f;

    public float CurrentAngle { get; private set; }

    public Vector2 CurrentVector { get; private set; } = Vector2.UnitX;

    /// <summary>Starts a vibration that can be ended early. Several don't add up: the strongest counts.</summary>
    public ZCameraVibrateInstance NewVibrate(float strength, float duration)
    {
        var vibrate = new ZCameraVibrateInstance { Strength = strength, RemainTime = duration };
        Vibrates.Add(vibrate);
        return vibrate;
    }

    /// <summary>Shakes for a hit or an explosion. All of them share one instance, so that steady fire makes no garbage.</summary>
    public void Shake(float strength, float duration)
    {
        if (_shake.RemainTime <= 0)
            Vibrates.Add(_shake);
        else if (_shake.Strength > strength)
            return; // the weaker one wouldn't be seen
        _shake.Strength = strength;
        _shake.RemainTime = duration;
    }

    public void Evaluate(float deltaTime)
    {
        _elapsed += deltaTime;
        if (_elapsed > VibrateDuration)
        {
            _elapsed %= VibrateDuration;
            CurrentAngle = (CurrentAngle + 540 + _random.Between(-RandomAngle, RandomAngle)) % 360;
            (float sine, float cosine) = MathF.SinCos(CurrentAngle * MathF.PI / 180);
            CurrentVector = new Vector2(cosine, sine);
        }

        if (Target is not { } target)
            return;
        float strength = NextStrength(deltaTime);
        if (strength <= 0)
        {
            _velocity = default;
            target.LocalPosition = Vector3.Zero;
            return;
        }

        Vector2 goal = CurrentVector * strength * VibrateScale;
        Vector3 at = target.LocalPosition;
        at.X = Motion.SmoothDamp(at.X, goal.X, ref _velocity.X, VibrateSmoothTime, deltaTime);
        at.Y = Motion.SmoothDamp(at.Y, goal.Y, ref _velocity.Y, VibrateSmoothTime, deltaTime);
        target.LocalPosition = at;
    }

    protected override void OnDisabled()
    {
        Vibrates.Clear();
        _shake.Dispose();
    }

    private float NextStrength(float deltaTime)
    {
        float strongest = 0;
        for (int i = 0; i < Vibrates.Count; i++)
        {
            ZCameraVibrateInstance vibrate = Vibrates[i];
            vibrate.RemainTime -= deltaTime;
            if (vibrate.RemainTime > 0)
                strongest = MathF.Max(strongest, vibrate.Strength);
            else
                Vibrates.RemoveAt(i--); // removed at once: the shared instance may be added again in this frame
        }

        return strongest;
    }
}
