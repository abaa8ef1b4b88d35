using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An event in the grid.</summary>
public sealed class ZActivityGridItemData : ZTesselGridItemData<ZActivityGridItemData>
{
    public required ZActivityData ActivityData { get; init; }

    /// <summary>Only then does the event take taps.</summary>
    public bool IsUnlocked { get; set => Set(ref field, value); }
}
