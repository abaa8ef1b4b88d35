namespace Zentor.Engine;

/// <summary>
/// A recycling grid of one feature: override <see cref="UpdateCellViewsHolder"/> to show an item, and hand the number of
/// items to <see cref="RecyclingView.ResetItems"/>.
/// </summary>
public abstract class GridAdapter<TParams, TCell> : RecyclingView where TParams : GridParams, new() where TCell : CellViewsHolder, new()
{
    [FromTemplate]
    public TParams Parameters { get; set; } = new();

    protected sealed override ListParams Settings => Parameters;

    protected abstract void UpdateCellViewsHolder(TCell cell);

    protected sealed override CellViewsHolder CreateCell() => new TCell();

    protected sealed override void BindCell(CellViewsHolder cell) => UpdateCellViewsHolder((TCell)cell);
}
