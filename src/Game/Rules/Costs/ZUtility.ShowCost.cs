using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Colours of a price that the player can't pay, on dark ground and on paper.</summary>
    private static readonly Colour _short = new(1, 0.48235294f, 0.48235294f), _shortOnPaper = Colour.Parse("#B5402C");

    /// <summary>
    /// Shows a price in the same way everywhere: red when the player can't pay it, with the button below it grey. The button still takes
    /// taps, which lead to the shop or to an explanation.
    /// </summary>
    public static void ShowCost(UIText text, long cost, bool enough) => ShowCost(text, NumberTexts.Grouped[cost], enough);

    /// <param name="cost">The price as text, where it isn't only a number: "-  300", "2 / 9".</param>
    public static void ShowCost(UIText text, string cost, bool enough)
    {
        text.Text = cost;
        UIButton? button = text.Object.GetInParents<UIButton>();
        if (button?.DisabledSprite == null)
            button = null; // the price is on a card or window that takes taps as well
        button?.LooksDisabled = !enough;
        bool isOnPaper = button == null && text.Colour is var ink && ink.R + ink.G + ink.B < 1.5f;
        text.Warning = enough ? null : isOnPaper ? _shortOnPaper : _short;
    }
}
