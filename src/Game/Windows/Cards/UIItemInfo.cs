using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>What is to be known of the item that is chosen in a list. Without one a placeholder says so.</summary>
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

    /// <summary>0 for none.</summary>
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
        Say(_count, HasDesign ? GetItemCount(_itemID).ToString(CultureInfo.InvariantCulture) : "");
    }

    /// <summary>For a window that has something of its own to say, until the next item.</summary>
    public void SetName(string name) => Say(_name, name);

    /// <inheritdoc cref="SetName"/>
    public void SetDesc(string desc) => Say(_desc, desc);

    /// <summary>How many lie in the backpack, where currencies don't.</summary>
    public static int GetItemCount(long itemID) => ZUtility.GetItemData(ZUtility.GetOwnedItemEntityIDByDesignID(itemID))?.Count ?? 0;

    private static void Say(UIText? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
