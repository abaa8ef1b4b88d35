/*
 * Gives UIPolygon the two transforms of a sector: it turns and squeezes Root, and sizes Side by
 * the values.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>One sector of a <see cref="UIPolygon"/>.</summary>
public sealed class UIPolygonItem : Component
{
    [FromTemplate] private readonly RectTransform _root = null!;
    [FromTemplate] private readonly RectTransform _side = null!;

    public RectTransform Root => _root;

    public RectTransform Side => _side;
}
