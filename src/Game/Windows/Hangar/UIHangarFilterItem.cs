using Zentor.Engine;
using UIFilterType = Zentor.Game.Windows.UIHangarPurchaseCategoryPage.UIFilterType;

namespace Zentor.Game.Windows;

/// <summary>An entry of the menu that filters the series by tier.</summary>
public sealed class UIHangarFilterItem : Component
{
    [FromTemplate] private readonly UIFilterType _filterType = UIFilterType.All;
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly SceneObject _icon = null!;
    [FromTemplate] private readonly UIText _text = null!;

    public UIFilterType FilterType => _filterType;

    public UIButton Btn => _btn;

    /// <summary>Mark of the chosen entry.</summary>
    public SceneObject Icon => _icon;

    public UIText Text => _text;
}
