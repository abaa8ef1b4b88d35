using System.Numerics;

namespace Zentor.Engine;

/// <summary>How the content behaves at its ends.</summary>
public enum ScrollEnds
{
    /// <summary>The content can be pulled beyond its ends and springs back.</summary>
    Elastic,
    Clamped,

    /// <summary>The content may be moved beyond its ends.</summary>
    Free,
}

/// <summary>A window on a content that is larger than the window.</summary>
public class UIScrollView : Component, IBeginDrag, IDrag, IEndDrag, IScroll, ILateUpdated
{
    /// <summary>Seconds that the way back from beyond an end takes, about.</summary>
    private const float ElasticTime = 0.1f;

    /// <summary>The share of its speed that a thrown content keeps for a second.</summary>
    private const float Slowing = 0.135f;

    /// <summary>Screen units a second from which on nobody can mean what lies under the pointer.</summary>
    private const float Fast = 100;

    /// <summary>Screen units for one turn of the wheel.</summary>
    private const float WheelStep = 120;

    /// <summary>How much of the content is seen beyond the window: frames and halos of what stands at its edge.</summary>
    protected const float EdgeMargin = 8;

    private Vector2 _contentStart, _pointerStart, _lastPosition, _lastMove;
    private bool _dragging;

    /// <summary>The object that is scrolled. Its parent, or the view itself, is the window.</summary>
    [FromTemplate]
    public virtual RectTransform Content { get; set; } = null!;

    public RectTransform? Viewport
    {
        get => field ?? Rect;
        set;
    }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public ScrollEnds Ends { get; set; }

    public bool Inertia { get; set; } = true;

    public UIScrollBar? Bar { get; set; }

    /// <summary>Raised with both positions whenever the content moved.</summary>
    public TemplateEvent<Vector2> Changed { get; } = new();

    /// <summary>Screen units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>0 shows the left end, 1 the right one. May be set beyond both.</summary>
    public float HorizontalPosition
    {
        get => Position(0);
        set => SetPosition(0, value);
    }

    /// <summary>1 shows the upper end, 0 the lower one.</summary>
    public float VerticalPosition
    {
        get => Position(1);
        set => SetPosition(1, value);
    }

    public void StopMovement() => Velocity = Vector2.Zero;

    /// <summary>Scrolls to a position within some seconds.</summary>
    public Tween ScrollTo(float position, float seconds) => Vertical
        ? Tween.To(() => VerticalPosition, value => VerticalPosition = value, position, seconds, this)
        : Tween.To(() => HorizontalPosition, value => HorizontalPosition = value, position, seconds, this);

