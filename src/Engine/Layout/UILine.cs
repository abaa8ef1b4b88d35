/*
 * Shares a line's room among its children, where the axis of the line is 0 for UIRow and 1 for
 * UIColumn. Measure adds up the children's wishes along the line and takes the largest across it,
 * which UILayoutGroup reports as content size. Arrange starts from the same wishes and gives the
 * spare room to growing children or, if there are none, to the alignment.
 */
namespace Zentor.Engine;

/// <summary>Children side by side or one below the other.</summary>
public abstract class UILine(int along) : UILayoutGroup
{
    private bool _stretch;

    /// <summary>Makes all children as high as the row, or as wide as the column.</summary>
    public bool Stretch
    {
        get => _stretch;
        set => UILayout.Set(this, ref _stretch, value);
    }

    protected override float Measure(int axis)
    {
        float sum = 0, largest = 0;
        int count = 0;
        IReadOnlyList<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (!Counts(children[i], out LayoutElement? element))
                continue;
            float wish = Wish(children[i], element, axis);
            sum += wish;
            largest = MathF.Max(largest, wish);
            count++;
        }

        // There is one gap fewer than children; Max keeps an empty line at 0 instead of minus one
        // gap.
        return axis == along ? sum + Gap.Along(along) * Math.Max(count - 1, 0) : largest;
    }

    protected internal override void Arrange(int axis)
    {
        float room = Inner(axis), spare = 0, grow = 0, at = 0;
        IReadOnlyList<SceneObject> children = Object.Children;
        if (axis == along)
        {
            spare = room - Measure(axis);
            for (int i = 0; i < children.Count; i++)
                if (Counts(children[i], out LayoutElement? element))
                    grow += element?.Grow.Along(axis) ?? 0;
            if (grow <= 0)
                at = spare * Share(axis);
        }

        for (int i = 0; i < children.Count; i++)
        {
            if (!Counts(children[i], out LayoutElement? element))
                continue;
            if (axis == along)
            {
                float size = Wish(children[i], element, axis);
                // With 90 to spare and Grow 1 and 2, the children gain 30 and 60. A negative spare
                // shrinks them in the same proportion, but not below Min.
                if (grow > 0 && element != null)
                    size = MathF.Max(size + spare * element.Grow.Along(axis) / grow, element.Min.Along(axis));
                Place(children[i].Rect, axis, at, size);
                at += size + Gap.Along(along);
            }
            else
            {
                // Across the line children don't compete, so any Grow above 0 fills the whole
                // room, whatever its amount.
                float size = _stretch || element?.Grow.Along(axis) > 0 ? room : Wish(children[i], element, axis);
                Place(children[i].Rect, axis, (room - size) * Share(axis), size);
            }
        }
    }

    /// <summary>How much of the spare room lies before the children.</summary>
    private float Share(int axis) => (axis == 0 ? (int)Align : (int)AlignY) / 2f;
}
