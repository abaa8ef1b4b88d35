/*
 * Exchanges one gift or one drink for affection of a pilot and answers with feedback rewards. The
 * pilot is found first, then the category of the used item picks the gift or the drink branch.
 * Each branch makes its checks before it takes anything, because PlayerRequests throws when a
 * handler changes the player and then returns an error above SUCCEED. A pilot the player doesn't
 * own yet is added at star 0 along the way.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Gives a pilot a drink or a gift, which raises the bond.</summary>
public sealed class BarGiveSTUHandler(AllDataSheet design, Bar bar, Items items, Trades trades, Deeds deeds)
    : IPlayerHandler<NetBarGiveSTU, NetBarGiveSTUAck>
{
    /// <summary>Refuses a gift to a pilot who has everything. Below 0, so that the client shows no error.</summary>
    private const RESULT NoWish = (RESULT)(-(int)RESULT.ERROR_MAX_LEVEL);

    public RESULT Handle(Player player, NetBarGiveSTU request, ref NetBarGiveSTUAck ack)
    {
        // The target is either an owned pilot's own ID or a template. A template is searched among
        // the owned pilots too, so that a pilot isn't added a second time.
        WingmanEntity? known = request.wingmanTarget.Category == WingmanEntity.Category
            ? player.Find<WingmanEntity>(request.wingmanTarget.ID)
            : player.All<WingmanEntity>(player.Account.WingmanBackpack).FirstOrDefault(pilot => pilot.Template == request.wingmanTarget.ID);
        long template = known?.Template ?? request.wingmanTarget.ID;
        // An owned pilot needs only its design row; one not yet owned must also be at the bar.
        if (design.Wingmen.GetValueOrDefault(template) is not { } row || (known is null && !bar.IsHere(player, template)))
            return RESULT.ERROR_INVALID_ENTITY;

        // Stars count from 0: with 6 entries in StarInfo, star 5 is the last. For a pilot not yet
        // owned the comparison with null is false, here and at the limits below.
        if (known?.Star >= row.StarInfo.Count - 1)
            return NoWish;

        GameConfig config = design.GameConfigs;
        long present;
        if (request.itemUse.Category == ItemEntity.Category)
        {
            if (player.Find<ItemEntity>(request.itemUse.ID) is not { } gift || bar.Worth(row, gift.Template) is not (> 0 and var worth))
                return RESULT.ERROR_NOT_MATCH;
            if (known?.GiftCount >= config.GiftNumber)
                return RESULT.ERROR_OUT_OF_RANGE;
            items.TakeFromStack(player, gift, 1);
            known ??= items.AddPilot(player, template, star: 0);
            known.GiftCount++;
            bar.AddAffection(player, known, worth);
            deeds.Add(player, MissisonConditionType.MgiveGift, 1);
            present = config.GiveGiftsFeedback;
        }
        else
        {
            // A drink costs one ticket or WineCoin coins. Any other item gets price 0 and is
            // refused, as are coins if the design sets their price to 0.
            int price = request.itemUse.ID switch { ZDefine.ITEM_BAR_FREE_SHOT => 1, ZDefine.ITEM_COIN => (int)config.WineCoin, _ => 0 };
            if (price == 0)
                return RESULT.ERROR_INVALID_PARAM;
            if (known?.ShotCount >= config.WineNumber)
                return RESULT.ERROR_OUT_OF_RANGE;
            if (items.Held(player, request.itemUse.ID) < price)
                return RESULT.ERROR_SHORT_OF_RESOURCE;
            items.Take(player, request.itemUse.ID, price);
            known ??= items.AddPilot(player, template, star: 0);
            known.ShotCount++;
            bar.AddAffection(player, known, (int)config.WineTacit);
            deeds.Add(player, MissisonConditionType.Mdrink, 1);
            present = config.WineFeedback;
        }

        ack = ack with { WingmanID = known.SerialNumber, FeedbackRewards = trades.Give(player, present) };
        return RESULT.SUCCEED;
    }
}
