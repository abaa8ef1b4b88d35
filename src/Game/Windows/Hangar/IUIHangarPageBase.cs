using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A page of the hangar. It chooses which aircraft stands on the stage.</summary>
public abstract class IUIHangarPageBase : UIPageBase
{
    /// <summary>Degrees by which the camera looks further down, so that what the page covers is floor alone.</summary>
    [FromTemplate] private readonly float _lookDown = 0;

    public float LookDown => _lookDown;

    protected UIHangarMainMenuWindow Hangar => field ??= Object.GetInParents<UIHangarMainMenuWindow>()!;

    /// <summary>The details of the aircraft on the stage lie over the hangar now.</summary>
    public virtual void OnAircraftInfoOpened() { }

    /// <summary>The hangar is the top window again.</summary>
    public virtual void OnFocus() { }

    /// <summary>Until the stage takes another aircraft: a page may come in while the last one's is still on its way.</summary>
    protected Task WaitForStage() => Wait.While(() => Hangar.IsAircraftModelLoading, Disabled);

    /// <summary>False while the stage is changing, and for what is chosen already.</summary>
    protected bool TryChoose<T>(ref T? chosen, T item) where T : ZTesselGridItemData<T>
    {
        if (Hangar.IsAircraftModelLoading || item == chosen)
            return false;
        chosen?.IsSelected = false;
        chosen = item;
        item.IsSelected = true;
        return true;
    }

    /// <summary>On a button that is there only if the thing is sold for that money.</summary>
    protected static void ShowPrice(UIButton button, UIText text, long price, long owned)
    {
        button.Object.SetActive(price > 0);
        ZUtility.ShowCost(text, price, owned >= price);
    }

    /// <summary>The hangar closes with this page in view.</summary>
    internal void LeaveWithWindow() => OnLeft();
}
