using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of the warehouse's pages. The player's items are read each time the page is shown.</summary>
public abstract class IUIWarehousePageBase : UIPageBase
{
    protected UIWarehouseWindow Warehouse => field ??= Object.GetInParents<UIWarehouseWindow>()!;

    /// <summary>Goes back within the page. False when there is nothing to go back to, and the warehouse closes.</summary>
    public virtual bool GoBack() => false;
}
