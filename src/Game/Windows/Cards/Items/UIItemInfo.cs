using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Details of the item that is selected in a list. Without one, a placeholder is shown.</summary>
public sealed class UIItemInfo : Component
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _noInfo = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _info = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _icon = null;
    [FromTemplate(Optional = true)] private readonly UIText? _name = null;
    [FromTemplate(Optional = true)] private readonly UIText? _desc = null;
    [FromTemplate(Optional = true)] private readonly UIText? _count = null;

    [FromTemplate(Optional = true)] private readonly UIImage? _frame = null;

    /// <summary>From common to legendary.</summary>
    [FromTemplate(Optional = true)] private readonly Sprite[] _frames = [];

    /// <summary>Number of the item; 0 for none.</summary>
    private long _itemID;

    public bool HasDesign => _itemID != 0;

    public void Assign(long itemID)
    {
        _itemID = itemID;
        Refresh();
    }

    public void Refresh()
    {
        _noInfo?.SetActive(!HasDesign);
        _info?.SetActive(HasDesign);
        if (_icon != null)
            ZUtility.SetImageAsync(_icon, _itemID).Forget();
        SetName(HasDesign ? ZContentManager.Assets.GetItem(_itemID).Name : "");
        SetDesc(HasDesign ? ZUtility.DescribeItem(_itemID) : "");
        if (_frame != null && HasDesign)
            _frame.Sprite = ZUtility.FrameOf(_itemID, _frames);
        Say(_count, HasDesign ? NumberTexts.Grouped[GetItemCount(_itemID)] : "");
    }

    /// <summary>Replaces the name until the next item is assigned.</summary>
    public void SetName(string name) => Say(_name, name);

    /// <inheritdoc cref="SetName"/>
    public void SetDesc(string desc) => Say(_desc, desc);

    /// <summary>Number in the backpack, which doesn't contain currencies.</summary>
    public static int GetItemCount(long itemID) => ZUtility.GetItemData(ZUtility.GetOwnedItemEntityIDByDesignID(itemID))?.Count ?? 0;

    private static void Say(UIText? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
