using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>The card of an item, for presents in the bar and for helmets.</summary>
public sealed class UIItemUnit() : UIUnit<UIItemUnit.GoFlag>(FLAG_NORMAL)
{
    /// <summary>Each bit is one part of the card.</summary>
    [Flags]
    public enum GoFlag
    {
        None = 0,
        IconBG = 1,
        Icon = 2,
        Name = 4,
        Desc = 8,
        Count = 16,
        SelectedBarVer = 32,
        SelectedHelmetVer = 64,
        Equipped = 128,
        Favorite = 256,
        NotOwned = 512,
        Tacit = 1024,
    }

    /// <summary>Place where a card is used.</summary>
    public enum UIType
    {
        Normal = 0,
        BarGiving = 1,
        HelmetChanging = 2,
    }

    public const GoFlag FLAG_NORMAL = GoFlag.Icon | GoFlag.Count;
    public const GoFlag FLAG_UI_HELMET_CHANGING = GoFlag.IconBG | GoFlag.Icon;

    [FromTemplate] private readonly UIType _uiType = UIType.Normal;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textCount = null;

    /// <summary>Bond points that it gives as a present.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _textTacit = null;

    [FromTemplate(Optional = true)] private readonly UIImage? _frame = null;

    /// <summary>From common to legendary.</summary>
    [FromTemplate(Optional = true)] private readonly Sprite[] _frames = [];

    private ZItemData? _data;
    private ZPilotData? _pilotData;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    protected override GoFlag FlagOfPlace => GetDisplayableGoFlagByUIType(_uiType);

    public static GoFlag GetDisplayableGoFlagByUIType(UIType uiType) =>
        uiType == UIType.HelmetChanging ? FLAG_UI_HELMET_CHANGING : FLAG_NORMAL;

    /// <param name="pilotData">Pilot who would get it as a present.</param>
    public void Assign(ZItemData? data, ZPilotData? pilotData)
    {
        _data = data;
        _pilotData = pilotData;
        Refresh();
    }

    public void Refresh()
    {
        long id = HasDesign ? _data!.DesignID : 0;
        if (Has(GoFlag.Icon))
            ZUtility.SetImageAsync(_imageIcon, id).Forget();
        if (_frame != null && HasDesign)
            _frame.Sprite = ZUtility.FrameOf(id, _frames);
        Say(GoFlag.Name, _textName, HasDesign ? ZContentManager.Assets.GetItem(id).Name : "");
        Say(GoFlag.Desc, _textDesc, HasDesign ? ZContentManager.Assets.GetItem(id).Description : "");
        Say(GoFlag.Count, _textCount, HasDesign ? NumberTexts.Grouped[ZItemManager.Instance.GetOwnedItemCount(id)] : "");
        Say(GoFlag.Tacit, _textTacit,
            $"+{(HasDesign && _pilotData != null ? ZUtility.GetReceivableTacit(_data!.Design!, id, _pilotData.Design) : 0)}");
    }
}
