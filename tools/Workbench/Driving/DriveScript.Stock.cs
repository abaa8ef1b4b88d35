/*
 * Prints one table row per call, so that a script can compare the shop before and after a
 * purchase. The first call starts listening to the game's events and prints the heading; each call
 * then reports the events since the one before. The amounts come from the client's account and
 * items, the shops and parcels from fresh answers of the servers.
 */
using System.Globalization;
using Quorvane.Event;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Workbench.Driving;

// Prints the shop's remaining goods, the money paid, and the order of the game's events about them.
public sealed partial class DriveScript
{
    /// <summary>
    /// In the order of the heading's "gold, silver, copper".
    /// </summary>
    private static readonly long[] _slips =
        [ZDefine.ITEM_GOLD_GACHA_TICKET, ZDefine.ITEM_SILVER_GACHA_TICKET, ZDefine.ITEM_COPPER_GACHA_TICKET];

    /// <summary>
    /// Null until the first call, which is how Stock knows that it still has to register and print
    /// the heading.
    /// </summary>
    private List<EGameEvent>? _told;

    private void Stock(string moment)
    {
        if (_told == null)
        {
            _told = [];
            // All but those of badges, which ask all the time.
            foreach (EGameEvent one in Enum.GetValues<EGameEvent>().Distinct().Where(one => one != EGameEvent.HIGH_LIGHT_CHECK))
                GameEventManager.RegisterEvent(one, _ => _told.Add(one), this);
            Console.WriteLine("| moment | coins | duskstone | gold, silver, copper slips | bought of what is limited | free parcels used | told |\n|---|---|---|---|---|---|---|");
        }

        // Drops direct repeats but keeps the order: A A B A becomes A B A. It is taken before the
        // requests below, so that events which they cause don't appear in this row.
        string[] told = [.. _told.Aggregate(new List<EGameEvent>(), (kept, next) =>
        {
            if (kept.Count == 0 || kept[^1] != next)
                kept.Add(next);
            return kept;
        }).Select(one => one.ToString())];
        Task<NetGetShopsAck> shops = ZClient.Instance!.GetAllShops(true);
        Task<NetGachaInfoAck> parcels = ZClient.Instance.GachaInfo([.. ZentorDocument.Instance!.Gacha.Keys], true);
        // Both requests are under way together; their results may be read only after this wait.
        Wait(Task.WhenAll(shops, parcels));
        // Lists just what has been bought: with a total of 5 and 3 remaining it says 2/5, and
        // untouched goods are left out.
        IEnumerable<string> bought = from shop in shops.Result.Shops
                                     from item in shop.items
                                     where item.total > item.num
                                     select $"{item.id}: {item.total - item.num}/{item.total}";
        // Free draws and those for an advertisement are added up: 1 and 2 give 3. Parcels with
        // neither are left out.
        IEnumerable<string> free = from parcel in parcels.Result.Gacha2EntityList
                                   let drawn = GachaEntity.Resolve(parcel.ID2)
                                   where drawn is { FreeCount: > 0 } or { ADFreeCount: > 0 }
                                   select $"{parcel.ID1}: {drawn.FreeCount + drawn.ADFreeCount}";
        // The cells have to follow the order of the heading's columns.
        string[] line =
        [
            moment, Text(ZClient.Account!.Coin), Text(ZClient.Account.Stone),
            string.Join(", ", _slips.Select(slip => Text(ZItemManager.Instance!.GetOwnedItemCount(slip)))),
            string.Join(", ", bought), string.Join(", ", free), string.Join(", ", told),
        ];
        Console.WriteLine($"| {string.Join(" | ", line)} |");
        // Also forgets what the requests above have set off, so that the next row begins with the
        // script's own next step.
        _told.Clear();
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
