using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>Dots for the children of a carousel. The carousel goes on by itself while the player doesn't touch it.</summary>
public sealed class ScrollRectPageInfo : Component
{
    [FromTemplate] private readonly ScrollRectCenterOnChild _centerOnChild = null!;

    /// <summary>Parent of the dots; null to put them beside the first.</summary>
    [FromTemplate(Optional = true)] private SceneObject? _imageParent = null;

    [FromTemplate] private readonly UIImage _pagingImage = null!;

    /// <summary>Pictures of a dot: normal, and for the current page.</summary>
    [FromTemplate] private readonly AssetReferenceSprite[] _spAddr = null!;

    /// <summary>Seconds of game time for each child; 0 to stay at one.</summary>
    [FromTemplate] private readonly float _autoScrollDuration = 5;

    private readonly List<UIImage> _created = [];
    private Sprite?[] _sp = [];
    private Task? _inited;
    private bool _dragging;
    private CancellationTokenSource? _autoScroll;

    public Task Init() => _inited ??= Load();

    /// <summary>Creates as many dots as there are pages.</summary>
    public async Task PrepareItems(int length)
    {
        await Init();
        while (_created.Count < length && !IsDestroyed)
        {
            SceneObject copy = _pagingImage.Object.Copy(_imageParent);
            UIImage dot = copy.Get<UIImage>()!;
            int index = _created.Count;
            copy.Get<UIButton>()?.Click.Add(() => _centerOnChild.CurCenterChildIndex = index);
            _created.Add(dot);
            copy.SetActive(true);
            dot.Sprite = _sp[0];
        }

        for (int i = _created.Count - 1; i >= length; i--)
        {
            _created[i].Object.Destroy();
            _created.RemoveAt(i);
        }
    }

    /// <summary>Matches the dots to the carousel's children.</summary>
    public void CollectPageInfo() => Collect().Forget();

    public void UpdatePage(int index)
    {
        for (int i = 0; i < _created.Count; i++)
            _created[i].OverrideSprite = i == index ? _sp[1] : null;
    }

    /// <summary>Starts the time of the current child again.</summary>
    public void RestartAutoScroll()
    {
        if (_autoScrollDuration <= 0 || _centerOnChild.ChildCount <= 1)
            return;
        StopAutoScroll();
        _autoScroll = CancellationTokenSource.CreateLinkedTokenSource(Destroyed);
        Advance(_autoScroll.Token).Forget();
    }

    public void ScrollToNext() =>
        _centerOnChild.CurCenterChildIndex =
            _centerOnChild.CurCenterChildIndex + 1 >= _centerOnChild.ChildCount ? 0 : _centerOnChild.CurCenterChildIndex + 1;

    public void OnUserStartControl() => StopAutoScroll();

    public void OnUserStopControl()
    {
        if (!_dragging)
            RestartAutoScroll();
    }

    public void OnBeginDrag() => _dragging = true;

    public void OnEndDrag()
    {
        _dragging = false;
        RestartAutoScroll();
    }

    protected override void OnDestroyed()
    {
        _centerOnChild.OnCurChildChanged.Remove(UpdatePage);
        _centerOnChild.OnScrollBeginDrag.Remove(OnBeginDrag);
        _centerOnChild.OnScrollEndDrag.Remove(OnEndDrag);
    }

    private async Task Load()
    {
        _sp = new Sprite?[_spAddr.Length];
        for (int i = 0; i < _sp.Length; i++)
            _sp[i] = await ZUtility.GetCachedSprite(_spAddr[i]);
        _imageParent ??= _pagingImage.Object.Parent;
        _centerOnChild.OnCurChildChanged.Add(UpdatePage);
        _centerOnChild.OnScrollBeginDrag.Add(OnBeginDrag);
        _centerOnChild.OnScrollEndDrag.Add(OnEndDrag);
    }

    private async Task Collect()
    {
        if (_centerOnChild.ChildCount > 0)
        {
            await PrepareItems(_centerOnChild.ChildCount);
            UpdatePage(_centerOnChild.CurCenterChildIndex);
        }

        RestartAutoScroll();
    }

    private void StopAutoScroll()
    {
        _autoScroll?.Cancel();
        _autoScroll = null;
    }

    private async Task Advance(CancellationToken token)
    {
        while (true)
        {
            await Wait.Seconds(_autoScrollDuration, token);
            // Pauses while the mouse is over it: the player may be about to click the current child.
            if (!_centerOnChild.Rect.Contains(Pointers.Position))
                ScrollToNext();
        }
    }
}
