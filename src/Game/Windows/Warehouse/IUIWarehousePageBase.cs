using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A page of the warehouse. Each time it is shown it looks anew at what the player has.</summary>
public abstract class IUIWarehousePageBase : UIPageBase
{
    protected UIWarehouseWindow Warehouse => field ??= Object.GetInParents<UIWarehouseWindow>()!;

    /// <summary>False when the way back leads out of the warehouse.</summary>
    public virtual bool GoBack() => false;
}
