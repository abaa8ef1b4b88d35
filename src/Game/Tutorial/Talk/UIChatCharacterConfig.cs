using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Tells how wide a portrait is, so that it stands as far from the screen's edge as the others.</summary>
public sealed class UIChatCharacterConfig : Component
{
    [FromTemplate(Optional = true)] private RectTransform? target = null;

    public float Width => (target ??= Rect).Width;
}
