/*
 * Links an amount, Count, to an item's Template; Account.ItemBackpack lists the ids with which
 * Resolve finds the stacks.
 */
namespace Zentor.Networking;

/// <summary>One stack of an item.</summary>
public sealed class ItemEntity : CoreObject
{
    public const string Category = "ItemEntity";

    public int Count { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static ItemEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<ItemEntity>(Category, id);
}
