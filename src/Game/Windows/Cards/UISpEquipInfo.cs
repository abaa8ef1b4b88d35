using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUpgradeInfo"/>
public sealed class UISpEquipInfo : UIUpgradeInfo
{
    [FromTemplate(Optional = true)] private readonly UISpEquipUnit? _uiSpEquipUnit = null;

    private ZSpEquipData? _data;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    public void Assign(ZSpEquipData? data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        Show(HasDesign ? _data : null, _data?.Entity?.Lv);
        if (HasEntity)
            _uiSpEquipUnit?.Assign(_data);
    }
}
