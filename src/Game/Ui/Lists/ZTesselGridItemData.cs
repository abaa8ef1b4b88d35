namespace Zentor.Game.Ui;

/// <summary>
/// Base of a grid's items, with the window's handlers for taps on their cells. Derive it from itself:
/// <c>ZPilotGridItemData : ZTesselGridItemData&lt;ZPilotGridItemData&gt;</c>.
/// </summary>
public abstract class ZTesselGridItemData<TSelf> : DirtyControlData where TSelf : ZTesselGridItemData<TSelf>
{
    public Action<TSelf>? OnClick { get; set => Set(ref field, value); }

    public Action<TSelf>? OnLongPress { get; set => Set(ref field, value); }

    public bool IsSelected { get; set => Set(ref field, value); }

    public sealed override void Tap() => OnClick?.Invoke((TSelf)this);

    public sealed override void LongPress() => OnLongPress?.Invoke((TSelf)this);
}
