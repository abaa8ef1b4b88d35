namespace Zentor.Game.Windows;

/// <inheritdoc cref="UITesselSortItem{TSort}"/>
public sealed class UIPilotTesselSortItem : UITesselSortItem<UIPilotTesselGridAdapter.SortType>;
