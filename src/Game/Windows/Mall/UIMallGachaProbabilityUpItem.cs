using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft that comes more often than others.</summary>
public sealed class UIMallGachaProbabilityUpItem : Component
{
    [FromTemplate] private readonly UIRarity _uiRarity = null!;
    [FromTemplate] private readonly UIText _textAircraftName = null!;

    public void ShowAircraft(int star, string name) => (_uiRarity.Rarity, _textAircraftName.Text) = (star, name);
}
