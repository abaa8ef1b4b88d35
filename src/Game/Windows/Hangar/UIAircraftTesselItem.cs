using Zentor.Engine;
using static Zentor.Game.Windows.UIAircraftUnit;

namespace Zentor.Game.Windows;

/// <summary>A cell of the aircraft grid: a card with the marks of its item. It tells taps from long presses.</summary>
public sealed class UIAircraftTesselItem : Component, IUpdateHandler, IPointerClick, IPointerDown, IPointerUp
{
    private const double LongPress = 0.45;

    [FromTemplate] private readonly SceneObject _goNoInfo = null!;
    [FromTemplate] private readonly UIAircraftUnit _uiAircraftUnit = null!;

    private bool _pressing;
    private double _pressedTime;
    private bool _invokeOnClick = true;
    private ZAircraftGridItemData? _data;
    private UIAircraftTesselGridAdapter.SortType _sType;

    public bool HasEntity => _data?.Data?.Entity != null;

    public bool HasDesign => _data?.Data?.Design != null;

    public void Assign(ZAircraftGridItemData item, UIAircraftTesselGridAdapter.SortType sortType)
    {
        (_data, _sType) = (item, sortType);
        item.Dirty();
        Refresh();
    }

    public void Refresh()
    {
        if (_data is not { IsDirty: true } item)
            return;
        item.UnDirty();
        _goNoInfo.SetActive(!HasDesign);
        _uiAircraftUnit.Object.SetActive(HasDesign);
        if (!HasDesign)
            return;
        _uiAircraftUnit.SetDisplayableGoFlags(_sType);
        _uiAircraftUnit.AddGoFlag(
            (item.IsSelected ? GoFlag.Selected : 0) | (item.IsEquipped ? GoFlag.Equipped : 0) | (item.IsTierNotMatch ? GoFlag.TierNotMatch : 0)
            | (item.ShowOwnedAmount ? GoFlag.OwnedAmount : 0) | (item.ShowNotOwned ? GoFlag.NotOwned : 0) | (item.IsDeployed ? GoFlag.Deployed : 0)
            | (item.HasPart ? GoFlag.HasPart : 0) | (item.HasEquipment ? GoFlag.HasEquipment : 0));
        _uiAircraftUnit.RefreshUnitGameobject();
        _uiAircraftUnit.Assign(item.Data, item.UserName, item.OwnedCount);
    }

    public void OnUpdateManaged()
    {
        if (_pressing && Time.RealNow - _pressedTime > LongPress)
            InvokeLongPress();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_invokeOnClick)
            InvokeClick();
        _invokeOnClick = true;
    }

    public void OnPointerDown(PointerEvent pointer) => StartLongPressTimer();

    public void OnPointerUp(PointerEvent pointer) => StopLongPressTimer();

    public void StartLongPressTimer() => (_pressing, _pressedTime, _invokeOnClick) = (true, Time.RealNow, true);

    public void StopLongPressTimer() => (_pressing, _pressedTime) = (false, 0);

    public void InvokeClick() => _data?.OnClick?.Invoke(_data);

    public void InvokeLongPress()
    {
        StopLongPressTimer();
        _invokeOnClick = false;
        _data?.OnLongPress?.Invoke(_data);
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
