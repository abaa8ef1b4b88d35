using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>One aircraft in the air, in the living picture behind a window.</summary>
public sealed class UIAircraftPreview : Component
{
    [FromTemplate] private readonly Outlook _view = null!;

    /// <summary>Fields of view, in degrees; the button goes from one to the next.</summary>
    [FromTemplate] private readonly float[] _distances = null!;

    private int _distance;

    /// <param name="skinID">A row of the sheet AirplaneSkins.</param>
    public void Load(long skinID)
    {
        if (!ZentorDocument.Instance!.AirplaneSkins.TryGetValue(skinID, out AirplaneSkin? skin) || _view.World?.GetBelow<ModelVisual>() is not { } shown
            || ResourceBundle.Load<Template>($"zentor/prefabs/{skin.Prefab}_Hangar") is not { } template)
            return;
        SceneObject model = template.Instantiate();
        if (model.GetBelow<ModelVisual>() is { } wanted)
            (shown.Model, shown.Skin) = (wanted.Model, wanted.Skin);
        model.Destroy();
    }

    [BoundInTemplate]
    public void SwitchZoom()
    {
        _distance = (_distance + 1) % _distances.Length;
        if (_view.World?.GetBelow<Camera>() is { } eye)
            Tween.To(() => eye.FieldOfView, value => eye.FieldOfView = value, _distances[_distance], 0.5f, eye).Unscaled();
    }
}
