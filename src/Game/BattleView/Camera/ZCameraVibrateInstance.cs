namespace Zentor.Game.BattleView;

/// <summary>One vibration of the camera. Disposing of it ends it early.</summary>
public sealed class ZCameraVibrateInstance : IDisposable
{
    public float Strength { get; set; }

    /// <summary>Seconds.</summary>
    public float RemainTime { get; set; }

    public void Dispose() => Strength = RemainTime = 0;
}
