/*
 * Compares what ZUtility.WhatComesFrom promises for a reward with what the server hands out. The
 * constructor points one shop offer at a sample reward, and the test fills that sample with a copy
 * of each fixed reward in turn and buys it. Client and servers work from the same design document
 * here, so Dispose has to undo the changes. The test runs for a new player and for one who already
 * owns much.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Rules;

public sealed class PromisedRewardsTests : IDisposable
{
    private const long Shelf = 37000001, Offer = 38000102, Sample = 999_999;

    private readonly HeadlessGame _game = new();
    private readonly AllDataSheet _design;
    private readonly long _usual;

    public PromisedRewardsTests()
    {
        _game.SignIn();
        _design = ZentorDocument.Instance!;
        _usual = _design.ShopItem[Offer].GiveID;
        _design.ShopItem[Offer].GiveID = Sample;
        // This row gives the pass points that are added to each sample; it shares the number
        // Sample with the reward, but in another table.
        _design.GiveScopePro[Sample] = new GiveScopePro
        {
            Table = "Items", OS = new ObjScopeArray { List = { new ObjScope { ID = ZDefine.ITEM_ELITE_PASS_INTEGRAL } } },
        };
    }

    public void Dispose()
    {
        // The next test reads the same document.
        _design.ShopItem[Offer].GiveID = _usual;
        _design.GiveScopePro.Remove(Sample);
        _design.Give.Remove(Sample);
        _game.Dispose();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // for much of it comes duskstone
    public void What_windows_promise_for_a_reward_comes(bool ownsAll)
    {
        if (ownsAll)
            GiveAll();
        // Other rewards are draws.
        foreach ((long id, Give reward) in _design.Give
            .Where(row => row.Value.GiveType.Count > 0 && row.Value.GiveType.All(type => type.ST.ObjList != null)).ToArray())
        {
            // The shop gives it for nothing, with a mark for the pass: it sells no single thing that the player can't use.
            Give sample = _design.Give[Sample] = reward.Clone();
            // Only the clone loses its price, so the reward under test stays as it is. The rows
            // were copied to an array first because storing the sample changes the table being
            // walked.
            sample.GiveCostID.Clear();
            sample.GiveType.Add(new GiveType { ST = new ScopeType { ObjList = new IntArray { ID = { Sample } } } });
            (long Item, int[] Amount)[] promised = [.. ZUtility.WhatComesFrom(id)
                .Select(thing => (thing.Item, ZUtility.ParstGiveCount(thing.Amount)!))];
            // The promise is already worked out by now; after the purchase it would describe a
            // player who owns the reward.
            ILookup<long, int> came = _game.Run(() => ZClient.Instance!.BuyShopItem(Shelf, Offer)).Rewards
                .ToLookup(thing => thing.cid.ID, thing => thing.num);
            // Taking both sides finds things that were promised but didn't come, and things that
            // came without a promise.
            foreach (long item in promised.Select(thing => thing.Item)
                .Union(came.Select(thing => thing.Key)).Where(item => item != ZDefine.ITEM_ELITE_PASS_INTEGRAL))
            {
                int[][] amounts = [.. promised.Where(thing => thing.Item == item).Select(thing => thing.Amount)];
                // Promises of one item add up, low ends and high ends apart: "10~20" and "7" allow
                // 17 to 27. An item without a promise allows 0 only.
                Assert.True(came[item].Sum() >= amounts.Sum(amount => amount[0]) && came[item].Sum() <= amounts.Sum(amount => amount[^1]),
                    $"reward {id}, {item}: {came[item].Sum()} came");
            }
        }
    }

    private void GiveAll()
    {
        long me = ZClient.Account!.ID.ID;
        foreach (long id in _design.Items.Where(row => row.Value.Type == ItemType.Helmet)
            .Select(row => row.Key).Concat(_design.AirplaneSkins.Keys).Concat(_design.Wingmen.Keys))
        {
            _game.Servers.Patron.Give(me, id, 1);
        }

        // The stars are raised on the server's side, to the last index of StarInfo.
        _game.Servers.Patron.Look(me, player =>
        {
            foreach (WingmanEntity pilot in player.All<WingmanEntity>(player.Account.WingmanBackpack))
                pilot.Star = _design.Wingmen[pilot.Template].StarInfo.Count - 1;
            return true;
        });
        // The client has to fetch the player again, or its promises would rest on what was owned
        // before.
        _game.Run(ZClient.Instance!.GetPlayerInfo);
    }
}
