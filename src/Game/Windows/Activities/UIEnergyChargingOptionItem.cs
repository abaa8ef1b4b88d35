using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A way to get energy, with its amount, price and remaining uses.</summary>
public sealed class UIEnergyChargingOptionItem : Component
{
    [FromTemplate] public readonly UIText LBText = null!;
    [FromTemplate] public readonly UIText RBText = null!;
    [FromTemplate] public readonly UIButton RBButton = null!;
    [FromTemplate] public readonly UIText RBButtonText = null!;
}
