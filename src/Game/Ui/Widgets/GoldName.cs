using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows the name of a player with the pass in gold, in front of a light of the same length.</summary>
public static class GoldName
{
    private const float Margin = 44;

    public static readonly Colour _COLOR_NAME_GOLD = new(1, 0.91764706f, 0.21568628f);

    /// <param name="light">The light, placed at the left end of the name.</param>
    public static void Show(UIText name, SceneObject? light, bool hasPass)
    {
        name.Colour = hasPass ? _COLOR_NAME_GOLD : Colour.White;
        light?.SetActive(hasPass);
        if (hasPass && light != null)
            light.Rect.Size = new Vector2(name.Layout.Size.X + 2 * Margin, light.Rect.Size.Y);
    }
}
