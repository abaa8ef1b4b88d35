using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Turns the scroll view on the same object into a carousel that always stops with one child in the middle. View and content must be
/// anchored at their upper left corner.
/// </summary>
public sealed class ScrollRectCenterOnChild : Component, IUpdateHandler, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>Distance in screen units at which the movement ends.</summary>
    private const float Arrived = 0.01f;

    private readonly List<float> _childrenPos = [];
    private readonly WheelSteps _wheel = new();
    private UIScrollView? _scrollView;
    private ScrollEnds _movementType;
    private RectTransform? _content;
    private bool _isCentering;
    private float _targetPos;
    private float _position; // the content's, in the last frame
    private int _curCenterChildIndex;
    private bool _inited;
    private bool _dragged;

    [FromTemplate]
    public ScrollDir Dir { get; set; }

    /// <summary>Speed of the movement to the middle.</summary>
    [FromTemplate]
    public float MoveToCenterSpeed { get; set; } = 10;

    [FromTemplate]
    public OrreryEventInt OnCurChildChanged { get; } = new();

    [FromTemplate]
    public TemplateEvent OnScrollBeginDrag { get; } = new();

    [FromTemplate]
    public TemplateEvent OnScrollEndDrag { get; } = new();

    /// <summary>
    /// Index of the child in the middle. Setting it scrolls there; the first time the event is raised even if it stays the same.
    /// </summary>
    public int CurCenterChildIndex
    {
        get => _curCenterChildIndex;
        set
        {
            if (_inited && value == _curCenterChildIndex)
                return;
            _curCenterChildIndex = Math.Max(Math.Min(value, ChildCount - 1), 0);
            OnCurChildChanged.Raise(_curCenterChildIndex);
            _inited = true;
            if (_curCenterChildIndex >= _childrenPos.Count)
                return; // the children aren't measured yet
            _targetPos = _childrenPos[_curCenterChildIndex];
            _isCentering = true;
        }
    }

    public SceneObject? CurCenterChildItem => _curCenterChildIndex < ChildCount ? _content!.Object.Children[_curCenterChildIndex] : null;

    public int ChildCount => _content?.Object.Children.Count ?? 0;

    private int Axis => (int)Dir;

    /// <summary>Measures the children. Call it after each change of them.</summary>
    public void CollectChildren()
    {
        if (_content?.Object.Get<UILayoutGroup>() is not { } group)
        {
            Log.Error($"{Object.Path}: the carousel's content has no layout group");
            return;
        }

        if (ChildCount == 0)
            return;
        _childrenPos.Clear();
        Vector2 view = _scrollView!.Rect.Size;
        // The content moves left or up to show later children.
        float sign = Dir == ScrollDir.Horizontal ? -1 : 1, gap = group.Gap.Along(Axis);
        Func<int, float>? size = (Dir, group) switch
        {
            (ScrollDir.Horizontal, UIRow) => GetChildItemWidth,
            (ScrollDir.Vertical, UIColumn) => GetChildItemHeight,
            (_, UICells cells) => _ => cells.Cell.Along(Axis),
            _ => null,
        };
        if (size == null)
        {
            Log.Error($"{Object.Path}: the carousel scrolls {Dir}, but its content is a {group.GetType().Name}");
            return;
        }

        float place = sign * (size(0) - view.Along(Axis)) / 2;
        _childrenPos.Add(place);
        for (int i = 1; i < ChildCount; i++)
        {
            place += sign * (gap + size(i) / 2 + size(i - 1) / 2);
            _childrenPos.Add(place);
        }
    }

    [BoundInTemplate]
    public void GoNext() => CurCenterChildIndex++;

    [BoundInTemplate]
    public void GoPrev() => CurCenterChildIndex--;

    public void GoChild(int index) => CurCenterChildIndex = index;

    /// <summary>Begins with a child in the middle. Without this a window would open with the last child and slide to the new one.</summary>
    public void BeginAt(int index)
    {
        CurCenterChildIndex = index;
        if (_curCenterChildIndex >= _childrenPos.Count)
            return; // the children aren't measured yet
        _targetPos = _childrenPos[_curCenterChildIndex];
        _content!.LocalPosition = _content.LocalPosition.With(Axis, _targetPos);
    }

    /// <summary>Shows a child without an animation.</summary>
    public void SetNormalizedPosition(int currentCenterChildIndex)
    {
        int count = _childrenPos.Count;
        if (count == 0)
            return;
        float position = count == 1 ? 0 : currentCenterChildIndex / (count - 1f);
        if (Dir == ScrollDir.Vertical)
            _scrollView!.VerticalPosition = position;
        else
            _scrollView!.HorizontalPosition = position;
    }

    /// <param name="index">Index of the child; -1 when none was measured.</param>
    public float FindClosestChildPos(float currentPos, out int index)
    {
        float closest = 0;
        index = -1;
        for (int i = 0; i < _childrenPos.Count; i++)
            if (index < 0 || MathF.Abs(_childrenPos[i] - currentPos) < MathF.Abs(closest - currentPos))
            {
                closest = _childrenPos[i];
                index = i;
            }

        return closest;
    }

    public float GetChildItemWidth(int index) => _content!.Object.Children[index].Rect.SizeDelta.X;

    public float GetChildItemHeight(int index) => _content!.Object.Children[index].Rect.SizeDelta.Y;

    public void OnUpdateManaged()
    {
        _position = _content!.LocalPosition.Along(Axis);
        if (!_isCentering)
            return;
        _position = float.Lerp(_position, _targetPos, MathF.Min(MoveToCenterSpeed * Time.Delta, 1));
        _content.LocalPosition = _content.LocalPosition.With(Axis, _position);
        _isCentering = MathF.Abs(_position - _targetPos) >= Arrived;
    }

    public void OnEndDrag(PointerEvent pointer) => EndDrag();

    public void OnBeginDrag(PointerEvent pointer)
    {
        // The scroll view may have passed a drag across its direction on to a list around it.
        if (_scrollView == null || pointer.Dragged != Object)
            return;
        _dragged = true;
        _scrollView.Ends = _movementType;
        _isCentering = false;
        OnScrollBeginDrag.Raise();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!_dragged)
            return;
        _targetPos = FindClosestChildPos(_content!.LocalPosition.Along(Axis), out int index);
        if (index < 0 || index == _curCenterChildIndex)
            return;
        _curCenterChildIndex = index;
        OnCurChildChanged.Raise(index);
    }

    /// <summary>The wheel goes on by one child. The scroll view has already moved the content, and would leave it between two.</summary>
    public void OnScroll(PointerEvent pointer)
    {
        _content!.LocalPosition = _content.LocalPosition.With(Axis, _position);
        if (_wheel.Take(pointer) is not 0 and var step)
            GoChild(_curCenterChildIndex + step);
    }

    protected override void OnCreated()
    {
        _scrollView = Get<UIScrollView>();
        if (_scrollView == null)
        {
            Log.Error($"{Object.Path}: the carousel has no scroll view");
            return;
        }

        _content = _scrollView.Content;
        _movementType = _scrollView.Ends;
        _scrollView.Ends = ScrollEnds.Free;
        if (ChildCount > 0)
            CollectChildren();
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled()
    {
        UpdateManager.Remove(this);
        EndDrag(); // the window can close under the finger
    }

    private void EndDrag()
    {
        if (!_dragged)
            return;
        _dragged = false;
        _scrollView!.Ends = ScrollEnds.Free;
        _scrollView.Velocity = Vector2.Zero;
        _targetPos = FindClosestChildPos(_content!.LocalPosition.Along(Axis), out int index);
        if (index >= 0)
        {
            CurCenterChildIndex = index;
            _isCentering = true;
        }

        OnScrollEndDrag.Raise();
    }
}
