using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Items that an action costs: the number that is needed, and the number that the player has.</summary>
public sealed class ConsumedItems : Component
{
    private static readonly Colour _enough = new(0.17254902f, 0.74509805f, 0.08235294f);

    // One entry for each item.
    [FromTemplate] private readonly SceneObject[] _GameObjectItem = null!;
    [FromTemplate] private readonly UIImage[] _ImageItem = null!;
    [FromTemplate] private readonly UIText[] _TextItemName = null!;
    [FromTemplate] private readonly UIText[] _TextItemRequiredAmount = null!;
    [FromTemplate] private readonly UIText[] _TextItemMaxAmount = null!;
    [FromTemplate] private readonly TooltipShower[] _TooltipShowerItem = null!;
    [FromTemplate] private readonly UIImage[] _ItemFrames = null!;

    /// <summary>From common to legendary.</summary>
    [FromTemplate] private readonly Sprite[] _frames = null!;

    /// <summary>False to leave out the items' names.</summary>
    [FromTemplate] private readonly bool _IsShowItemName = true;

    /// <param name="items">Design ids of the items. 0, and items of which none is needed, are hidden.</param>
    public void Assign(long[] items, int[] needed, int[] owned)
    {
        for (int i = 0; i < _GameObjectItem.Length; i++)
        {
            bool used = i < items.Length && items[i] > 0 && needed[i] > 0;
            _GameObjectItem[i].SetActive(used);
            if (!used)
                continue;
            _TextItemName[i].Text = _IsShowItemName ? ZContentManager.Assets.GetItem(items[i]).Name : "";
            _TooltipShowerItem[i].SetWindow(items[i], 0);
            _ItemFrames[i].Sprite = ZUtility.FrameOf(items[i], _frames);
            ZUtility.ShowCost(_TextItemRequiredAmount[i], needed[i], owned[i] >= needed[i]);
            _TextItemMaxAmount[i].Text = NumberTexts.Grouped[owned[i]];
            _TextItemRequiredAmount[i].Colour = _enough;
            ZUtility.SetImageAsync(_ImageItem[i], items[i]).Forget();
        }
    }
}
