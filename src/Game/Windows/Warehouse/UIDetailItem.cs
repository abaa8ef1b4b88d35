using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A row of related items, each a button with its picture and number.</summary>
public abstract class UIDetailItem : Component
{
    public sealed class UIItem
    {
        public UIButton Btn = null!;
        public UIImage Icon = null!;
        public UIText Count = null!;
        public UIHighlight UIHighlightNew = null!;
        public UIChosenSign Chosen = null!;
    }

    [FromTemplate] private readonly UIItem[] _items = null!;

    private long[] _ids = [];
    private Action<long>? _itemOnClickAction;

    /// <summary>True when the player has at least one of the items.</summary>
    public bool HasAny => _ids.Any(id => ZItemManager.Instance.GetOwnedItemCount(id) > 0);

    /// <param name="ids">Design ids of the items; 0 for an empty place.</param>
    public void Assign(long[] ids)
    {
        _ids = ids;
        for (int i = 0; i < _items.Length; i++)
        {
            ZUtility.SetCachedSprite(_items[i].Icon, ZContentManager.Assets.GetItem(ids[i]).ImageAddr, false).Forget();
            _items[i].Chosen.Thing = ids[i];
            _items[i].UIHighlightNew.Assign(ZHighlight.Key(ZHighlight_Hangar_Warehouse_New.NODE_KEY_HANGAR_WAREHOUSE_ITEM_ID, ids[i]));
        }

        RefreshCounts();
    }

    /// <param name="action">Called for a tap, with the item's design id.</param>
    public void SetOnClickAction(Action<long>? action) => _itemOnClickAction = action;

    protected override void OnCreated()
    {
        for (int i = 0; i < _items.Length; i++)
        {
            int place = i;
            _items[i].Btn.Click.Add(() => _itemOnClickAction?.Invoke(_ids.ElementAtOrDefault(place)));
        }

        this.Listen(EGameEvent.ITEM_ENTITY_CHANGED, RefreshCounts);
    }

    private void RefreshCounts()
    {
        for (int i = 0; i < Math.Min(_items.Length, _ids.Length); i++)
        {
            int count = ZItemManager.Instance.GetOwnedItemCount(_ids[i]);
            _items[i].Count.Text = NumberTexts.Grouped[count];
            _items[i].Btn.LooksDisabled = count < 1; // a tap still explains the item
        }
    }
}
