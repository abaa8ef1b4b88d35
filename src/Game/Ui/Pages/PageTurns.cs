using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Switches between the pages of a window: shows one and highlights its tab.</summary>
public sealed class PageTurns
{
    /// <summary>
    /// Seconds from one turn to the next. Each can darken the window for a moment, and more than three flashes a second are a danger to
    /// players with photosensitive epilepsy.
    /// </summary>
    private const float BetweenTurns = 0.45f;

    private readonly IReadOnlyList<UIPageBase> _pages;
    private int _round; // counts the resets: a change that was running before one stops
    private int _wanted = -1;
    private double _turnedAt = double.NegativeInfinity;

    public PageTurns(IReadOnlyList<UIPageBase> pages)
    {
        _pages = pages;
        for (int i = 0; i < pages.Count; i++)
        {
            int index = i;
            pages[i].SetTabButtonOnClickAction(() => MoveTo(index).Forget());
        }
    }

    /// <summary>Index of the current page, or of the one that is coming in; -1 for none.</summary>
    public int Index { get; private set; } = -1;

    public bool IsChanging { get; private set; }

    /// <summary>Called with the index of each page before it comes in.</summary>
    public Action<int>? Turned { get; init; }

    /// <summary>Hides all pages at once. Call it each time the window opens.</summary>
    public void Reset()
    {
        _round++;
        Index = _wanted = -1;
        IsChanging = false;
        foreach (UIPageBase page in _pages)
            page.HideForcibly();
        Highlight(-1);
    }

    /// <summary>Shows a page. During a change the last call counts: its tab is highlighted at once, and the page follows.</summary>
    /// <param name="again">True to let the current page leave and come in again.</param>
    public async Task MoveTo(int index, bool again = false)
    {
        if (IsChanging)
        {
            _wanted = index;
            Highlight(index);
            return;
        }

        if (index == Index && !again)
            return;
        int round = _round, left = Index;
        IsChanging = true;
        try
        {
            Highlight(index);
            Turned?.Invoke(index);
            if (left >= 0)
            {
                await Wait.RealSeconds(_turnedAt + BetweenTurns - Time.RealNow, _pages[left].Destroyed);
                if (round != _round)
                    return;
                _turnedAt = Time.RealNow;
                await _pages[left].Hide();
            }

            if (round != _round)
                return;
            Index = index;
            await _pages[index].Show();
        }
        finally
        {
            if (round == _round)
                IsChanging = false;
        }

        if (round == _round && _wanted is >= 0 and var next)
        {
            _wanted = -1;
            await MoveTo(next);
        }
    }

    private void Highlight(int index)
    {
        for (int i = 0; i < _pages.Count; i++)
            _pages[i].SetTabButtonActive(i == index);
    }
}
