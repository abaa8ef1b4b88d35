using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Windows;

internal static class BondBars
{
    /// <summary>Shows a glow, which lies in the middle of the bar, where the filled part ends.</summary>
    public static void ShowTip(this UIImage bar, SceneObject glow)
    {
        glow.SetActive(true);
        glow.Rect.AnchoredPosition = new Vector2((bar.FillAmount - 0.5f) * bar.Rect.Width, 0);
    }
}
