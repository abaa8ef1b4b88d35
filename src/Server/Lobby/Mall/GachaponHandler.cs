/*
 * Carries out one draw from a gacha that one of the player's open shops offers. Handle picks the
 * settings by the kind of draw, and Free or Paid checks them and hands out the rewards. Only after
 * a success is the player's GachaEntity created if need be, its counter and wait updated and the
 * deeds reported. GachaStates.BeginDay clears the counts and waits that Free checks, while the
 * counts of paid draws go on.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Draws once: free or for an advert a few times a day, with a wait in between, otherwise for the price.</summary>
public sealed class GachaponHandler(AllDataSheet design, Shops shops, Trades trades, Deeds deeds, GameClock clock)
    : IPlayerHandler<NetGachapon, NetGachaponAck>
{
    public RESULT Handle(Player player, NetGachapon request, ref NetGachaponAck ack)
    {
        if (design.Gacha.GetValueOrDefault(request.GachaID) is not { } gacha)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (!shops.Open(player).Any(shop =>
            design.ShopSetting[shop].PageType is { CatCase: PageType.CatOneofCase.Gacha } page && page.Gacha == request.GachaID))
        {
            return RESULT.ERROR_SHOP_NOT_OPENED;
        }

        // Find is used here and not Of, so that a refused draw leaves no new entity behind. If it
        // is null, the counts and waits passed on below are null as well.
        GachaEntity? known = GachaStates.Find(player, request.GachaID);
        RewardItem[] rewards = [];
        RESULT drawn = request.GachaType switch
        {
            EGachaType.EGachaType_Free => Free(player, gacha.FreeCycle, known?.FreeCount, known?.FreeCD, out rewards),
            EGachaType.EGachaType_NFree => Free(player, gacha.NFreeCycle, known?.NFreeCount, known?.NFreeCD, out rewards),
            EGachaType.EGachaType_AD => Free(player, gacha.ADFreeCycle, known?.ADFreeCount, known?.ADFreeCD, out rewards),
            EGachaType.EGachaType_General => Paid(player, gacha.GeneralSetting, known?.GeneralCount, out rewards),
            EGachaType.EGachaType_NGeneral => Paid(player, gacha.NGeneralSetting, known?.NGeneralCount, out rewards),
            _ => RESULT.ERROR_INVALID_PARAM,
        };
        if (drawn != RESULT.SUCCEED)
            return drawn;

        GachaEntity state = GachaStates.Of(player, request.GachaID);
        Count(state, gacha, request.GachaType);
        deeds.Add(player, gacha.SeasonMissionCondition, rewards.Length); // one from each parcel
        deeds.Add(player, UnlockType.CatOneofCase.OpenSupplyDrop, rewards.Length);
        ack = ack with { GachaEntityID = state.SerialNumber, Rewards = rewards };
        return RESULT.SUCCEED;
    }

    /// <summary>
    /// Runs only after a draw of the same type has succeeded, so the cycle read here was already
    /// found not to be null by Free. Paid draws are counted without a wait.
    /// </summary>
    private void Count(GachaEntity state, Gacha gacha, EGachaType type)
    {
        switch (type)
        {
            case EGachaType.EGachaType_Free:
                state.FreeCount++;
                state.FreeCD = NextOf(gacha.FreeCycle);
                break;
            case EGachaType.EGachaType_NFree:
                state.NFreeCount++;
                state.NFreeCD = NextOf(gacha.NFreeCycle);
                break;
            case EGachaType.EGachaType_AD:
                state.ADFreeCount++;
                state.ADFreeCD = NextOf(gacha.ADFreeCycle);
                break;
            case EGachaType.EGachaType_General:
                state.GeneralCount++;
                break;
            case EGachaType.EGachaType_NGeneral:
                state.NGeneralCount++;
                break;
        }
    }

    /// <summary>When the next free draw is possible. A wait ends with the day, which brings new free draws.</summary>
    private long NextOf(FreeGacha cycle) => Math.Min(clock.Now + cycle.Interval, clock.Tomorrow);

    private RESULT Free(Player player, FreeGacha? cycle, int? count, long? waitEnds, out RewardItem[] rewards)
    {
        rewards = [];
        // With a Number of 2, counts of 0 and 1 pass and 2 is refused. Before the first draw count
        // and waitEnds are null, and a comparison with null is false, so neither check stops the
        // player.
        if (cycle is null || count >= cycle.Number)
            return RESULT.ERROR_OUT_OF_RANGE;
        if (waitEnds > clock.Now)
            return RESULT.ERROR_STILL_CD;
        rewards = trades.GiveEach(player, cycle.GiveID);
        return RESULT.SUCCEED;
    }

    private RESULT Paid(Player player, GachaSetting? setting, int? count, out RewardItem[] rewards)
    {
        rewards = [];
        if (setting is null)
            return RESULT.ERROR_UNAVAILABLE;
        // The coming draw has the number count + 1: a null count looks for a row with N = 1, a
        // count of 9 for N = 10. If no row fits, or its GID isn't above 0, the general draw
        // applies.
        long give = setting.FirstDraw.FirstOrDefault(first => first.N == (count ?? 0) + 1)?.GID is > 0 and var special
            ? special
            : setting.GeneralDraw;
        Dictionary<long, int>? cost = trades.CostOf(give);
        // The price is checked before anything is taken, so a refused draw costs nothing and
        // leaves rewards empty.
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        trades.Pay(player, cost!);
        rewards = trades.GiveEach(player, give);
        return RESULT.SUCCEED;
    }
}
