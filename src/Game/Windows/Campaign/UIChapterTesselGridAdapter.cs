/*
 * Shows chapter cards in a grid whose base class gets only drags that begin mainly vertically.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The list of chapters.</summary>
public sealed class UIChapterTesselGridAdapter : ZTesselGridAdapter<ZChapterGridItemData, UIChapterTesselGridItem>
{
    /// <summary>Ignores drags that start sideways.</summary>
    public override void OnBeginDrag(PointerEvent pointer)
    {
        Vector2 way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        // A tie counts as vertical: offsets (8, 8) and (3, -8) pass, (-9, 8) doesn't.
        if (way.X <= way.Y)
            base.OnBeginDrag(pointer);
    }
}
