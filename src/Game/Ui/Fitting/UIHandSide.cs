using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>
/// Mirrors an element in its parent for left-handed players. Templates place it for the right hand. Rows and texts begin at the other end,
/// too.
/// </summary>
public sealed class UIHandSide : Component
{
    public static bool IsLeft => ZOptionSetting.Instance.Handed == ZOptionSetting.HANDED.LEFT_HANDED;

    protected override void OnCreated()
    {
        if (!IsLeft)
            return;
        RectTransform rect = Rect;
        float from = rect.AnchorMin.X, to = rect.AnchorMax.X;
        Vector2 position = rect.AnchoredPosition, size = rect.SizeDelta;
        rect.AnchorMin = new Vector2(1 - to, rect.AnchorMin.Y);
        rect.AnchorMax = new Vector2(1 - from, rect.AnchorMax.Y);
        rect.Pivot = new Vector2(1 - rect.Pivot.X, rect.Pivot.Y);
        rect.SizeDelta = size;
        rect.AnchoredPosition = position with { X = -position.X };

        if (Object.Get<UIText>() is { } text)
            text.Align = Mirror(text.Align);
        if (Object.Get<UIRow>() is not { } row)
            return;
        row.Align = Mirror(row.Align);
        foreach (SceneObject child in Object.Children.ToArray())
            child.SiblingIndex = 0;
    }

    private static Align Mirror(Align align) => Align.Right - align + Align.Left;
}
