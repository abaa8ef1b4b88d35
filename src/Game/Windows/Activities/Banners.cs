using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Fills a carousel with banners and lets it change them by itself. A finger on a banner stops it.</summary>
/// <param name="banner">Copied for each banner. It must not be in the carousel, which counts all its children.</param>
internal sealed class Banners<T>(ScrollRectCenterOnChild carousel, ScrollRectPageInfo pages, SceneObject row, T banner) where T : Component
{
    private readonly List<T> _made = [];

    public async Task<IReadOnlyList<T>> Make(int count)
    {
        while (_made.Count > count)
        {
            _made[^1].Object.Destroy();
            _made.RemoveAt(_made.Count - 1);
        }

        while (_made.Count < count)
        {
            SceneObject copy = banner.Object.Copy(row);
            copy.SetActive(true);
            var made = copy.Get<T>()!;
            PointerDownUpForwarder forwarder =
                GameTools.GetAddComponent<PointerDownUpForwarder>(copy.GetBelow<UIButton>(includeInactive: true)!);
            forwarder.onPointerDown.Add(_ => pages.OnUserStartControl());
            forwarder.onPointerUp.Add(_ => pages.OnUserStopControl());
            _made.Add(made);
        }

        await Wait.NextFrame(carousel.Destroyed); // after one frame the removed banners are gone from the row
        return _made;
    }

    /// <summary>Scrolls a banner from the side to the middle.</summary>
    /// <returns>False when it is in the middle already.</returns>
    public bool BringForward(T banner)
    {
        int index = _made.IndexOf(banner);
        if (index == carousel.CurCenterChildIndex)
            return false;
        carousel.CurCenterChildIndex = index;
        return true;
    }

    public void Begin()
    {
        carousel.CollectChildren();
        pages.CollectPageInfo();
        carousel.BeginAt(0);
        pages.RestartAutoScroll();
    }
}
