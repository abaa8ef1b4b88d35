namespace Zentor.Engine;

/// <summary>Going to an item, at once or smoothly.</summary>
public abstract partial class RecyclingView
{
    private Tween? _smooth;
    private Action? _smoothDone;

    /// <summary>A smooth scroll is under way.</summary>
    public bool IsSmoothScrolling => _smooth is { IsActive: true };

    /// <summary>Puts an item there at once.</summary>
    /// <param name="placeInView">0 for the window's start, 1 for its end.</param>
    /// <param name="placeInItem">Which point of the item comes to stand there.</param>
    public void ScrollTo(int item, float placeInView = 0, float placeInItem = 0)
    {
        StopScrolling();
        if (IsInitialized)
            Offset = OffsetOf(item, placeInView, placeInItem);
    }

    /// <summary>
    /// Scrolls to an item within some seconds of real time. Refused while another such scroll runs, unless it replaces it.
    /// <paramref name="done"/> is always called, also after a refused or stopped scroll, and never before this method returns.
    /// </summary>
    public bool SmoothScrollTo(int item, float seconds, float placeInView = 0,
        float placeInItem = 0, Action<float>? progress = null, Action? done = null, bool replace = false)
    {
        if (!IsInitialized || IsSmoothScrolling && !replace)
        {
            if (done != null)
                Tween.After(0, done, this);
            return false;
        }

        StopScrolling();
        StopMovement();
        float from = Offset, to = OffsetOf(item, placeInView, placeInItem);
        _smoothDone = done;
        _smooth = Tween.To(() => 0f, share =>
        {
            Offset = from + (to - from) * share;
            progress?.Invoke(share);
        }, 1f, seconds, this).Unscaled().OnComplete(EndSmooth);
        return true;
    }

    /// <summary>Ends a smooth scroll where it stands.</summary>
    public void StopScrolling()
    {
        if (_smooth == null)
            return;
        _smooth.Kill();
        EndSmooth();
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        StopScrolling();
        base.OnBeginDrag(pointer);
    }

    public override void OnScroll(PointerEvent pointer)
    {
        StopScrolling();
        base.OnScroll(pointer);
    }

    protected override void OnDisabled()
    {
        StopScrolling();
        base.OnDisabled();
    }

    private void EndSmooth()
    {
        _smooth = null;
        Action? done = _smoothDone;
        _smoothDone = null;
        done?.Invoke();
    }

    private float OffsetOf(int item, float placeInView, float placeInItem)
    {
        int group = Math.Clamp(item, 0, Math.Max(ItemsCount - 1, 0)) / _perGroup;
        float start = StartOf(group) + placeInItem * _cell.Along(Axis) - placeInView * Viewport!.Size.Along(Axis);
        return Ends == ScrollEnds.Free ? start : Math.Clamp(start, 0, Math.Max(Hidden(Axis), 0));
    }
}
