/*
 * Draws the card of an upgrade from its data and the flags kept by UIUnit. Assign stores the data
 * and Refresh writes the parts whose flags are set. Flags therefore have to be in place before
 * Assign; one that is added later needs another Refresh to get its content.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Base of the cards for things with levels, with their lock.</summary>
public abstract class UIUpgradeUnit() : UIUnit<UIUpgradeUnit.GoFlag>(FLAG_NORMAL)
{
    /// <summary>Each bit is one part of the card.</summary>
    [Flags]
    public enum GoFlag
    {
        None = 0,
        Icon = 1,
        Name = 2,
        Desc = 4,
        Level = 8,
        Lock = 16,
        Selected = 32,
        Equipped = 64,
    }

    /// <summary>
    /// Name and Desc are left out, so their texts are written only after a caller adds those flags.
    /// </summary>
    public const GoFlag FLAG_NORMAL = GoFlag.Icon | GoFlag.Level | GoFlag.Lock;

    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textLevel = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textMaxLevel = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goLock = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textLockDesc = null;

    private ZUpgradeData? _data;

    public bool HasEntity => _data?.Level != null;

    public bool HasDesign => _data is { HasDesign: true };

    protected override GoFlag FlagOfPlace => FLAG_NORMAL;

    public void Assign(ZUpgradeData? data)
    {
        _data = data;
        Refresh();
    }

    /// <summary>Updates the card. For things that the player doesn't have it shows level 1.</summary>
    public void Refresh()
    {
        // Data without a design is treated like none: its texts are emptied and the image gets ID
        // 0.
        ZUpgradeData? data = HasDesign ? _data : null;
        int level = _data?.Level ?? 1;
        if (Has(GoFlag.Icon))
            ZUtility.SetImageAsync(_imageIcon, data?.GetUpgradeDesignID(level) ?? 0).Forget();
        Say(GoFlag.Name, _textName, data?.GetName(level) ?? "");
        Say(GoFlag.Desc, _textDesc, data?.GetDesc(level) ?? "");
        // This reads the real level, not the fallback: an upgrade the player lacks has the name of
        // level 1 but an empty level text.
        Say(GoFlag.Level, _textLevel, _data?.Level?.ToString(CultureInfo.InvariantCulture) ?? "");
        Say(GoFlag.Level, _textMaxLevel, data?.GetMaxLevel().ToString(CultureInfo.InvariantCulture) ?? "");
        // Null data doesn't match the pattern, so an empty card isn't locked.
        bool locked = data is { Unlocked: false };
        if (Has(GoFlag.Lock))
            _goLock?.SetActive(locked);
        if (locked)
            Say(GoFlag.Lock, _textLockDesc, data!.GetLockHint());
    }
}
