namespace Zentor.Game.Ui;

/// <summary>Base of a grid's cells: override <see cref="Show"/>. A cell is drawn again only when its item has changed.</summary>
public abstract class ZTesselItem<TData> : Pressable where TData : DirtyControlData
{
    public TData? Data { get; private set; }

    public void Assign(TData item)
    {
        Data = item;
        item.Dirty();
        Refresh();
    }

    public void Refresh()
    {
        if (Data is not { IsDirty: true } item)
            return;
        item.UnDirty();
        Show(item);
    }

    public override void InvokeClick() => Data?.Tap();

    protected abstract void Show(TData item);

    protected override void OnLongPress() => Data?.LongPress();
}
