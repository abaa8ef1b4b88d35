using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// A scroll view over any number of equally large items that has objects only for the visible ones. Items stand in
/// groups: rows of a view that scrolls up and down, columns of one that scrolls sideways.
/// </summary>
public abstract partial class RecyclingView : UIScrollView
{
    private readonly List<GroupViewsHolder> _shown = []; // in the order of their items
    private readonly Stack<GroupViewsHolder> _spare = new();
    private RectTransform? _content;
    private Vector2 _cell;
    private int _perGroup = 1;
    private (Vector2 Cell, int PerGroup) _madeFor; // cell size and cells per group for which the present groups were laid out
    private int _sizeVersion;

    /// <summary>Made by the view itself.</summary>
    [FromTemplate(Optional = true)]
    public override RectTransform Content
    {
        get => _content ??= MakeContent();
        set => _content = value;
    }

    /// <summary>True once the view knows its size. From then on items may be set, also while it is hidden.</summary>
    public bool IsInitialized { get; private set; }

    public int ItemsCount { get; private set; }

    /// <summary>How many items have objects now.</summary>
    public int VisibleItemsCount
    {
        get
        {
            int count = 0;
            for (int i = 0; i < _shown.Count; i++)
                count += ShownIn(_shown[i]);
            return count;
        }
    }

    /// <summary>Length of one group with the gap after it, along the way the view scrolls.</summary>
    public float GroupStep => _cell.Along(Axis) + Settings.Gap.Along(Axis);

    /// <summary>Size of one item, without the gap after it.</summary>
    public Vector2 ItemSize => _cell;

    protected abstract ListParams Settings { get; }

    /// <summary>0 for a view that scrolls sideways.</summary>
    protected int Axis => Vertical ? 1 : 0;

    private int GroupsCount => (ItemsCount + _perGroup - 1) / _perGroup;

    /// <summary>The list has that many items now. All that are seen are bound anew; the place is kept as far as it still exists.</summary>
    public void ResetItems(int count)
    {
        ItemsCount = Math.Max(count, 0);
        if (!IsInitialized)
            return;
        StopMovement();
        Measure();
        RecycleAll();
        if (Ends != ScrollEnds.Free)
            Offset = Math.Clamp(Offset, 0, Math.Max(Hidden(Axis), 0));
        Show();
    }

    /// <summary>Binds the visible items again.</summary>
    public void Refresh()
    {
        for (int i = 0; i < _shown.Count; i++)
            Bind(_shown[i], _shown[i].ItemIndex);
    }

    /// <summary>The visible item at that place among the visible ones.</summary>
    public CellViewsHolder? VisibleAt(int place)
    {
        foreach (GroupViewsHolder group in _shown)
        {
            int count = ShownIn(group);
            if (place < count)
                return place < 0 ? null : group.Cells[place];
            place -= count;
        }

        return null;
    }

    /// <summary>The objects of an item, if it is visible.</summary>
    public CellViewsHolder? FindVisible(int item)
    {
        foreach (GroupViewsHolder group in _shown)
            if (item / _perGroup == group.ItemIndex && item >= 0 && item < ItemsCount)
                return group.Cells[item % _perGroup];
        return null;
    }

    public override void LateUpdate()
    {
        if (Rect.Size is { X: > 0, Y: > 0 } && (!IsInitialized || _sizeVersion != Rect.SizeVersion))
        {
            bool first = !IsInitialized;
            _sizeVersion = Rect.SizeVersion;
            IsInitialized = true;
            float offset = first ? 0 : Offset;
            Measure();
            RecycleAll();
            Offset = offset;
            Show();
            if (first)
            {
                PlaceSamples();
                OnInitialized();
            }
        }

        base.LateUpdate();
    }

    /// <summary>From the content's start to the window's, along the way the view scrolls.</summary>
    public float Offset
    {
        get => Axis == 1 ? Content.AnchoredPosition.Y : -Content.AnchoredPosition.X;
        set => Move(Axis == 1 ? new Vector2(Content.AnchoredPosition.X, value) : new Vector2(-value, Content.AnchoredPosition.Y));
    }

    /// <summary>The view knows its size from now on.</summary>
    protected virtual void OnInitialized() { }

    protected virtual CellViewsHolder CreateCell() => new();

    /// <summary>Shows an item in the cell's objects.</summary>
    protected abstract void BindCell(CellViewsHolder cell);

    /// <summary>Called when a group was given other items to show.</summary>
    protected virtual void UpdateViewsHolder(GroupViewsHolder group) { }

    protected override void OnMoved() => Show();

    private RectTransform MakeContent()
    {
        RectTransform rect = SceneObject.CreateUi("Content", Viewport!.Object).Rect;
        // Hangs on the upper left corner: the offset is then its position.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0, 1);
        rect.AnchoredPosition = Vector2.Zero;
        return rect;
    }

