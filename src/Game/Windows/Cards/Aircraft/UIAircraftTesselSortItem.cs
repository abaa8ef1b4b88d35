namespace Zentor.Game.Windows;

/// <inheritdoc cref="UITesselSortItem{TSort}"/>
public sealed class UIAircraftTesselSortItem : UITesselSortItem<UIAircraftTesselGridAdapter.SortType>;
