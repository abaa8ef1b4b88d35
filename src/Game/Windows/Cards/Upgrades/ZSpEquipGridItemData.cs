using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>One piece of special equipment in a grid.</summary>
public sealed class ZSpEquipGridItemData : ZUpgradeGridItemData<ZSpEquipGridItemData, ZSpEquipData>;
