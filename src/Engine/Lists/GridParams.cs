namespace Zentor.Engine;

/// <summary>Settings of a list with several items side by side.</summary>
public class GridParams : ListParams
{
    /// <summary>Cells in a row, or in a column of a view that scrolls sideways; 0 for as many as fit.</summary>
    public int PerGroup { get; set; }
}
