using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The six upgrade items for one version of a series.</summary>
public sealed class UIEquipmentDetailItem : UIDetailItem
{
    [FromTemplate] private readonly UIText _typeName = null!;
    [FromTemplate] private readonly UIText _aircraft = null!;

    /// <param name="title">Series and version.</param>
    /// <param name="aircraft">Name of the aircraft, which players know better than series and version.</param>
    public void SetTitle(string title, string aircraft)
    {
        _typeName.Text = title;
        _aircraft.Text = aircraft;
    }
}
