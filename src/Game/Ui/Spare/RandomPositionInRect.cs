using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Puts its element at a random point of its own rectangle, once.</summary>
public sealed class RandomPositionInRect : Component
{
    protected override void OnCreated()
    {
        Vector2 size = Rect.Size;
        Rect.AnchoredPosition = size * 0.5f - new Vector2(Draw(size.X), Draw(size.Y));
        DestroyComponent();
    }

    private static float Draw(float most) => 1 + Random.Shared.NextSingle() * (most - 1);
}
