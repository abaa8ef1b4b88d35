using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUpgradeInfo"/>
public sealed class UISkillInfo : UIUpgradeInfo
{
    [FromTemplate(Optional = true)] private readonly UISkillUnit? _uiSkillUnit = null;

    private ZSkillData? _data;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    public void Assign(ZSkillData? data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        Show(HasDesign ? _data : null, _data?.Entity?.Lv);
        if (HasEntity)
            _uiSkillUnit?.Assign(_data);
    }
}
