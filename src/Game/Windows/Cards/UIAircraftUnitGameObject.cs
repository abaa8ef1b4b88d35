using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Marks a part of an aircraft's card: it is seen when the card shows one of its flags.</summary>
public sealed class UIAircraftUnitGameObject : Component
{
    [FromTemplate] private readonly UIAircraftUnit.GoFlag _flag = UIAircraftUnit.GoFlag.None;

    public UIAircraftUnit.GoFlag Flag => _flag;
}
