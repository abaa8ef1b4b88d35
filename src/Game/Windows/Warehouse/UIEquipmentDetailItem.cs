using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The six refits of one version of an aircraft series.</summary>
public sealed class UIEquipmentDetailItem : UIDetailItem
{
    [FromTemplate] private readonly UIText _typeName = null!;
    [FromTemplate] private readonly UIText _aircraft = null!;

    /// <param name="title">Series and version.</param>
    /// <param name="aircraft">Players know it by this name.</param>
    public void SetTitle(string title, string aircraft) => (_typeName.Text, _aircraft.Text) = (title, aircraft);
}
