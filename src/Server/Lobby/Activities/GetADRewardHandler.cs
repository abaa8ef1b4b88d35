/*
 * Pays for an advert according to its type. Each type has its own counter in the account, which is
 * checked against a limit from the design and raised before the reward goes into the ack. A
 * refused request changes neither counter nor ack.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Rewards a watched advert: with energy, a limited number of times a day, or with the extra items of the last flight.
/// </summary>
public sealed class GetADRewardHandler(AllDataSheet design, Flights flights, Trades trades)
    : IPlayerHandler<NetGetAD_Reward, NetGetAD_RewardAck>
{
    public RESULT Handle(Player player, NetGetAD_Reward request, ref NetGetAD_RewardAck ack)
    {
        Account account = player.Account;
        GameConfig config = design.GameConfigs;
        switch (request.ADRewardType)
        {
            case EADRewardType.AP:
                // With a limit of 3, counts 0 to 2 pass and 3 is refused; a limit of 0 refuses
                // all.
                if (account.ADRewardCount_AP >= config.PowerADRestrict)
                    return RESULT.ERROR_OUT_OF_RANGE;
                account.ADRewardCount_AP++;
                ack = ack with { Rewards = trades.Give(player, [Items.Reward(ZDefine.ITEM_ACTION_POINT, (int)config.PowerADNumber)]) };
                return RESULT.SUCCEED;
            case EADRewardType.Battle:
                // Here a limit of 0 means no limit, unlike for energy.
                if (config.BattleADRestrict > 0 && account.ADRewardCount_Battle >= config.BattleADRestrict)
                    return RESULT.ERROR_OUT_OF_RANGE;
                // Tested before the count goes up, so asking without an offer uses up nothing.
                if (!player.Records.Of(Record.Offer).Any())
                    return RESULT.ERROR_UNAVAILABLE;
                account.ADRewardCount_Battle++;
                ack = ack with { Rewards = flights.TakeOffer(player) };
                return RESULT.SUCCEED;
            default:
                return RESULT.ERROR_INVALID_PARAM;
        }
    }
}
