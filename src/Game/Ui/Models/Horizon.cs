using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Keeps the sky's colours at the horizon while the camera tilts up and down.</summary>
public sealed class Horizon : Component, ILateUpdated
{
    /// <summary>Colours from the top down. A stop's position is in degrees above the horizon.</summary>
    [FromTemplate] private readonly ColourStop[] _sky = [];

    private Camera _camera = null!;
    private (float Pitch, float FieldOfView) _shown;

    public void LateUpdate()
    {
        float pitch = -MathF.Asin(Math.Clamp(Transform.Ahead.Y, -1, 1));
        if (_shown == (pitch, _camera.FieldOfView))
            return;
        _shown = (pitch, _camera.FieldOfView);
        float tall = MathF.Tan(_camera.FieldOfView * MathF.PI / 360);
        for (int i = 0; i < _sky.Length; i++)
        {
            float above = Math.Clamp(_sky[i].At * MathF.PI / 180 + pitch, -1.5f, 1.5f);
            _camera.Background[i] = new ColourStop(0.5f - MathF.Tan(above) / tall / 2, _sky[i].Colour);
        }
    }

    protected override void OnCreated()
    {
        _camera = Get<Camera>()!;
        _camera.Background = new ColourStop[_sky.Length];
        LateUpdate();
    }
}
