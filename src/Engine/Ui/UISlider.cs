namespace Zentor.Engine;

/// <summary>A value between two bounds, set by dragging its handle or touching its track.</summary>
public sealed class UISlider : UIControl, IDrag, IBeginDrag
{
    private static UISlider? _touched;

    private float _min, _max = 1, _value;

    /// <summary>Whether a slider is being dragged: its setting may still change with every frame.</summary>
    public static bool IsAnyHeld => _touched.OrNone()?.IsPressed == true;

    public float Min
    {
        get => _min;
        set
        {
            _min = value;
            Value = _value;
            Show();
        }
    }

    public float Max
    {
        get => _max;
        set
        {
            _max = value;
            Value = _value;
            Show();
        }
    }

    public bool WholeNumbers { get; set; }

    /// <summary>Kept within the bounds. Raises <see cref="Changed"/>, at once and only for another value.</summary>
    public float Value
    {
        get => _value;
        set => Set(value, tell: true);
    }

    public TemplateEvent<float> Changed { get; } = new();

    /// <summary>The filled part of the track: its right anchor, or its fill amount when it is an image that is partly filled.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Stands on the track's value; its parent's width is the way it can go.</summary>
    public RectTransform? Handle { get; set; }

    public void SetWithoutEvent(float value) => Set(value, tell: false);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        _touched = this;
        if (!pointer.IsLeftover)
            Follow(pointer);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        _touched = null; // or it would keep its closed window in memory
    }

    public void OnBeginDrag(PointerEvent pointer) { }

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    protected override void OnCreated() => Show();

    private void Follow(PointerEvent pointer)
    {
        RectTransform track = Handle?.Object.Parent?.Rect ?? Rect;
        if (!IsInteractable || track.Width <= 0)
            return;
        float share = (track.ScreenToLocal(pointer.Position).X - track.Area.Min.X) / track.Width;
        Value = _min + Math.Clamp(share, 0, 1) * (_max - _min);
    }

    private void Set(float value, bool tell)
    {
        value = float.IsNaN(value) ? _min : MathF.Max(MathF.Min(value, _max), _min);
        if (WholeNumbers)
            value = MathF.Round(value, MidpointRounding.AwayFromZero);
        if (value == _value)
            return;
        _value = value;
        if (Object == null)
            return;
        Show();
        if (tell)
            Changed.Raise(value);
    }

    private void Show()
    {
        float share = _max > _min ? (_value - _min) / (_max - _min) : 0;
        if (Fill != null)
            Fill.AnchorMax = Fill.AnchorMax with { X = share };
        if (Handle == null)
            return;
        Handle.AnchorMin = Handle.AnchorMin with { X = share };
        Handle.AnchorMax = Handle.AnchorMax with { X = share };
    }
}
