using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <inheritdoc cref="ZTesselGridItemParams{T}"/>
public class ZTesselListItemParams<T> : ListParams
{
    public List<T> Data { get; set; } = [];

    /// <param name="size">Size in the direction in which the list scrolls.</param>
    public void SetItemSize(float size) => ItemSize = new Vector2(size);
}
