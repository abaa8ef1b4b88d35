/*
 * Takes everything a day offers until the server refuses, lets a day pass and expects exactly the
 * same amounts again. TakeAll returns the counts by name, so that two days compare as
 * dictionaries, and Take does the counting.
 */
using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class DayTests
{
    [Fact]
    public void What_a_day_allows_the_next_one_allows_again()
    {
        const long Gift = 50300001;
        using var play = new Play();
        // Enough that the day's limit ends the drinks and gifts, not an empty purse.
        foreach (long item in new[] { ZDefine.ITEM_COIN, Gift })
            play.Supply(item, 100_000);
        CoreID pilot = play.Account.WingmanBackpack![0], gift = play.Stack(Gift)!.ID;
        Dictionary<string, int> today = TakeAll();
        // Zero would mean that nothing was offered, 100 that Take gave up before any limit showed.
        Assert.All(today, allowed => Assert.InRange(allowed.Value, 1, 99));
        play.Clock.PassDays(1);
        Assert.Equal(today, TakeAll());

        Dictionary<string, int> TakeAll()
        {
            var taken = new Dictionary<string, int>
            {
                ["films"] = Take<NetGetAD_Reward, NetGetAD_RewardAck>(new(play.Header, EADRewardType.AP)),
                ["films after five flights"] = Enumerable.Range(0, 5).Count(_ => FliesForFilm()),
                ["drinks"] = Take<NetBarGiveSTU, NetBarGiveSTUAck>(new(play.Header, pilot, Holdings.Item(ZDefine.ITEM_COIN))),
                ["gifts"] = Take<NetBarGiveSTU, NetBarGiveSTUAck>(new(play.Header, pilot, gift)),
            };
            foreach ((long id, Design.Gacha row) in play.Design.Gacha)
                foreach ((EGachaType type, Design.FreeGacha? free) in new[]
                {
                    (EGachaType.EGachaType_Free, row.FreeCycle),
                    (EGachaType.EGachaType_NFree, row.NFreeCycle),
                    (EGachaType.EGachaType_AD, row.ADFreeCycle),
                })
                {
                    // A missing cycle means there is no such free draw to test.
                    if (free is not null)
                        taken[$"{id} {type}"] = Take<NetGachapon, NetGachaponAck>(new(play.Header, id, type));
                }

            return taken;
        }

        // The flight itself has to succeed; only the film after it may be refused, which counts as
        // false.
        bool FliesForFilm()
        {
            const long First = 20000101;
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
            play.Do<NetStageResult, NetStageResultAck>(new(play.Header, First, 0, 0, 1000, 0, 0, 0, 9, 9));
            return play.Player.Ask<NetGetAD_Reward, NetGetAD_RewardAck>(new(play.Header, EADRewardType.Battle)).Result.ResponseCode
                == RESULT.SUCCEED;
        }

        int Take<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult
        {
            int taken = 0;
            // The bound ends the loop where the server never refuses.
            while (taken < 100 && play.Player.Ask<TRequest, TAck>(request).Result.ResponseCode == RESULT.SUCCEED)
                taken++;
            return taken;
        }
    }
}
