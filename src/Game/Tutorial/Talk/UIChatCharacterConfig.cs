using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Width of a portrait, so that all stand at the same distance from the screen's edge.</summary>
public sealed class UIChatCharacterConfig : Component
{
    [FromTemplate(Optional = true)] private RectTransform? target = null;

    public float Width => (target ??= Rect).Width;
}
