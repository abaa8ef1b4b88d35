using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A text that is placed freely on the screen, to explain what is beside it.</summary>
public sealed class UIScreenText : Component
{
    /// <summary>The point of the text that is placed at its position.</summary>
    public enum Anchor
    {
        Top,
        TopRight,
        TopLeft,
        Center,
        Right,
        Left,
        Bottom,
        BottomRight,
        BottomLeft,
    }

    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly float _maxWidth = 800;

    public void Init(SceneObject? parent, Anchor pivot, string text)
    {
        Rect.Pivot = GetAnchorVector(pivot);
        _text.Text = text;
    }

    public static Vector2 GetAnchorVector(Anchor anchor) => anchor switch
    {
        Anchor.Top => new Vector2(0.5f, 1),
        Anchor.TopRight => new Vector2(1, 1),
        Anchor.TopLeft => new Vector2(0, 1),
        Anchor.Center => new Vector2(0.5f, 0.5f),
        Anchor.Right => new Vector2(1, 0.5f),
        Anchor.Left => new Vector2(0, 0.5f),
        Anchor.Bottom => new Vector2(0.5f, 0),
        Anchor.BottomRight => new Vector2(1, 0),
        _ => new Vector2(0, 0),
    };

    /// <param name="width">0 for the widest.</param>
    public void SetWidth(float width) => Rect.Width = width > 0 ? width : _maxWidth;
}
