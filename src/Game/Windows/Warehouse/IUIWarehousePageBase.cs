using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of the warehouse's pages. The player's items are read each time the page is shown.</summary>
public abstract class IUIWarehousePageBase : UIPageBase
{
    private (long Item, int Count)[] _owned = [];

    protected UIWarehouseWindow Warehouse => field ??= Object.GetInParents<UIWarehouseWindow>()!;

    /// <summary>Goes back within the page. False when there is nothing to go back to, and the warehouse closes.</summary>
    public virtual bool GoBack() => false;

    protected override void OnEnabled() => _owned = ReadOwned();

    /// <summary>
    /// Calls back when the player's items change while the page is open.
    /// The event alone doesn't tell: the lobby's update sends it every minute.
    /// </summary>
    protected void FollowItems(Action refresh) => this.Listen(EGameEvent.ITEM_ENTITY_CHANGED, () =>
    {
        if (!Object.ActiveInHierarchy || ReadOwned() is var owned && owned.SequenceEqual(_owned))
            return;
        _owned = owned;
        refresh();
    });

    private static (long Item, int Count)[] ReadOwned() =>
        [.. (ZClient.Account?.ItemBackpack ?? []).Select(id => (id.ID, ItemEntity.Resolve(id.ID)?.Count ?? 0))];
}
