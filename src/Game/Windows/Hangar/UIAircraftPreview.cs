using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft in flight, in the scene behind a window.</summary>
public sealed class UIAircraftPreview : Component
{
    [FromTemplate] private readonly Outlook _view = null!;

    /// <summary>Shows the aircraft once a size is set. Until then it fills the screen behind the window.</summary>
    [FromTemplate] private readonly UIRawImage Container = null!;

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

    /// <summary>Shows the aircraft in a picture of this size. Nothing happens while there is no scene.</summary>
    public void SetSize(int width, int height)
    {
        if (Simulator is not { } simulator)
            return;
        simulator.SetTextureSize(width, height);
        Container.Texture = simulator.Texture;
        Container.Object.SetActive(true);
        Rect.Size = new Vector2(width, height);
    }

    protected override void OnDisabled()
    {
        Container.Object.SetActive(false); // the next scene begins without a size
        _view.End(); // its battle never ends by itself
    }

    [BoundInTemplate]
    public void SwitchZoom()
    {
        _distance = (_distance + 1) % _distances.Length;
        ZoomImage.OverrideSprite = ZoomSprites[Math.Min(_distance, 1)];
        SetCameraDistance(_distance);
    }
}
