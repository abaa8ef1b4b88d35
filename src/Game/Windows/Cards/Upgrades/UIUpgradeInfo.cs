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
        Show(HasEntity, HasDesign ? _data!.GetName(level) : "", HasDesign ? Describe(_data!, level) : "");
        if (HasEntity)
            _unit?.Assign(_data);
    }

    /// <summary>
    /// Description of a skill or equipment, with its numbers at this level. Combat power is shown for the whole fleet elsewhere.
    /// </summary>
    private static string Describe(ZUpgradeData data, int level)
    {
        string[] figures = SkillFigures.Describe(data.GetUpgradeDesignID(level), 0).Split('\n')[..^1];
        return $"{data.GetDesc(level)}\n{string.Join(" · ", figures)}";
    }
}
