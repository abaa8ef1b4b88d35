using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>The one picture of a leader's skill. A lock names the rank that teaches it.</summary>
public sealed class UISkillUnit : UIUpgradeUnit
{
    [FromTemplate(Optional = true)] private readonly UIText? _textLockDesc = null;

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
        bool locked = HasDesign && !_data!.Unlocked;
        Show(HasDesign ? _data : null, _data?.Entity?.Lv, locked);
        if (locked)
            Say(GoFlag.Lock, _textLockDesc, ZContentManager.Assets.GetCommission(_data!.UnlockCommissionLevel).Name);
    }
}
