/*
 * Shows the pilots now at the bar and the seconds until they change, after a paid refresh if the
 * player asks for one.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class BarWingmanListHandler(AllDataSheet design, Bar bar, Prices prices, Trades trades, GameClock clock)
    : IPlayerHandler<NetBarWingmanList, NetBarWingmanListAck>
{
    /// <summary>
    /// PlayerRequests runs this before Handle and saves what it changes, even if the request is
    /// then refused.
    /// </summary>
    public void Prepare(Player player) => bar.Guests(player);

    public RESULT Handle(Player player, NetBarWingmanList request, ref NetBarWingmanListAck ack)
    {
        if (request.type == EBarWingmanListType.BarWingmanListType_Refresh)
        {
            long item = design.GameConfigs.BarResetItem;
            // An item without a price is refused just like one the player can't pay.
            if (prices.Of(player, item) is not { } cost || !trades.CanPay(player, cost))
                return RESULT.ERROR_SHORT_OF_RESOURCE;
            ack = ack with { Cost = trades.Pay(player, cost) };
            prices.Raise(player, item);
            bar.Refresh(player, othersOnly: true);
        }

        ack = ack with { WingmanList = bar.Guests(player), remainingSec = player.Account.BarWingmanRefreshDate - clock.Now };
        return RESULT.SUCCEED;
    }
}
