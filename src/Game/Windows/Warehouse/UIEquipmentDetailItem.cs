using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The six refits of one version of an aircraft series.</summary>
public sealed class UIEquipmentDetailItem : UIDetailItem
{
    [FromTemplate] private readonly UIText _typeName = null!;

    public void SetTitle(string title) => _typeName.Text = title;
}
