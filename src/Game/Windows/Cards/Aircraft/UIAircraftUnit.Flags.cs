using SortType = Zentor.Game.Windows.UIAircraftTesselGridAdapter.SortType;

namespace Zentor.Game.Windows;

public partial class UIAircraftUnit
{
    /// <summary>Each bit is one part of the card.</summary>
    [Flags]
    public enum GoFlag
    {
        None = 0,
        Icon = 1,
        Name = 2,
        Desc = 4,
        Star = 8,
        UpgradedCount = 16,
        Type = 32,
        Tier = 64,
        Favorite = 128,
        Selected = 256,
        Equipped = 512,
        TotalDPS = 1024,
        Armor = 2048,
        TierNotMatch = 4096,
        OwnedAmount = 8192,
        NotOwned = 16384,
        NotDefaultSkin = 32768,
        Deployed = 65536,
        HasPart = 131072,
        HasEquipment = 262144,
        Speed = 524288,
    }

    /// <summary>Place where a card is used.</summary>
    public enum UIType
    {
        Normal = 0,
        Formation = 1,
        HangarMainMenu = 2,
        HangarPurchase = 3,
        WareHouse = 4,
        Confirm = 5,
        Deployment = 6,
    }

    public const GoFlag FLAG_NORMAL = GoFlag.Icon | GoFlag.Star;
    public const GoFlag FLAG_CARD = FLAG_NORMAL | GoFlag.Type | GoFlag.Tier | GoFlag.Favorite | GoFlag.NotDefaultSkin;
    public const GoFlag FLAG_ALL = FLAG_CARD | GoFlag.Name | GoFlag.UpgradedCount | GoFlag.TotalDPS | GoFlag.Armor | GoFlag.Speed;
    public const GoFlag FLAG_UI_HANGAR_PURCHASE = FLAG_ALL & ~(GoFlag.Favorite | GoFlag.UpgradedCount);
    public const GoFlag FLAG_UI_CONFIRM = FLAG_NORMAL | GoFlag.Name | GoFlag.Type | GoFlag.Tier;

    public static GoFlag GetDisplayableGoFlagByUIType(UIType uiType) => uiType switch
    {
        UIType.Formation or UIType.HangarMainMenu or UIType.WareHouse or UIType.Deployment => FLAG_ALL,
        UIType.HangarPurchase => FLAG_UI_HANGAR_PURCHASE,
        UIType.Confirm => FLAG_UI_CONFIRM,
        _ => FLAG_NORMAL,
    };

    public static GoFlag GetDisplayableGoFlagBySortType(SortType sortType) => FLAG_CARD | sortType switch
    {
        SortType.TotalDPS => GoFlag.TotalDPS,
        SortType.Armor => GoFlag.Armor,
        SortType.Speed => GoFlag.Speed,
        _ => GoFlag.Name | GoFlag.UpgradedCount,
    };
}
