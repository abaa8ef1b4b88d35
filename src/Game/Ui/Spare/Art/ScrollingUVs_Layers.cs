using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Scrolls the picture in its object's image without end, like clouds.</summary>
public sealed class ScrollingUVs_Layers : Component, ILateUpdateHandler
{
    /// <summary>Speed in pictures a second.</summary>
    [FromTemplate] private readonly Vector2 uvAnimationRate = Vector2.UnitX;

    [FromTemplate] private Vector2 uvOffset = Vector2.Zero;

    public void OnLateUpdateManaged()
    {
        uvOffset += uvAnimationRate * Time.Delta;
        if (Get<UIImage>() is { } image)
            image.TilingOffset = uvOffset;
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
