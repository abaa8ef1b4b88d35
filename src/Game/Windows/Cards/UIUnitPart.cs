using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Marks a part of a card in the template: it is seen while the card shows one of its flags.</summary>
public abstract class UIUnitPart<TFlag> : Component where TFlag : struct, Enum
{
    [FromTemplate] private readonly TFlag _flag = default;

    public TFlag Flag => _flag;
}
