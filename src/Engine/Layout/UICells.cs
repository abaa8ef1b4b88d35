/*
 * Sets the children out as a grid whose column count follows the width inside the padding unless
 * Columns fixes it. UILayout settles widths before heights, so the row count rests on a width that
 * is already final. Measure and Arrange both count only the children that Counts accepts.
 */
using System.Numerics;

namespace Zentor.Engine;

/// <summary>Children in cells of one size, row by row from the top left.</summary>
public sealed class UICells : UILayoutGroup
{
    private Vector2 _cell = new(128);
    private int _columns;

    public Vector2 Cell
    {
        get => _cell;
        set => UILayout.Set(this, ref _cell, value);
    }

    /// <summary>0 for as many as fit.</summary>
    public int Columns
    {
        get => _columns;
        set => UILayout.Set(this, ref _columns, value);
    }

    /// <summary>The columns that the present width gives.</summary>
    public int ShownColumns => _columns > 0 ? _columns : Math.Max(1, (int)((Inner(0) + Gap.X + 0.01f) / (_cell.X + Gap.X)));

    protected override float Measure(int axis)
    {
        int count = Count(), columns = ShownColumns;
        // Rows are rounded up: 7 children in 3 columns give (7 + 2) / 3 = 3.
        int along = axis == 0 ? Math.Min(count, columns) : (count + columns - 1) / columns;
        return along == 0 ? 0 : along * (_cell.Along(axis) + Gap.Along(axis)) - Gap.Along(axis);
    }

    protected internal override void Arrange(int axis)
    {
        int columns = ShownColumns, at = 0;
        // The block moves as a whole, so a last row that isn't full still begins at the first
        // column.
        float start = (Inner(axis) - Measure(axis)) * (axis == 0 ? (int)Align : (int)AlignY) / 2f;
        foreach (SceneObject child in Object.Children)
            if (Counts(child, out _))
            {
                // With 3 columns, the child at 4 goes to column 1 and row 1, both counted from 0.
                int place = axis == 0 ? at % columns : at / columns;
                Place(child.Rect, axis, start + place * (_cell.Along(axis) + Gap.Along(axis)), _cell.Along(axis));
                at++;
            }
    }

    private int Count()
    {
        int count = 0;
        IReadOnlyList<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (Counts(children[i], out _))
                count++;
        return count;
    }
}
