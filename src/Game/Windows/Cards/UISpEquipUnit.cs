using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The one picture of a piece of special equipment. A lock says at which level the workshop makes it.</summary>
public sealed class UISpEquipUnit : UIUpgradeUnit
{
    /// <summary>"Workshop level {0}"</summary>
    private const long UnlockHint = 800000095;

    [FromTemplate(Optional = true)] private readonly UIText? _textUnLockHint = null;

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
        Show(HasDesign ? _data : null, _data?.Entity?.Lv, HasDesign && !_data!.Unlocked);
        Say(GoFlag.Lock, _textUnLockHint, HasDesign ? string.Format(CultureInfo.InvariantCulture, LocalizationManager.Get(UnlockHint), _data!.UnlockLevel) : "");
    }
}
