using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>Counts the player's items by design id. Windows ask often, so it counts again only after a change.</summary>
public sealed class ZItemManager : ISingleton<ZItemManager>
{
    private readonly Dictionary<long, int> _itemCountTable = [];
    private bool _itemCountDirty = true;

    public int GetOwnedItemCount(long itemDesignID)
    {
        if (ZClient.Account is not { } account)
            return 0;
        switch (itemDesignID)
        {
            case ZDefine.ITEM_COIN:
                return account.Coin;
            case ZDefine.ITEM_STONE:
                return account.Stone;
            case ZDefine.ITEM_ACTION_POINT:
                return account.ActionPoint;
            case ZDefine.ITEM_BAR_FREE_SHOT:
                return account.BarFreeShot;
        }

        if (_itemCountDirty)
            Count(account);
        return _itemCountTable.GetValueOrDefault(itemDesignID);
    }

    /// <summary>Call it when items have changed, to count again.</summary>
    public void ItemDataChanged() => _itemCountDirty = true;

    /// <summary>
    /// Registers for changes of items, before the windows do: they ask for the new number as soon as they get the event. Called again
    /// whenever the event registrations were reset.
    /// </summary>
    public void Listen()
    {
        GameEventManager.UnregisterEvent(this);
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, OnEventItemEntityChanged, this);
        GameEventManager.RegisterEvent(EGameEvent.ACCOUNT_CHANGED, OnEventAccountChanged, this);
        GameEventManager.RegisterEvent(EGameEvent.ITEM_ENTITY_CHANGED, OnEventItemEntityChanged, this);
        ItemDataChanged();
    }

    protected override void Init() => Listen();

    private void OnEventAccountChanged(GameEventArgs args)
    {
        if (((ZentorAccountChangedEventArgs)args).Key is null or "" or nameof(Account.ItemBackpack))
            ItemDataChanged();
    }

    private void OnEventItemEntityChanged(GameEventArgs args) => ItemDataChanged();

    private void Count(Account account)
    {
        _itemCountTable.Clear();
        foreach (CoreID id in account.ItemBackpack ?? [])
            if (ItemEntity.Resolve(id.ID) is { Template: not 0 } item)
                _itemCountTable[item.Template] = _itemCountTable.GetValueOrDefault(item.Template) + item.Count;
        _itemCountDirty = false;
    }
}
