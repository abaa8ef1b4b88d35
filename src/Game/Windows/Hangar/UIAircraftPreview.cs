using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft in flight, in the scene behind a window.</summary>
public sealed class UIAircraftPreview : Component
{
    [FromTemplate] private readonly Outlook _view = null!;

    /// <summary>Distances of the camera. The button changes to the next one.</summary>
    [FromTemplate] private readonly float[] _distances = null!;

    [FromTemplate] private readonly UIImage ZoomImage = null!;

    /// <summary>Pictures of the button: for the first distance, and for the others.</summary>
    [FromTemplate] private readonly Sprite[] ZoomSprites = null!;

    private int _distance;

    private ZWorldBehaviourSimulator? Simulator => _view.World?.Get<ZWorldBehaviourSimulator>();

    public void Load(AircraftInfo info)
    {
        Simulator?.Load(info);
        SetCameraDistance(_distance); // a new scene starts with its own distance
    }

    public void Unload() => Simulator?.Unload();

    /// <param name="index">Place in the list of distances; nothing happens beyond its end.</param>
    public void SetCameraDistance(int index)
    {
        if (index < _distances.Length)
            Simulator?.SetCameraDistance(_distances[index]);
    }

    /// <summary>Its battle never ends by itself.</summary>
    protected override void OnDisabled() => _view.End();

    [BoundInTemplate]
    public void SwitchZoom()
    {
        _distance = (_distance + 1) % _distances.Length;
        ZoomImage.OverrideSprite = ZoomSprites[Math.Min(_distance, 1)];
        SetCameraDistance(_distance);
    }
}
