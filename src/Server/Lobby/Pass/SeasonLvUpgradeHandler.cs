/*
 * Sells season levels for stones, taking the payment only after the season, the target level and
 * the price have been checked.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Buys levels of the season. The present one costs as much as is missing from it.</summary>
public sealed class SeasonLvUpgradeHandler(AllDataSheet design, Seasons seasons, Items items)
    : IPlayerHandler<NetSeasonLvUpgrade, NetSeasonLvUpgradeAck>
{
    public RESULT Handle(Player player, NetSeasonLvUpgrade request, ref NetSeasonLvUpgradeAck ack)
    {
        Account account = player.Account;
        if (seasons.Of(player) is not { } season || season.Template != request.SeasonID)
            return RESULT.ERROR_DATA_NOT_EXIST;
        // Each row of the pass stands for a level, so their number is the highest one; an unknown
        // pass gives 0 and leaves nothing to buy.
        int top =
            design.ElitePassSetting.GetValueOrDefault(design.SeasonSetting[season.Template].ElitePassID)?.ElitePassRewardID.Count ?? 0;
        if (request.TargetLV <= account.SeasonLV || request.TargetLV > top)
            return RESULT.ERROR_OUT_OF_RANGE;
        // The target's own score isn't needed: going from 3 to 6 checks levels 3, 4 and 5.
        if (Enumerable.Range(account.SeasonLV, request.TargetLV - account.SeasonLV).Any(level => design.ScoreFrom(level) <= 0))
            return RESULT.ERROR_DATA_NOT_EXIST;
        long price = design.PriceOf(account.SeasonLV, request.TargetLV, account.SeasonScore);
        if (price > items.Held(player, ZDefine.ITEM_STONE))
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        items.Take(player, ZDefine.ITEM_STONE, (int)price);
        account.SeasonLV = request.TargetLV;
        // The score has already gone into the price, so it must not count towards the new level as
        // well.
        account.SeasonScore = 0;
        return RESULT.SUCCEED;
    }
}
