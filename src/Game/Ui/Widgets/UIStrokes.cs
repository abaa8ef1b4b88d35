using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// The slanted strokes at the left of a button. They are hidden when the icon or the text is too near, which depends on the language.
/// </summary>
public sealed class UIStrokes : UIImage
{
    private const float Gap = 10;

    private bool IsCrowded
    {
        get
        {
            float end = Rect.LocalPosition.X + Rect.Area.Max.X + Gap;
            IReadOnlyList<SceneObject> besides = Object.Parent!.Children;
            for (int i = 0; i < besides.Count; i++)
                if (besides[i].Get<UIRow>() != null && StartOf(besides[i]) < end)
                    return true;
            return false;
        }
    }

    /// <summary>Left edge of the first visible element in a row.</summary>
    private static float StartOf(SceneObject row)
    {
        for (int i = 0; i < row.Children.Count; i++)
            if (row.Children[i].ActiveSelf)
                return row.Rect.LocalPosition.X + row.Children[i].Rect.LocalPosition.X + row.Children[i].Rect.Area.Min.X;
        return float.PositiveInfinity;
    }

    protected override void Draw(UiPainter painter)
    {
        if (!IsCrowded)
            base.Draw(painter);
    }
}
