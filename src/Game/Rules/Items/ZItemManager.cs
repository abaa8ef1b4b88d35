using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>Knows how many of each item the player has. Windows ask often: it counts anew only after a change.</summary>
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

    /// <summary>For whoever knows that items changed.</summary>
    public void ItemDataChanged() => _itemCountDirty = true;

    /// <summary>
    /// Hears of every change before the windows do: those ask for the new amount as soon as they are told. Called again
    /// whenever the game's events begin anew.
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
