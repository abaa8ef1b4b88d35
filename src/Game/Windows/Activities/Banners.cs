using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Fills a carousel with banners and lets it leaf on. A finger on one of them holds it.</summary>
/// <param name="banner">Copied; it stands outside of the carousel, which counts whatever is in it.</param>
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
            PointerDownUpForwarder forwarder = GameTools.GetAddComponent<PointerDownUpForwarder>(copy.GetBelow<UIButton>(includeInactive: true)!);
            forwarder.onPointerDown.Add(_ => pages.OnUserStartControl());
            forwarder.onPointerUp.Add(_ => pages.OnUserStopControl());
            _made.Add(made);
        }

        await Wait.NextFrame(carousel.Destroyed); // what is gone is out of the row then
        return _made;
    }

    /// <summary>A tap on a banner that peeks in at the side only fetches it.</summary>
    /// <returns>False for the one in the middle.</returns>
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
        carousel.CurCenterChildIndex = 0;
        pages.RestartAutoScroll();
    }
}
