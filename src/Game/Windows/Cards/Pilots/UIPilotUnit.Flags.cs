/*
 * Defines the parts of a pilot card as bits, and which of them each place and each sort type
 * allows. The card intersects the two sets, so a part needs both to be shown.
 */
using SortType = Zentor.Game.Windows.UIPilotTesselGridAdapter.SortType;

namespace Zentor.Game.Windows;

public partial class UIPilotUnit
{
    /// <summary>Each bit is one part of the card.</summary>
    [Flags]
    public enum GoFlag
    {
        None = 0,
        Icon = 1,
        Name = 2,
        Desc = 4,
        Rarity = 8,
        Level = 16,
        Type = 32,
        Selected = 64,
        Equipped = 128,
        Star = 256,
        TotalDPS = 512,
        Deployed = 1024,
        Lock = 2048,
        Upgradable = 4096,
        Bond = 8192,
    }

    /// <summary>Place where a card is used.</summary>
    public enum UIType
    {
        Normal = 0,
        Formation = 1,
        Bar = 2,
        Training = 3,
        Deployment = 4,
    }

    public const GoFlag FLAG_NORMAL = GoFlag.Icon | GoFlag.Rarity | GoFlag.Level;
    public const GoFlag FLAG_CARD = GoFlag.Icon | GoFlag.Rarity | GoFlag.Type;
    /// <summary>
    /// The marks for state, such as Selected or Lock, are not included; they are added for each
    /// item.
    /// </summary>
    public const GoFlag FLAG_ALL = FLAG_NORMAL | FLAG_CARD | GoFlag.Name | GoFlag.Desc | GoFlag.Star | GoFlag.TotalDPS;

    /// <summary>
    /// Normal allows only 25 (1 + 8 + 16). Sorting by level asks for 59, and 59 &amp; 25 leaves 25,
    /// so name and type stay hidden there.
    /// </summary>
    public static GoFlag GetDisplayableGoFlagByUIType(UIType uiType) =>
        uiType is UIType.Formation or UIType.Bar or UIType.Training or UIType.Deployment ? FLAG_ALL : FLAG_NORMAL;

    /// <summary>The flag for the value by which the list is sorted.</summary>
    public static GoFlag GetDisplayableGoFlagBySortType(SortType sortType) =>
        FLAG_CARD | (sortType == SortType.TotalDPS ? GoFlag.TotalDPS : GoFlag.Name | GoFlag.Level);
}
