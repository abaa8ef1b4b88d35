using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A row of things that belong together, each a button with its picture and how many there are.</summary>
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

    /// <param name="ids">Design ids, one for each place; 0 where there is no such thing.</param>
    public void Assign(long[] ids)
    {
        _ids = ids;
        for (int i = 0; i < _items.Length; i++)
        {
            ZUtility.SetCachedSprite(_items[i].Icon, ZContentManager.Assets.GetItem(ids[i]).ImageAddr, false).Forget();
            _items[i].Chosen.Thing = ids[i];
            _items[i].UIHighlightNew.Assign($"Hangar.Warehouse.New.Item.{ids[i]}");
        }

        RefreshCounts();
    }

    /// <param name="action">Gets the thing's design id.</param>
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
            _items[i].Count.Text = $"{count}";
            _items[i].Btn.LooksDisabled = count < 1; // still tells what it would be
        }
    }
}
