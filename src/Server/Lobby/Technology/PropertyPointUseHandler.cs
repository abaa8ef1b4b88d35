/*
 * Moves points from the leader's free stock into three properties, after checking the whole
 * request, so that a refused one changes nothing.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Spends the leader's training points.</summary>
public sealed class PropertyPointUseHandler(AllDataSheet design, Deeds deeds) : IPlayerHandler<NetPropertyPointUse, NetPropertyPointUseAck>
{
    public RESULT Handle(Player player, NetPropertyPointUse request, ref NetPropertyPointUseAck ack)
    {
        Account account = player.Account;
        GameConfig config = design.GameConfigs;
        // Added as long, since three large int values could overflow: twice 2,000,000,000 stays
        // 4,000,000,000 instead of turning negative.
        long used = (long)request.PointUse1 + request.PointUse2 + request.PointUse3;
        // Negative parts are refused one by one, because -5 and 6 would add up to a
        // harmless-looking 1.
        if (request.PointUse1 < 0 || request.PointUse2 < 0 || request.PointUse3 < 0 || used == 0)
            return RESULT.ERROR_INVALID_PARAM;
        if (used > account.PropertyPoint)
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        if (account.Property1 + request.PointUse1 > config.PropertyMax1
            || account.Property2 + request.PointUse2 > config.PropertyMax2 || account.Property3 + request.PointUse3 > config.PropertyMax3)
        {
            return RESULT.ERROR_MAX_LEVEL;
        }

        account.PropertyPoint -= (int)used;
        account.Property1 += request.PointUse1;
        account.Property2 += request.PointUse2;
        account.Property3 += request.PointUse3;
        // Counts points, not requests: spending 2, 0 and 3 adds 5.
        deeds.Add(player, MissisonConditionType.MplayerTalent, (int)used);
        return RESULT.SUCCEED;
    }
}
