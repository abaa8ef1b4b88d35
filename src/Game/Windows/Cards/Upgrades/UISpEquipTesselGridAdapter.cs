using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="ZTesselGridAdapter{TData, TCell}"/>
public sealed class UISpEquipTesselGridAdapter : ZTesselGridAdapter<ZSpEquipGridItemData, UISpEquipTesselItem>;