    /// <summary>Stops all views around an object that still glide.</summary>
    /// <returns>True when one was so fast that a press there is meant for it alone.</returns>
    internal static bool StopAround(SceneObject? target)
    {
        bool wasFast = false;
        for (SceneObject? at = target; (at = Pointers.ReceiverOf<UIScrollView>(at)) != null; at = at.Parent)
        {
            UIScrollView view = at.Get<UIScrollView>()!;
            wasFast |= view.Velocity.Length() > Fast;
            view.StopMovement();
        }

        return wasFast;
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        // A sideways drag on a vertical list is meant for a view around it that scrolls sideways.
        Vector2 way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if ((way.X > way.Y ? !Horizontal : !Vertical)
            && Pointers.ReceiverOf<UIScrollView>(Object.Parent) is { } outer && pointer.Dragged == Object && Hand(pointer, outer))
        {
            return;
        }

        _dragging = true;
        _contentStart = _lastMove = Content.AnchoredPosition;
        // The way since the threshold counts, too: where frames are long a quick flick is over by now.
        Vector2 moved = pointer.Position - pointer.PressPosition;
        _pointerStart = Viewport!.ScreenToLocal(pointer.PressPosition + moved * MathF.Min(Pointers.DragThreshold / moved.Length(), 1));
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!_dragging)
            return;
        Regrip();
        Vector2 wanted = _contentStart + Viewport!.ScreenToLocal(pointer.Position) - _pointerStart;
        Vector2 beyond = Beyond(wanted - Content.AnchoredPosition);
        if (Ends == ScrollEnds.Clamped)
            wanted += beyond;
        else if (Ends == ScrollEnds.Elastic)
            wanted += new Vector2(Resist(beyond.X, Viewport.Width), Resist(beyond.Y, Viewport.Height));
        Move(wanted);
        _lastMove = Content.AnchoredPosition;
    }

    public virtual void OnEndDrag(PointerEvent pointer) => _dragging = false;

    public virtual void OnScroll(PointerEvent pointer)
    {
        Vector2 step = Vertical ? new Vector2(pointer.Scroll.X, -pointer.Scroll.Y) : new Vector2(pointer.Scroll.X + pointer.Scroll.Y, 0);
        Vector2 wanted = Content.AnchoredPosition + step * WheelStep;
        if (Ends != ScrollEnds.Free)
            wanted += Beyond(wanted - Content.AnchoredPosition);
        StopMovement();
        Move(wanted);
    }

    public virtual void LateUpdate()
    {
        float delta = Time.RealDelta;
        if (delta <= 0 || Content == null)
            return;
        Vector2 position = Content.AnchoredPosition;
        if (_dragging)
        {
            Regrip();
            Vector2 speed = (position - _lastPosition) / delta;
            Velocity = Inertia ? Vector2.Mix(Velocity, speed, MathF.Min(delta * 10, 1)) : Vector2.Zero;
        }
        else
        {
            Vector2 beyond = Ends == ScrollEnds.Free ? Vector2.Zero : Beyond(Vector2.Zero);
            if (beyond != Vector2.Zero || Velocity != Vector2.Zero)
                Glide(position, beyond, delta);
        }

        _lastPosition = Content.AnchoredPosition;
        Bar?.Show(this);
    }

    protected override void OnCreated()
    {
        if (Viewport!.Object.Get<Mask>() == null)
            Viewport.Object.Add<Mask>().Margin = EdgeMargin;
    }

    protected override void OnEnabled()
    {
        if (Content != null)
            _lastPosition = Content.AnchoredPosition;
    }

    protected override void OnDisabled()
    {
        _dragging = false;
        StopMovement();
    }

    /// <summary>By how much the content is longer than the window.</summary>
    internal float Hidden(int axis) => Content.Size.Along(axis) - Viewport!.Size.Along(axis);

    /// <summary>Moves the content. Only the axes that the view scrolls are written.</summary>
    protected void Move(Vector2 position)
    {
        Vector2 now = Content.AnchoredPosition;
        position = new Vector2(Horizontal ? position.X : now.X, Vertical ? position.Y : now.Y);
        if (position == now)
            return;
        Content.AnchoredPosition = position;
        OnMoved();
        Changed.Raise(new Vector2(HorizontalPosition, VerticalPosition));
    }

    /// <summary>Called after each movement, for views that make their content while it scrolls.</summary>
    protected virtual void OnMoved() { }

    /// <summary>Keeps the content under the finger when it grows during a drag because rows are added.</summary>
    private void Regrip()
    {
        Vector2 moved = Content.AnchoredPosition - _lastMove;
        _contentStart += moved;
        _lastPosition += moved;
        _lastMove += moved;
    }

    private static bool Hand(PointerEvent pointer, SceneObject outer)
    {
        Pointers.PassDrag(pointer, outer);
        return true;
    }

    private void Glide(Vector2 position, Vector2 beyond, float delta)
    {
        Vector2 velocity = Velocity;
        for (int axis = 0; axis < 2; axis++)
        {
            if (beyond[axis] != 0 && Ends == ScrollEnds.Elastic)
            {
                float speed = velocity[axis];
                position[axis] = Motion.SmoothDamp(position[axis], position[axis] + beyond[axis], ref speed, ElasticTime, delta);
                if (MathF.Abs(speed) < 1 && MathF.Abs(beyond[axis]) < 0.5f)
                {
                    position[axis] = Content.AnchoredPosition[axis] + beyond[axis];
                    speed = 0;
                }

                velocity[axis] = speed;
            }
            else if (Inertia)
            {
                velocity[axis] *= MathF.Pow(Slowing, delta);
                if (MathF.Abs(velocity[axis]) < 1)
                    velocity[axis] = 0;
                position[axis] += velocity[axis] * delta;
            }
            else
            {
                velocity[axis] = 0;
            }
        }

        if (Ends == ScrollEnds.Clamped && Beyond(position - Content.AnchoredPosition) is var over && over != Vector2.Zero)
        {
            position += over;
            velocity = Vector2.Zero;
        }

        Velocity = velocity;
        Move(position);
    }

    private static float Resist(float beyond, float size) =>
        // The further it is pulled the less it gives, and never more than the window's size.
        beyond == 0 || size <= 0 ? 0 : beyond - MathF.Sign(beyond) * (1 - 1 / (MathF.Abs(beyond) * 0.55f / size + 1)) * size;

    private float Position(int axis)
    {
        float hidden = Hidden(axis);
        return hidden <= 0.01f ? axis == 1 ? 1 : 0 : (Edge(Viewport!, axis) - ContentEdge(axis)) / hidden;
    }

    private void SetPosition(int axis, float value)
    {
        float hidden = Hidden(axis);
        if (hidden <= 0.01f || !float.IsFinite(value))
            return;
        Vector2 position = Content.AnchoredPosition;
        position = position.With(axis, position.Along(axis) + (Edge(Viewport!, axis) - value * hidden - ContentEdge(axis)));
        StopMovement();
        Move(position);
    }

    private static float Edge(RectTransform rect, int axis) => rect.Area.Min.Along(axis);

    /// <summary>The content's left or lower edge in the window's coordinates.</summary>
    private float ContentEdge(int axis) => Content.LocalPosition.Along(axis) - Content.Size.Along(axis) * Content.Pivot.Along(axis);

    /// <summary>What to add to the move so that the content stays within its bounds.</summary>
    private Vector2 Beyond(Vector2 move)
    {
        Vector2 back = Vector2.Zero;
        for (int axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? Horizontal : Vertical))
                continue;
            float low = ContentEdge(axis) + move[axis], high = low + Content.Size[axis];
            float windowLow = Edge(Viewport!, axis), windowHigh = windowLow + Viewport!.Size[axis];
            if (high - low <= windowHigh - windowLow)
                back[axis] = axis == 0 ? windowLow - low : windowHigh - high; // a short content hangs on the left and on top
            else if (low > windowLow)
                back[axis] = windowLow - low;
            else if (high < windowHigh)
                back[axis] = windowHigh - high;
            if (MathF.Abs(back[axis]) < 0.01f)
                back[axis] = 0;
        }

        return back;
    }
}
