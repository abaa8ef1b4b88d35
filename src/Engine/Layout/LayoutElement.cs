using System.Numerics;

namespace Zentor.Engine;

/// <summary>What an object wants of the row, column or cells that it stands in. Without one it keeps its own size.</summary>
public sealed class LayoutElement : Component
{
    private Vector2 _min, _preferred = new(-1), _grow;
    private bool _ignore;

    public Vector2 Min
    {
        get => _min;
        set => Set(ref _min, value);
    }

    /// <summary>Below 0: the object's own size.</summary>
    public Vector2 Preferred
    {
        get => _preferred;
        set => Set(ref _preferred, value);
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
        set => Set(ref _grow, value);
    }

    /// <summary>Stands where it likes and takes no room.</summary>
    public bool Ignore
    {
        get => _ignore;
        set => Set(ref _ignore, value);
    }

    protected override void OnEnabled() => UILayout.Mark(Object);

    protected override void OnDisabled() => UILayout.Mark(Object);

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Object != null)
            UILayout.Mark(Object);
    }
}
