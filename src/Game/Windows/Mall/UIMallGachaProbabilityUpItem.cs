/*
 * Passes a star count to the rarity display and an ID to the aircraft display, so another call
 * replaces what the row shows.
 */
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft with a raised probability.</summary>
public sealed class UIMallGachaProbabilityUpItem : Component
{
    [FromTemplate] private readonly UIRarity _uiRarity = null!;
    [FromTemplate] private readonly ParcelAircraft _aircraft = null!;

    public void ShowAircraft(int star, long id)
    {
        _uiRarity.Rarity = star;
        _aircraft.Assign(id);
    }
}
