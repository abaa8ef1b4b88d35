/*
 * Shows an aircraft model on a turntable and turns it to the heading set for a part. Show picks a
 * prefab from the aircraft's skin, loads it and swaps it for the model in place; Turn moves only
 * the turntable, so the two can be called in either order.
 */
using System.Numerics;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The turntable under the lamps: the aircraft shows the part that is being worked on.</summary>
public sealed class UpgradeBay : Component
{
    private const float Seconds = 0.8f;

    [FromTemplate] private readonly SceneObject _turntable = null!;
    [FromTemplate] private readonly SceneObject _aircraft = null!;

    /// <summary>Degrees, by part.</summary>
    [FromTemplate] private readonly float[] _headings = [];

    private string _shown = "";
    private Tween? _turn;

    /// <summary>A model that comes late gives way to the one that was asked for since.</summary>
    public async Task Show(ZAircraftData aircraft)
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        // No entity, or one whose skin is 0, falls back to the aircraft's skin at index 0.
        long skin = aircraft.Entity is { Skin: not 0 } entity ? entity.Skin : aircraft.GetSkinDesignID(0);
        string prefab = sheets.AirplaneSkins.GetValueOrDefault(skin)?.Prefab ?? aircraft.Design.Entity.Prefab;
        if (prefab == _shown)
            return;
        // Set before the load, so that a later call for another prefab makes this one stop after
        // its await.
        _shown = prefab;
        if (await ResourceBundle.LoadAsync<Template>($"zentor/prefabs/{prefab}_Hangar") is not { } template || IsDestroyed || _shown != prefab)
            return;
        foreach (SceneObject old in _aircraft.Children.ToArray())
            old.Destroy();
        SceneObject made = template.Instantiate();
        made.SetParent(_aircraft);
        foreach (ModelVisual visual in made.AllBelow<ModelVisual>(includeInactive: true))
        {
            visual.MirrorHeight = 0;
            visual.Object.GetOrAdd<Flames>().Thrust = 0.8f;
        }
    }

    public void Turn(EAirplaneEquipmentType part)
    {
        if ((int)part >= _headings.Length)
            return;
        // Two tweens must not pull at the turntable together.
        _turn?.Kill();
        _turn = _turntable.Transform.TurnTo(new Vector3(0, _headings[(int)part], 0), Seconds).Unscaled();
    }
}
