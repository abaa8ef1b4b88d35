using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A slot for components: empty, filled, or locked until its level is reached.</summary>
public sealed class UIComponentsItem : Component
{
    public enum ComponentsType
    {
        EMPTY_SLOT = 0,
        INSTALLATION = 1,
        LOCKED = 2,
    }

    [FromTemplate] private readonly UIButton _button = null!;
    [FromTemplate] private readonly UIImage _imageSlot = null!;

    /// <summary>Sign that the player has a component for it.</summary>
    [FromTemplate] private readonly SceneObject _goEmpty = null!;

    [FromTemplate] private readonly SceneObject _goLocked = null!;

    /// <summary>By rarity: what is seen of an empty or locked slot.</summary>
    [FromTemplate] private readonly Sprite[] _wells = null!;

    /// <summary>By rarity: the frame of what fills the slot.</summary>
    [FromTemplate] private readonly Sprite[] _frames = null!;

    /// <summary>Images that get the colour of the rarity.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage[] _tinted = [];

    [FromTemplate] private readonly Colour[] _colours = [];
    [FromTemplate(Optional = true)] private readonly UIImage? _imageIcon = null;
    [FromTemplate(Optional = true)] private readonly UIEffectPlayer? _effectPlayer = null;

    private ComponentsType _itemType = ComponentsType.EMPTY_SLOT;
    private int _componentsRarity = (int)Rarity.Common;
    private long _ItemDesignID;
    private long _ItemCoreID;
    private Action<long>? _onClickAction;

    public ComponentsType getItemType() => _itemType;

    public long getItemDesignID() => _ItemDesignID;

    /// <summary>The player's stack that would fill the slot. It is set when the player is asked.</summary>
    public long getItemCoreID() => _ItemCoreID;

    public int getItemRarity() => _componentsRarity;

    public void setItemCoreID(long itemCoreID) => _ItemCoreID = itemCoreID;

    public void setItemRarity(int iRarity) => _componentsRarity = iRarity;

    /// <param name="itemID">Number of the component; below 1 for none.</param>
    public void setItemDesignID(long itemID)
    {
        _ItemDesignID = itemID;
        Refresh();
    }

    public void Assign(bool IsEmpty)
    {
        _itemType = IsEmpty ? ComponentsType.EMPTY_SLOT : ComponentsType.INSTALLATION;
        Refresh();
    }

    public void Locked()
    {
        _itemType = ComponentsType.LOCKED;
        Refresh();
    }

    public void SetComponentsEnough(bool IsEnough)
    {
        if (_itemType == ComponentsType.EMPTY_SLOT)
            _goEmpty.SetActive(IsEnough);
    }

    public void PlayEffect() => _effectPlayer?.Play();

    /// <param name="action">Called for a tap, with 0.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void OnCreated() => _button.Click.Add(() => _onClickAction?.Invoke(0));

    private void Refresh()
    {
        bool isFilled = _itemType == ComponentsType.INSTALLATION;
        _goEmpty.SetActive(_itemType == ComponentsType.EMPTY_SLOT);
        _goLocked.SetActive(_itemType == ComponentsType.LOCKED);
        _button.Interactable = _itemType != ComponentsType.LOCKED;
        _imageSlot.Sprite = (isFilled ? _frames : _wells)[Math.Clamp(_componentsRarity, 1, _frames.Length) - 1];
        foreach (UIImage image in _tinted)
            if (_componentsRarity >= 1 && _componentsRarity <= _colours.Length)
                image.Colour = _colours[_componentsRarity - 1];
        _imageIcon?.Object.SetActive(isFilled);
        if (isFilled && _ItemDesignID >= 1 && _imageIcon != null)
            ZUtility.SetCachedSprite(_imageIcon, ZContentManager.Assets.GetItem(_ItemDesignID).ImageAddr, false).Forget();
    }
}
