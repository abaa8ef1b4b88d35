using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of the hangar's pages. The page decides which aircraft is shown.</summary>
public abstract class IUIHangarPageBase : UIPageBase
{
    /// <summary>Degrees by which the camera looks further down, so that the page doesn't cover the aircraft.</summary>
    [FromTemplate] private readonly float _lookDown = 0;

    public float LookDown => _lookDown;

    protected UIHangarMainMenuWindow Hangar => field ??= Object.GetInParents<UIHangarMainMenuWindow>()!;

    /// <summary>Called when the window with the aircraft's details was opened over the hangar.</summary>
    public virtual void OnAircraftInfoOpened() { }

    /// <summary>Called when the hangar is the top window again.</summary>
    public virtual void OnFocus() { }

    /// <summary>Waits until the model of the previous page's aircraft is loaded: only then can another one be shown.</summary>
    protected Task WaitForStage() => Wait.While(() => Hangar.IsAircraftModelLoading, Disabled);

    /// <summary>Selects an item. False while a model is loading, and for the item that is already selected.</summary>
    protected bool TryChoose<T>(ref T? chosen, T item) where T : ZTesselGridItemData<T>
    {
        if (Hangar.IsAircraftModelLoading || item == chosen)
            return false;
        chosen?.IsSelected = false;
        chosen = item;
        item.IsSelected = true;
        return true;
    }

    /// <summary>Shows a price on its button. The button is hidden when the item isn't sold for this currency.</summary>
    protected static void ShowPrice(UIButton button, UIText text, long price, long owned)
    {
        button.Object.SetActive(price > 0);
        ZUtility.ShowCost(text, price, owned >= price);
    }

    /// <summary>Called when the hangar closes with this page open.</summary>
    internal void LeaveWithWindow() => OnLeft();
}
