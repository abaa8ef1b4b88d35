/*
 * Counts what an account holds under the same CoreID keys that rewards use, and collects the
 * rewards that an answer names, so that the two can be set against each other. NamedIn walks down
 * through arrays and the array properties of results until it meets rewards or mail attachments,
 * and passes over the lists named Cost and AdReward. Anything else yields nothing, null included.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;

namespace Zentor.Server.Tests;

/// <summary>What a player has of each thing that rewards can name.</summary>
internal static class Holdings
{
    /// <summary>
    /// Leads from a pilot's template to the item that is the pilot's badge. Two shard items for one
    /// pilot would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<long, long> _badges = Rows.Design.Items.Where(item => item.Value.Type == ItemType.LegendaryShard)
        .ToDictionary(item => item.Value.ID1, item => item.Key);

    /// <summary>
    /// A thing may come from only one of the sources, because a repeated key throws at the end.
    /// Aircraft are therefore counted by template: three of one kind give one entry of 3.
    /// </summary>
    public static Dictionary<CoreID, int> Of(Play play)
    {
        Account account = play.Account;
        IEnumerable<(CoreID What, int Count)> things =
        [
            (Item(ZDefine.ITEM_COIN), account.Coin), (Item(ZDefine.ITEM_STONE), account.Stone),
            (Item(ZDefine.ITEM_ACTION_POINT), account.ActionPoint), (Item(ZDefine.ITEM_BAR_FREE_SHOT), account.BarFreeShot),
            .. play.All<ItemEntity>(account.ItemBackpack).Select(stack => (Item(stack.Template), stack.Count)),
            .. account.Helmets().Select(helmet => (Item(helmet), 1)),
            .. account.SkinBackpack!.Select(skin => (new CoreID(Items.SkinCategory, skin.ID), 1)),
            .. play.All<AirplaneEntity>(account.AirplaneBackpack).CountBy(aircraft => aircraft.Template)
                .Select(kind => (new CoreID(ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE, kind.Key), kind.Value)),
            // Badges count up to the last star: they are worth nothing afterwards.
            .. play.All<WingmanEntity>(account.WingmanBackpack)
                .Where(pilot => _badges.ContainsKey(pilot.Template) && !IsAtLastStar(play, pilot))
                .Select(pilot => (Item(_badges[pilot.Template]), pilot.SExp)),
        ];
        return things.ToDictionary(thing => thing.What, thing => thing.Count);
    }

    /// <summary>All rewards in an answer, in whatever lists, but for those that only come after a film.</summary>
    public static IEnumerable<RewardItem> NamedIn(object? answer) => answer switch
    {
        RewardItem reward => [reward],
        RecvMailContent letter =>
            letter.MailAttachmentsArray.SelectMany(item => item.Attachments).Select(item => new RewardItem(item.CID, item.Number)),
        Array list => list.Cast<object>().SelectMany(NamedIn),
        IZentorNetworkResult or IDtoRewardItems => answer.GetType().GetProperties()
            .Where(list => list.PropertyType.IsArray && list.Name is not ("Cost" or "AdReward"))
            .SelectMany(list => NamedIn(list.GetValue(answer))),
        _ => [],
    };

    /// <summary>
    /// Stars count from 0, so with six entries in StarInfo the last star is 5.
    /// </summary>
    public static bool IsAtLastStar(Play play, WingmanEntity pilot) => pilot.Star >= play.Design.Wingmen[pilot.Template].StarInfo.Count - 1;

    public static CoreID Item(long id) => new(Items.Category, id);
}
