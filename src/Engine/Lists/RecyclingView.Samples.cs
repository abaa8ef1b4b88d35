/*
 * Moves the template's sample objects into the content and sets them out like real cells.
 * LateUpdate calls it once, after Measure has settled the cell size and the number per group.
 */
using System.Numerics;

namespace Zentor.Engine;

public abstract partial class RecyclingView
{
    /// <summary>Tools that show a template alone have no items: the samples beside the cell stand where these would.</summary>
    private void PlaceSamples()
    {
        if (!Template.ShowsSamples || Settings.Item is not { Parent: { } home } item)
            return;
        // Collected into an array first, because SetParent takes the samples out of the children
        // being searched.
        SceneObject[] samples = [.. home.Children.Where(child => child != item && child.Name == item.Name)];
        for (int i = 0; i < samples.Length; i++)
        {
            samples[i].SetParent(Content.Object);
            RectTransform rect = samples[i].Rect;
            rect.AnchorMin = rect.AnchorMax = new Vector2(0, 1);
            rect.Size = _cell;
            // With 3 per group, sample 4 stands in group 1 at place 1.
            float along = StartOf(i / _perGroup), across = i % _perGroup * (_cell.Along(1 - Axis) + Settings.Gap.Along(1 - Axis));
            rect.AnchoredPosition =
                (Axis == 1 ? new Vector2(Settings.Padding.X + across, -along) : new Vector2(along, -Settings.Padding.W - across))
                + new Vector2(0, -_cell.Y) + _cell * rect.Pivot;
        }
    }
}
