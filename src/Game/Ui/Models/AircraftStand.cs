using System.Numerics;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Ui;

/// <summary>
/// A turntable with one aircraft, in the scene behind a window. It can turn a certain part of the aircraft to the player.
/// </summary>
public sealed class AircraftStand : Component
{
    private const float Seconds = 0.8f;

    [FromTemplate] private readonly SceneObject _turntable = null!;
    [FromTemplate] private readonly SceneObject _aircraft = null!;

    /// <summary>Thrust that the engines show; 0 when they are off.</summary>
    [FromTemplate] private readonly float _thrust = 0;

    /// <summary>Degrees to turn for each part.</summary>
    [FromTemplate(Optional = true)] private readonly float[]? _headings = null;

    private string _shown = "";
    private Tween? _turn;

    /// <summary>Shows the aircraft. If another one is asked for while its model loads, only that is shown.</summary>
    public async Task Show(ZAircraftData? aircraft)
    {
        if (aircraft == null)
        {
            _shown = "";
            Clear();
            return;
        }

        AllDataSheet sheets = ZentorDocument.Instance!;
        long skin = aircraft.Entity is { Skin: not 0 } entity ? entity.Skin : aircraft.GetSkinDesignID(0);
        string prefab = sheets.AirplaneSkins.GetValueOrDefault(skin)?.Prefab ?? aircraft.Design.Entity.Prefab;
        if (prefab == _shown)
            return;
        _shown = prefab;
        if (await ResourceBundle.LoadAsync<Template>($"zentor/prefabs/{prefab}_Hangar") is not { } template
            || IsDestroyed || _shown != prefab)
        {
            return;
        }

        Clear();
        SceneObject made = template.Instantiate();
        made.SetParent(_aircraft);
        foreach (ModelVisual visual in made.AllBelow<ModelVisual>(includeInactive: true))
        {
            visual.MirrorHeight = 0;
            visual.Object.GetOrAdd<Flames>().Thrust = _thrust;
        }
    }

    public void Turn(EAirplaneEquipmentType part)
    {
        if (_headings == null || (int)part >= _headings.Length)
            return;
        _turn?.Kill();
        _turn = _turntable.Transform.TurnTo(new Vector3(0, _headings[(int)part], 0), Seconds).Unscaled();
    }

    private void Clear()
    {
        foreach (SceneObject old in _aircraft.Children.ToArray())
            old.Destroy();
    }
}
