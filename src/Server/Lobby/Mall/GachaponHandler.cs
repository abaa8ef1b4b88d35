using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>One draw: free and for an advert so many times a day with a wait between, else for its price.</summary>
public sealed class GachaponHandler(AllDataSheet design, GachaStates states, Shops shops, Trades trades, Deeds deeds, GameClock clock) : IPlayerHandler<NetGachapon, NetGachaponAck>
{
    public void Prepare(Player player) => states.AddAll(player);

    public RESULT Handle(Player player, NetGachapon request, ref NetGachaponAck ack)
    {
        if (design.Gacha.GetValueOrDefault(request.GachaID) is not { } gacha)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (!shops.Open(player).Any(shop => design.ShopSetting[shop].PageType is { CatCase: PageType.CatOneofCase.Gacha } page && page.Gacha == request.GachaID))
            return RESULT.ERROR_SHOP_NOT_OPENED;

        GachaEntity state = states.Of(player, request.GachaID);
        RewardItem[] rewards;
        RESULT drawn;
        switch (request.GachaType)
        {
            case EGachaType.EGachaType_Free:
                drawn = Free(player, gacha.FreeCycle, state.FreeCount, state.FreeCD, out rewards);
                if (drawn == RESULT.SUCCEED)
                    (state.FreeCount, state.FreeCD) = (state.FreeCount + 1, clock.Now + gacha.FreeCycle.Interval);
                break;
            case EGachaType.EGachaType_NFree:
                drawn = Free(player, gacha.NFreeCycle, state.NFreeCount, state.NFreeCD, out rewards);
                if (drawn == RESULT.SUCCEED)
                    (state.NFreeCount, state.NFreeCD) = (state.NFreeCount + 1, clock.Now + gacha.NFreeCycle.Interval);
                break;
            case EGachaType.EGachaType_AD:
                drawn = Free(player, gacha.ADFreeCycle, state.ADFreeCount, state.ADFreeCD, out rewards);
                if (drawn == RESULT.SUCCEED)
                    (state.ADFreeCount, state.ADFreeCD) = (state.ADFreeCount + 1, clock.Now + gacha.ADFreeCycle.Interval);
                break;
            case EGachaType.EGachaType_General:
                drawn = Paid(player, gacha.GeneralSetting, state.GeneralCount, out rewards);
                if (drawn == RESULT.SUCCEED)
                    state.GeneralCount++;
                break;
            case EGachaType.EGachaType_NGeneral:
                drawn = Paid(player, gacha.NGeneralSetting, state.NGeneralCount, out rewards);
                if (drawn == RESULT.SUCCEED)
                    state.NGeneralCount++;
                break;
            default:
                return RESULT.ERROR_INVALID_PARAM;
        }

        if (drawn != RESULT.SUCCEED)
            return drawn;
        deeds.Add(player, gacha.SeasonMissionCondition, 1);
        deeds.Add(player, UnlockType.CatOneofCase.OpenSupplyDrop, 1);
        ack = ack with { GachaEntityID = state.SerialNumber, Rewards = rewards };
        return RESULT.SUCCEED;
    }

    private RESULT Free(Player player, FreeGacha? cycle, int count, long waitEnds, out RewardItem[] rewards)
    {
        rewards = [];
        if (cycle is null || count >= cycle.Number)
            return RESULT.ERROR_OUT_OF_RANGE;
        if (waitEnds > clock.Now)
            return RESULT.ERROR_STILL_CD;
        rewards = trades.Give(player, cycle.GiveID);
        return RESULT.SUCCEED;
    }

    private RESULT Paid(Player player, GachaSetting? setting, int count, out RewardItem[] rewards)
    {
        rewards = [];
        if (setting is null)
            return RESULT.ERROR_UNAVAILABLE;
        long give = setting.FirstDraw.FirstOrDefault(first => first.N == count + 1)?.GID is > 0 and var special ? special : setting.GeneralDraw;
        Dictionary<long, int>? cost = trades.CostOf(give);
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        trades.Pay(player, cost!);
        rewards = trades.Give(player, give);
        return RESULT.SUCCEED;
    }
}
