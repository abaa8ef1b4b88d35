using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Marks a part of a card in the template. It is shown while the card has one of its flags.</summary>
public abstract class UIUnitPart<TFlag> : Component where TFlag : struct, Enum
{
    [FromTemplate] private readonly TFlag _flag = default;

    public TFlag Flag => _flag;
}
