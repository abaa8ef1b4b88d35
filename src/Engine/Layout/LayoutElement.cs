using System.Numerics;

namespace Zentor.Engine;

/// <summary>The size that an object asks for in a row, column or cells. An object without this component keeps its own size.</summary>
public sealed class LayoutElement : Component
{
    private Vector2 _min, _preferred = new(-1), _grow;
    private bool _ignore;

    public Vector2 Min
    {
        get => _min;
        set => UILayout.Set(this, ref _min, value);
    }

    /// <summary>Below 0: the object's own size.</summary>
    public Vector2 Preferred
    {
        get => _preferred;
        set => UILayout.Set(this, ref _preferred, value);
    }

    public float PreferredWidth
    {
        get => _preferred.X;
        set => Preferred = _preferred with { X = value };
    }

    public float PreferredHeight
    {
        get => _preferred.Y;
        set => Preferred = _preferred with { Y = value };
    }

    /// <summary>Its part of the room that is left over, compared with its neighbours'.</summary>
    public Vector2 Grow
    {
        get => _grow;
        set => UILayout.Set(this, ref _grow, value);
    }

    /// <summary>The layout ignores the object, which keeps its own place.</summary>
    public bool Ignore
    {
        get => _ignore;
        set => UILayout.Set(this, ref _ignore, value);
    }

    protected override void OnEnabled() => UILayout.Mark(Object);

    protected override void OnDisabled() => UILayout.Mark(Object);
}
