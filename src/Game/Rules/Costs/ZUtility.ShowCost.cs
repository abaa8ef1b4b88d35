using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>What is short, on dark ground and on paper.</summary>
    private static readonly Colour Short = new(1, 0.48235294f, 0.48235294f), ShortOnPaper = Colour.Parse("#B5402C");

    /// <summary>
    /// The one look of a price, wherever it stands: red when the player is short of it, and then the button below it is grey.
    /// That button still takes a tap, which leads to more.
    /// </summary>
    public static void ShowCost(UIText text, long cost, bool enough) => ShowCost(text, NumberTexts.Grouped[cost], enough);

    /// <param name="cost">As it is written where it isn't a number alone: "-  300", "2 / 9".</param>
    public static void ShowCost(UIText text, string cost, bool enough)
    {
        text.Text = cost;
        UIButton? button = text.Object.GetInParents<UIButton>();
        if (button?.DisabledSprite == null)
            button = null; // a card or a whole window that takes taps, too
        button?.LooksDisabled = !enough;
        bool isOnPaper = button == null && text.Colour is var ink && ink.R + ink.G + ink.B < 1.5f;
        text.Warning = enough ? null : isOnPaper ? ShortOnPaper : Short;
    }
}
