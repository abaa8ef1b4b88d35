using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// The two arrows to the previous and the next item of a row. At the row's end one is disabled but stays visible, so that the other keeps
/// its place.
/// </summary>
public static class Arrows
{
    public static void Show(UIButton previous, UIButton next, int index, int count)
    {
        previous.Interactable = index > 0;
        next.Interactable = index + 1 < count;
    }
}
