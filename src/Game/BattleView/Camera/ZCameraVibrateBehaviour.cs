using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shakes the camera back and forth, along a line that wanders.</summary>
public sealed class ZCameraVibrateBehaviour : Component
{
    private readonly List<ZCameraVibrateInstance> Vibrates = [];
    private readonly ZCameraVibrateInstance _shake = new();
    private Scatter _random = new(1);
    private Vector2 _velocity;
    private float _elapsed;

    /// <summary>What is shaken; the environment's camera.</summary>
    public Transform? Target { get; set; }

    /// <summary>Seconds of one swing.</summary>
    public float VibrateDuration { get; set; } = 0.045f;

    /// <summary>Units for a strength of 1.</summary>
    public float VibrateScale { get; set; } = 0.5f;

    /// <summary>Most degrees by which the line wanders with each swing.</summary>
    public float RandomAngle { get; set; } = 40;

    public float VibrateSmoothTime { get; set; } = 0.03f;

    public float CurrentAngle { get; private set; }

    public Vector2 CurrentVector { get; private set; } = Vector2.UnitX;

    /// <summary>They don't add up: the strongest counts.</summary>
    public ZCameraVibrateInstance NewVibrate(float strength, float duration)
    {
        var vibrate = new ZCameraVibrateInstance { Strength = strength, RemainTime = duration };
        Vibrates.Add(vibrate);
        return vibrate;
    }

    /// <summary>For hits and explosions, which nobody ends early: under steady fire they share one record and make no garbage.</summary>
    public void Shake(float strength, float duration)
    {
        if (_shake.RemainTime <= 0)
            Vibrates.Add(_shake);
        else if (_shake.Strength > strength)
            return; // the weaker one wouldn't be seen
        (_shake.Strength, _shake.RemainTime) = (strength, duration);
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
                Vibrates.RemoveAt(i--); // at once: the shared record may come again in this very frame
        }

        return strongest;
    }
}
