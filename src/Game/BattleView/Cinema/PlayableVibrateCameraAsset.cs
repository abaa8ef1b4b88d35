using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shakes the battle's camera while the clip runs. Outside a battle nothing shakes.</summary>
public sealed class PlayableVibrateCameraAsset : TimelineClip
{
    private ZCameraVibrateInstance? _vibrate;

    /// <summary>Strengths from the clip's beginning to its end, all equally far apart.</summary>
    public float[] StrengthCurve { get; set; } = [1, 0];

    protected override void OnStart() =>
        _vibrate = Director.Object.GetInParents<ZWorldBehaviour>()?.VibrateBehaviour?.NewVibrate(StrengthCurve[0], (float)Length);

    protected override void OnFrame(double time)
    {
        if (_vibrate == null || Length <= 0)
            return;
        float place = (float)(time / Length) * (StrengthCurve.Length - 1);
        int before = (int)place, after = Math.Min(before + 1, StrengthCurve.Length - 1);
        _vibrate.Strength = float.Lerp(StrengthCurve[before], StrengthCurve[after], place - before);
    }

    protected override void OnStop()
    {
        _vibrate?.Dispose();
        _vibrate = null;
    }
}
