using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An illustrated guide with several pages. Each guide has a template of its own, named like its window.</summary>
public sealed class UIPageGuideBrowserWindow : UIGenericWindow
{
    /// <summary>Each object below it is a page. Its template gives it the alpha from which it fades in at first.</summary>
    [FromTemplate] private readonly SceneObject _pageRoot = null!;

    [FromTemplate] private readonly float _animateTime = 0.25f;
    [FromTemplate] private readonly SceneObject _prevBtn = null!;
    [FromTemplate] private readonly SceneObject _nextBtn = null!;

    private int _currentPageIndex = -1;
    private Tween? _hideTween;
    private Tween? _showTween;

    [BoundInTemplate]
    public void OnPrev() => ShowPage(_currentPageIndex - 1);

    [BoundInTemplate]
    public void OnNext() => ShowPage(_currentPageIndex + 1);

    [BoundInTemplate]
    public Task OnClose() => Close();

    /// <summary>Shows a page; an index without one shows the nearest.</summary>
    public void ShowPage(int index)
    {
        index = Math.Clamp(index, 0, _pageRoot.Children.Count - 1);
        if (index == _currentPageIndex)
            return;
        _hideTween?.Complete(); // so that quick taps never show more than two pages at once
        _showTween?.Complete();
        _nextBtn.SetActive(index < _pageRoot.Children.Count - 1);
        _prevBtn.SetActive(index > 0);
        if (_currentPageIndex >= 0)
        {
            SceneObject old = _pageRoot.Children[_currentPageIndex];
            _hideTween = old.GetOrAdd<CanvasGroup>().FadeTo(0, _animateTime).Unscaled().OnComplete(() => old.SetActive(false));
        }

        _currentPageIndex = index;
        SceneObject page = _pageRoot.Children[index];
        page.SetActive(true);
        _showTween = page.GetOrAdd<CanvasGroup>().FadeTo(1, _animateTime).Unscaled();
    }

    protected override void OnWindowAwake()
    {
        foreach (SceneObject page in _pageRoot.Children)
            page.SetActive(page.SiblingIndex == 0); // the first page is active, so that its pictures are loaded before the window is shown
        _prevBtn.SetActive(false);
        _nextBtn.SetActive(false);
    }

    protected override void OnOpening() => ShowPage(0);
}
