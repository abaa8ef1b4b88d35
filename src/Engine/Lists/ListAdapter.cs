namespace Zentor.Engine;

/// <summary>A recycling list of one feature: one item in each row. See <see cref="GridAdapter{TParams, TCell}"/>.</summary>
public abstract class ListAdapter<TParams, TItem> : RecyclingView where TParams : ListParams, new() where TItem : CellViewsHolder, new()
{
    [FromTemplate]
    public TParams Parameters { get; set; } = new();

    protected sealed override ListParams Settings => Parameters;

    protected abstract void UpdateItemViewsHolder(TItem item);

    protected sealed override CellViewsHolder CreateCell() => new TItem();

    protected sealed override void BindCell(CellViewsHolder cell) => UpdateItemViewsHolder((TItem)cell);
}
