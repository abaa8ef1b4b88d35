using Zentor.Engine;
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

    /// <summary>The hangar closes with this page in view.</summary>
    internal void LeaveWithWindow() => OnLeft();
}