    private float StartOf(int group) => (Axis == 1 ? Settings.Padding.W : Settings.Padding.X) + group * GroupStep;

    private void Measure()
    {
        ListParams settings = Settings;
        Vector2 view = Viewport!.Size, own = settings.Item?.Rect.Size ?? new Vector2(128);
        _cell = new Vector2(settings.ItemSize.X > 0 ? settings.ItemSize.X : own.X, settings.ItemSize.Y > 0 ? settings.ItemSize.Y : own.Y);
        int across = 1 - Axis;
        float room = view.Along(across) - (across == 0 ? settings.Padding.X + settings.Padding.Z : settings.Padding.Y + settings.Padding.W);
        if (settings is GridParams grid)
            _perGroup = grid.PerGroup > 0 ? grid.PerGroup
                : Math.Max(1, (int)((room + grid.Gap.Along(across) + 0.01f) / (_cell.Along(across) + grid.Gap.Along(across))));
        else
            _cell = _cell.With(across, room); // a list's items are as wide as the list
        int groups = GroupsCount;
        float length = (Axis == 1 ? settings.Padding.Y + settings.Padding.W : settings.Padding.X + settings.Padding.Z)
            + (groups > 0 ? groups * GroupStep - settings.Gap.Along(Axis) : 0);
        Content.Size = view.With(Axis, length);
    }

    /// <summary>Gives every group that is seen its objects, and takes them from those that no longer are.</summary>
    private void Show()
    {
        if (!IsInitialized)
            return;
        float step = GroupStep, start = Offset - StartOf(0);
        int first = Math.Max(0, (int)MathF.Floor((start - EdgeMargin) / step)),
            last = Math.Min(GroupsCount - 1, (int)MathF.Floor((start + Viewport!.Size.Along(Axis) + EdgeMargin) / step));
        for (int i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].ItemIndex < first || _shown[i].ItemIndex > last)
            {
                Recycle(_shown[i]);
                _shown.RemoveAt(i);
            }

        for (int index = first; index <= last; index++)
        {
            int place = index - first;
            if (place < _shown.Count && _shown[place].ItemIndex == index)
                continue;
            GroupViewsHolder group = _spare.Count > 0 ? _spare.Pop() : CreateGroup();
            _shown.Insert(place, group);
            Bind(group, index);
        }
    }

    private void RecycleAll()
    {
        foreach (GroupViewsHolder group in _shown)
            Recycle(group);
        _shown.Clear();
        if (_madeFor == (_cell, _perGroup))
            return;
        // Another width has changed the cells, or how many a group has.
        foreach (GroupViewsHolder group in _spare)
            group.Root.Destroy();
        _spare.Clear();
        _madeFor = (_cell, _perGroup);
    }

    private void Recycle(GroupViewsHolder group)
    {
        group.ItemIndex = -1;
        group.Root.SetActive(false);
        _spare.Push(group);
    }

    private GroupViewsHolder CreateGroup()
    {
        SceneObject root = SceneObject.CreateUi("Group", Content.Object);
        root.Rect.AnchorMin = root.Rect.AnchorMax = root.Rect.Pivot = new Vector2(0, 1);
        var group = new GroupViewsHolder { Root = root };
        for (int i = 0; i < _perGroup; i++)
        {
            CellViewsHolder cell = CreateCell();
            cell.Root = Settings.ItemTemplate?.Instantiate(root) ?? Settings.Item?.Copy(root)
                ?? throw new InvalidOperationException($"{this} has no item to copy");
            RectTransform rect = cell.Root.Rect;
            rect.AnchorMin = rect.AnchorMax = new Vector2(0, 1);
            rect.Size = _cell;
            float across = i * (_cell.Along(1 - Axis) + Settings.Gap.Along(1 - Axis));
            rect.AnchoredPosition = new Vector2(0, -_cell.Y) + _cell * rect.Pivot
                + (Axis == 1 ? new Vector2(across, 0) : new Vector2(0, -across));
            cell.CollectViews();
            group.Cells.Add(cell);
        }

        return group;
    }

    private void Bind(GroupViewsHolder group, int index)
    {
        group.ItemIndex = index;
        float along = StartOf(index);
        group.Root.Rect.AnchoredPosition = Axis == 1 ? new Vector2(Settings.Padding.X, -along) : new Vector2(along, -Settings.Padding.W);
        group.Root.SetActive(true);
        UpdateViewsHolder(group);
        for (int i = 0; i < group.Cells.Count; i++)
        {
            CellViewsHolder cell = group.Cells[i];
            int item = index * _perGroup + i;
            cell.ItemIndex = item < ItemsCount ? item : -1;
            cell.Root.SetActive(item < ItemsCount);
            if (item < ItemsCount)
                BindCell(cell);
        }
    }

    private int ShownIn(GroupViewsHolder group) => Math.Min(_perGroup, ItemsCount - group.ItemIndex * _perGroup);
}
