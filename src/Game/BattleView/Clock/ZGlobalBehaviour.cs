/*
 * Changes the engine's global time scale, at once or gradually through a single kept tween.
 * TweenTimeScale and DirectTimeScale kill that tween before they write, so that it can't overwrite
 * the new value; SetTimeScale doesn't, because the running tween itself writes through it.
 */
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Slow motion for everything that runs on game time. The battle's clock (<see cref="ZWorldTimeManager"/>) runs on.</summary>
public static class ZGlobalBehaviour
{
    public static Tween? TimeScaleTweener { get; private set; }

    public static void KillTimeScaleTween() => TimeScaleTweener?.Kill();

    public static Tween? TweenTimeScale(float toValue, float duration)
    {
        KillTimeScaleTween();
        TimeScaleTweener = null;
        // With a duration of 0 the value is set at once and the result is null.
        if (duration > float.Epsilon)
            return TimeScaleTweener = Tween.To(GetTimeScale, SetTimeScale, toValue, duration);
        SetTimeScale(toValue);
        return null;
    }

    public static void DirectTimeScale(float toValue)
    {
        KillTimeScaleTween();
        SetTimeScale(toValue);
    }

    public static void SetTimeScale(float value) => Time.Scale = value;

    public static float GetTimeScale() => Time.Scale;

    public static void Reset() => DirectTimeScale(1);
}
