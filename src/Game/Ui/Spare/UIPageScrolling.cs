/*
 * Turns a page number into a horizontal scroll position between 0 and 1 and moves the scroll view
 * there by a tween. MoveToPage is the common way for buttons, swipes and the first display: it
 * stores the page, marks its button and starts the tween. Drags go on to the scroll view, while
 * the start time and place are kept to get the speed at the end.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Pages side by side, changed by swipes or by a button for each. After a swipe one page is centred.</summary>
public sealed class UIPageScrolling : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Speed in units a second above which a swipe turns the page.</summary>
    private const float SwipeSpeed = 1000;

    [FromTemplate] private readonly UIScrollView _pageScrollRect = null!;
    [FromTemplate] private readonly RectTransform _viewPort = null!;
    [FromTemplate] private readonly SceneObject[] _pageObjects = null!;
    [FromTemplate] private readonly UIButton[] _btnTag = null!;
    [FromTemplate] private readonly Sprite _imageResTagSelected = null!;
    [FromTemplate] private readonly Sprite _imageResTagUnselected = null!;
    [FromTemplate] private readonly int _initPageIndex = 0;
    [FromTemplate] private readonly float _pagePreferredWidth = 900;
    [FromTemplate] private readonly float _pageSpacing = 0;

    /// <summary>
    /// Stays -1 until MoveToPage has accepted a page, which needs at least two pages.
    /// </summary>
    private int _pageIndex = -1;
    private double _pointerTimer;
    private Vector2 _pointerBeginDrag;
    private Tween? _t;

    public void MoveToPage(int pageIndex, bool skipTween)
    {
        // Fewer than two pages are refused as well, because the position below is divided by the
        // page count minus 1.
        if (pageIndex < 0 || pageIndex >= _pageObjects.Length || _pageObjects.Length < 2)
            return;
        _pageIndex = pageIndex;
        for (int i = 0; i < _btnTag.Length; i++)
            if (_btnTag[i].Image is { } image)
                image.Sprite = i == pageIndex ? _imageResTagSelected : _imageResTagUnselected;
        // With 4 pages, page 1 goes to 1/3 and page 3 to 1.
        StartPageScrolling((float)pageIndex / (_pageObjects.Length - 1), skipTween);
    }

    public void StartPageScrolling(float goalValue, bool skipTween)
    {
        // Ends the previous tween and the scroll view's own movement, or they would change the
        // same position as the new tween.
        StopPageScrolling();
        _pageScrollRect.StopMovement();
        _t = Tween.To(() => _pageScrollRect.HorizontalPosition,
            value => _pageScrollRect.HorizontalPosition = value, goalValue, skipTween ? 0 : 0.3f, this);
    }

    public void StopPageScrolling() => _t?.Kill();

    public void OnBeginDrag(PointerEvent pointer)
    {
        StopPageScrolling();
        _pointerTimer = Time.RealNow;
        _pageScrollRect.OnBeginDrag(pointer);
        _pointerBeginDrag = _viewPort.ScreenToLocal(pointer.Position);
    }

    public void OnDrag(PointerEvent pointer) => _pageScrollRect.OnDrag(pointer);

    public void OnEndDrag(PointerEvent pointer)
    {
        Vector2 end = _viewPort.ScreenToLocal(pointer.Position);
        _pageScrollRect.OnEndDrag(pointer);
        double seconds = Math.Max(Time.RealNow - _pointerTimer, 0.001); // not 0, also for a drag within one frame
        // Average speed of the whole drag, positive when the finger moves left, towards the next
        // page. 300 units to the left in 0.2 seconds give 1500, which turns one page.
        double speed = (_pointerBeginDrag.X - end.X) / seconds;
        if (Math.Abs(speed) > SwipeSpeed)
        {
            MoveToPage(_pageIndex + Math.Sign(speed), false); // beyond the last page the scroll view springs back by itself
            return;
        }

        // Rounds to the closest page: with 4 pages, position 0.45 gives 1.35 + 0.5 = 1.85, so page
        // 1.
        int nearest = (int)MathF.Floor(_pageScrollRect.HorizontalPosition * (_pageObjects.Length - 1) + 0.5f);
        MoveToPage(Math.Clamp(nearest, 0, _pageObjects.Length - 1), false);
    }

    protected override void OnCreated()
    {
        foreach (LayoutElement page in _pageScrollRect.Content.Object.AllBelow<LayoutElement>())
            page.PreferredWidth = _pagePreferredWidth;
        if (_pageScrollRect.Content.Object.Get<UIRow>() is { } row)
            row.Gap = new Vector2(_pageSpacing, 0);
        for (int i = 0; i < _btnTag.Length; i++)
        {
            // A copy for each button: the lambda would otherwise share i, which equals the button
            // count by the time of a click.
            int page = i;
            _btnTag[i].Click.Add(() => MoveToPage(page, false));
        }
    }

    protected override void OnEnabled() => ShowFirst().Forget($"{this}");

    private async Task ShowFirst()
    {
        await Wait.NextFrame(Disabled); // after one frame the pages have their widths
        MoveToPage(_initPageIndex, true);
    }
}
