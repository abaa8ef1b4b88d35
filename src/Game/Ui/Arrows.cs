using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>The two arrows to the neighbours in a row. They keep their places under the finger; where nobody lies beyond, one sleeps.</summary>
public static class Arrows
{
    public static void Show(UIButton previous, UIButton next, int index, int count) =>
        (previous.Interactable, next.Interactable) = (index > 0, index + 1 < count);
}
