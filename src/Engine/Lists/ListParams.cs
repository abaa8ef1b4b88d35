using System.Numerics;

namespace Zentor.Engine;

/// <summary>How a recycling view looks. Features derive from it to hold their list of items beside it.</summary>
public class ListParams
{
    /// <summary>An inactive object of the same template that is copied for each visible item.</summary>
    public SceneObject? Item { get; set; }

    /// <summary>A template that is used instead of <see cref="Item"/>.</summary>
    public Template? ItemTemplate { get; set; }

    /// <summary>0 for the item's own size.</summary>
    public Vector2 ItemSize { get; set; }

    public Vector2 Gap { get; set; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }
}
