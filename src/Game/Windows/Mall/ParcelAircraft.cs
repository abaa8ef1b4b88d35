/*
 * Shows an aircraft by its number and opens its details on a tap, with data made from the number
 * alone.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft that a draw can give. A tap shows its details.</summary>
public sealed class ParcelAircraft : Component, IPointerClick
{
    /// <summary>
    /// Can be set by the template, so a tap also works without Assign.
    /// </summary>
    [FromTemplate] private long _aircraft = 0;
    [FromTemplate(Optional = true)] private readonly UIImage? _picture = null;
    [FromTemplate(Optional = true)] private readonly UIText? _name = null;

    public void Assign(long aircraft)
    {
        _aircraft = aircraft;
        // Not awaited, so the name appears without waiting for the picture.
        if (_picture != null)
            ZUtility.SetImageAsync(_picture, aircraft).Forget();
        if (_name != null)
            _name.Text = ZContentManager.Assets.GetAircraft(aircraft).Name;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        AudioManager.PlaySound("tap");
        UIMallGachaItem.ShowAircraftInfo(ZUtility.GetDummyAircraftData(_aircraft));
    }
}
