using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The card of an aircraft, for all lists and questions. Flags tell which parts are shown.</summary>
public sealed partial class UIAircraftUnit() : UIUnit<UIAircraftUnit.GoFlag>(FLAG_NORMAL)
{
    [FromTemplate] private readonly UIType _uiType = UIType.Normal;
    [FromTemplate(Optional = true)] private readonly UIImage? _frame = null;
    [FromTemplate(Optional = true)] private readonly Sprite[] _frames = [];
    [FromTemplate(Optional = true)] private readonly UIRarity? _uiRarity = null;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageTier = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageFavoriteOn = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageFavoriteOff = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textLevel = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTier = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTotalDPS = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textArmor = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textSpeed = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textOwnedAmount = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goSelectedUserNameRoot = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textSelectedUserName = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goEquippedUserNameRoot = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textEquippedUserName = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNotDefaultSkinRoot = null;

    private ZAircraftData? _data;
    private string _userName = "";
    private int _ownedAmount;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    internal UIType Type => _uiType;

    protected override GoFlag FlagOfPlace => GetDisplayableGoFlagByUIType(_uiType);

    public void Assign(ZAircraftData? data, string userName, int ownedAmount)
    {
        _data = data;
        _userName = userName;
        _ownedAmount = ownedAmount;
        Refresh();
    }

    public void SetDisplayableGoFlags(UIAircraftTesselGridAdapter.SortType sortType) =>
        SetGoFlag(GetDisplayableGoFlagBySortType(sortType) & GetDisplayableGoFlagByUIType(_uiType));

    public void Refresh()
    {
        Design.Airplane? design = _data?.Design;
        ZAircraftContent? content = design == null ? null : ZContentManager.Assets.GetAircraft(_data!.DesignID);
        if (_frame != null && design != null)
            _frame.Sprite = ZUtility.FrameOf(_data!.DesignID, _frames);
        if (Has(GoFlag.Icon))
            ZUtility.SetImageAsync(_imageIcon, PictureID()).Forget();
        Say(GoFlag.Name, _textName, content?.Name ?? "");
        Say(GoFlag.Desc, _textDesc, content?.Description ?? "");
        if (Has(GoFlag.Star) && _uiRarity != null)
            _uiRarity.Rarity = (int)(design?.Star ?? 0);
        Say(GoFlag.UpgradedCount, _textLevel, HasEntity ? NumberTexts.Plain[_data!.UpgradedCount] : "");
        if (Has(GoFlag.Type) && design != null && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)design.Label);
        if (Has(GoFlag.Tier) && design != null && _imageTier != null)
            ZUtility.SetUnitTierSprite(_imageTier, (int)design.Tier);
        Say(GoFlag.Tier, _textTier, design == null ? "" : ZUtility.GetTierShortName(design.Tier));
        if (Has(GoFlag.Favorite))
        {
            _imageFavoriteOn?.Object.SetActive(_data is { IsFavorite: true });
            _imageFavoriteOff?.Object.SetActive(_data is { IsFavorite: false });
        }

        SayUser(GoFlag.Selected, _goSelectedUserNameRoot, _textSelectedUserName, _userName);
        SayUser(GoFlag.Equipped, _goEquippedUserNameRoot, _textEquippedUserName, _userName);
        Say(GoFlag.TotalDPS, _textTotalDPS, Number(_data?.TotalDPS));
        Say(GoFlag.Armor, _textArmor, Number(_data?.ArmorValue));
        Say(GoFlag.Speed, _textSpeed, Number(_data?.SpeedValue));
        Say(GoFlag.OwnedAmount, _textOwnedAmount, NumberTexts.Plain[_ownedAmount]);
        if (Has(GoFlag.NotDefaultSkin))
            _goNotDefaultSkinRoot?.SetActive(HasEntity && _data!.Entity!.Skin is var skin && skin != 0 && skin != design!.SkinID[0]);
    }

    private string Number(double? value) => NumberTexts.Grouped[HasEntity ? value ?? 0 : 0];

    private long PictureID() => _data switch
    {
        null => 0,
        { Entity: { } entity } => entity.Skin != 0 ? entity.Skin : _data.Design.SkinID.FirstOrDefault(_data.DesignID),
        _ => _data.DesignID,
    };
}
