/*
 * Assign stores the selected upgrade and Refresh passes its name and description to the panel of
 * UIInfo, using level 1 where it has no level yet.
 */
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIInfo"/>
public abstract class UIUpgradeInfo : UIInfo
{
    [FromTemplate(Optional = true)] private readonly UIUpgradeUnit? _unit = null;

    private ZUpgradeData? _data;

    public bool HasEntity => _data?.Level != null;

    public bool HasDesign => _data is { HasDesign: true };

    public void Assign(ZUpgradeData? data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        int level = _data?.Level ?? 1;
        Show(HasEntity, HasDesign ? _data!.GetName(level) : "", HasDesign ? _data!.GetDesc(level) : "");
        // Without a level the card keeps what it last showed.
        if (HasEntity)
            _unit?.Assign(_data);
    }
}
