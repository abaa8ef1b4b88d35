using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets the pages of a window take turns: one is seen, and its tab is lit.</summary>
public sealed class PageTurns
{
    private readonly IReadOnlyList<UIPageBase> _pages;
    private readonly bool _lastTapCounts;
    private int _round; // a turn that was under way at a reset ends there
    private int _wanted = -1;

    /// <param name="lastTapCounts">What becomes of a tap that comes while a page turns: it is next, or it is dropped.</param>
    public PageTurns(IReadOnlyList<UIPageBase> pages, bool lastTapCounts = false)
    {
        (_pages, _lastTapCounts) = (pages, lastTapCounts);
        for (int i = 0; i < pages.Count; i++)
        {
            int index = i;
            pages[i].SetTabButtonOnClickAction(() => MoveTo(index).Forget());
        }
    }

    /// <summary>That of the page that is seen or on its way; -1 for none.</summary>
    public int Index { get; private set; } = -1;

    public bool IsChanging { get; private set; }

    /// <summary>Called with each page before it comes in.</summary>
    public Action<int>? Turned { get; init; }

    /// <summary>Hides all of them at once. To be called each time the window opens.</summary>
    public void Reset()
    {
        _round++;
        Index = _wanted = -1;
        IsChanging = false;
        foreach (UIPageBase page in _pages)
        {
            page.HideForcibly();
            page.SetTabButtonActive(false);
        }
    }

    /// <param name="again">Whether a page that is seen already leaves and comes in again.</param>
    public async Task MoveTo(int index, bool again = false)
    {
        if (IsChanging && _lastTapCounts)
            _wanted = index;
        if (IsChanging || index == Index && !again)
            return;
        int round = _round, left = Index;
        IsChanging = true;
        try
        {
            if (left >= 0)
                _pages[left].SetTabButtonActive(false);
            _pages[index].SetTabButtonActive(true);
            Turned?.Invoke(index);
            if (left >= 0)
                await _pages[left].Hide();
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
}
