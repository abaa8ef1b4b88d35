using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>One way to more energy: what it brings, what it takes, and how often it is left.</summary>
public sealed class UIEnergyChargingOptionItem : Component
{
    [FromTemplate] public readonly UIText LBText = null!;
    [FromTemplate] public readonly UIText RBText = null!;
    [FromTemplate] public readonly UIButton RBButton = null!;
    [FromTemplate] public readonly UIText RBButtonText = null!;
}
