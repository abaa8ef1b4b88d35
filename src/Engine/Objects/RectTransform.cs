using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Place of an object of the interface: a rectangle hung on its parent's rectangle by two anchors, each a share of the
/// parent's size. Anchors that fall together give a fixed size; anchors apart stretch with the parent.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 _middle = new(0.5f, 0.5f);

    private Vector2 _anchorMin = _middle;
    private Vector2 _anchorMax = _middle;
    private Vector2 _pivot = _middle;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta;
    private Vector2 _nudge;
    private float _depth;
    private Vector2 _size;
    private bool _sizeDirty = true;

    internal RectTransform(SceneObject owner) : base(owner) { }

    /// <summary>Rises with every change of the size, so that layouts and text see cheaply whether theirs is still right.</summary>
    public int SizeVersion { get; private set; }

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point that stands at the position and about which the object turns and grows; a share of its own size.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>From the anchor to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value)
                return;
            _anchoredPosition = value;
            Changed();
        }
    }

    /// <summary>The size beyond the span between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    public Vector2 Size
    {
        get
        {
            if (_sizeDirty)
            {
                Vector2 size = ParentSize * (_anchorMax - _anchorMin) + _sizeDelta;
                _sizeDirty = false;
                if (size != _size)
                {
                    _size = size;
                    SizeVersion++;
                }
            }

            return _size;
        }
        set => SizeDelta = value - ParentSize * (_anchorMax - _anchorMin);
    }

    public float Width
    {
        get => Size.X;
        set => Size = new Vector2(value, Size.Y);
    }

    public float Height
    {
        get => Size.Y;
        set => Size = new Vector2(Size.X, value);
    }

    /// <summary>The rectangle in its own coordinates, with the pivot at the origin.</summary>
    public Area Area => new(-_pivot * Size, Size);

    /// <summary>From the parent's edges to this rectangle's lower left and upper right corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            Vector2 change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            Vector2 change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * _pivot;
        }
    }

    /// <summary>The pivot as seen from the parent's pivot.</summary>
    public override Vector3 LocalPosition
    {
        get => new(AnchorPoint + _anchoredPosition, _depth);
        set
        {
            if (_depth != value.Z)
            {
                _depth = value.Z;
                Changed();
            }

            AnchoredPosition = new Vector2(value.X, value.Y) - AnchorPoint;
        }
    }

    /// <summary>Moves the picture without the layout: buttons sink when they are pressed.</summary>
    internal Vector2 Nudge
    {
        get => _nudge;
        set
        {
            if (_nudge == value)
                return;
            _nudge = value;
            Changed();
        }
    }

    private protected override Vector3 ShownPosition => LocalPosition + new Vector3(_nudge, 0);

    /// <summary>Fills the parent, less the given distance at each side.</summary>
    public void Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        OffsetMin = new Vector2(margin);
        OffsetMax = new Vector2(-margin);
    }

    /// <summary>Bottom left, top left, top right, bottom right, as they stand on the screen.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        Area area = Area;
        corners[0] = ToWorld(new Vector3(area.Min, 0));
        corners[1] = ToWorld(new Vector3(area.Min.X, area.Max.Y, 0));
        corners[2] = ToWorld(new Vector3(area.Max, 0));
        corners[3] = ToWorld(new Vector3(area.Max.X, area.Min.Y, 0));
    }

    public Vector2 ScreenToLocal(Vector2 point)
    {
        Vector3 local = ToLocal(new Vector3(point, 0));
        return new Vector2(local.X, local.Y);
    }

    public bool Contains(Vector2 screenPoint) => Area.Contains(ScreenToLocal(screenPoint));

    internal void Set(in RectPlan plan)
    {
        _anchorMin = plan.AnchorMin;
        _anchorMax = plan.AnchorMax;
        _pivot = plan.Pivot;
        _anchoredPosition = plan.Position;
        _sizeDelta = plan.SizeDelta;
        SizeChanged();
        Changed();
    }

    internal override void ParentChanged()
    {
        SizeChanged();
        base.ParentChanged();
    }

    private RectTransform? ParentRect => Parent as RectTransform;

    /// <summary>An object at the top of the interface hangs on the screen.</summary>
    private Vector2 ParentSize => ParentRect?.Size ?? (Parent == null ? Screen.Size : Vector2.Zero);

    private Vector2 AnchorPoint => (ParentRect?.Area.Min ?? Vector2.Zero) + ParentSize * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        SizeChanged();
        Changed();
    }

    private void SizeChanged()
    {
        if (_sizeDirty)
            return;
        _sizeDirty = true;
        UILayout.Mark(Object);
        UiChanges.Mark();
        IReadOnlyList<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].Transform is RectTransform child)
            {
                child.SizeChanged();
                child.Changed();
            }
    }
}
