/*
 * Tests the server's shops, draws, season, errands and mail by sending requests as a player would
 * and comparing the answers with the player's account. New builds a Play whose design tables hold
 * a few small rows, and a test may change those rows before play starts; some tests take a plain
 * Play with the tables as they come. Do sends a request that has to succeed, Fail returns the code
 * of one that has to be refused, and Ask leaves the outcome to the caller. Time stands still
 * unless a test moves play.Clock, so stocks, terms and waits can be checked to the second.
 * Requests change the state kept in play, so the order of steps within a test matters.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;

namespace Zentor.Server.Tests;

/// <summary>Shops, draws, the season and errands, on a few rows of their own.</summary>
public sealed class MallTests
{
    // Prices and rewards.
    private const long Coins = 1, Ticket = 2, Aircraft = 3, Nothing = 4;

    // Shops.
    private const long Daily = 10, Banner = 11, PassShop = 12;
    private const long Offer = 20, PassOffer = 21;
    /// <summary>
    /// Keys of rows in separate tables. New clears the activities, so Term exists only where a test
    /// adds it.
    /// </summary>
    private const long Draws = 30, Pass = 31, SeasonRow = 32, Term = 33;

    /// <summary>
    /// The Daily shop and both daily missions carry this same condition, which is why a purchase
    /// there moves the missions forward.
    /// </summary>
    private static readonly MissisonConditionType _buying = MissisonConditionType.MpurchaseDailyPackages;

    [Fact]
    public void Offer_is_bought_as_often_as_there_are_some_left_today()
    {
        using Play play = New();
        // Asks the server anew on each call, so it shows the stock of that moment. Single also
        // checks that the shop lists one item and no more.
        SShopItem Shown() => play.Do<NetGetShops, NetGetShopsAck>(new(play.Header, false, Daily)).Shops.Single().items.Single();
        Assert.Equal(new SShopItem(Offer, 3, 3), Shown());
        (int coins, int stones) = (play.Account.Coin, play.Account.Stone);
        // Two at once cost 2 x 5 stones and bring 2 x 100 coins, told as one reward of 200. One of
        // the three is left.
        RewardItem[] got = play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 2)).Rewards;
        Assert.Equal([new RewardItem(new CoreID("Item", ZDefine.ITEM_COIN), 200)], got);
        Assert.Equal((coins + 200, stones - 10, 1), (play.Account.Coin, play.Account.Stone, Shown().num));
        // Two are asked for while one is left, and the whole purchase is refused instead of being
        // cut down to one.
        Assert.Equal(RESULT.ERROR_SHOP_TIMES_NOT_ENOUGH, play.Fail<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 2)));
        // PassOffer is a valid item, but this shop doesn't list it. An item must be bought in the
        // shop that sells it.
        Assert.Equal(RESULT.ERROR_SHOP_ITEM_NOT_FOUND, play.Fail<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, PassOffer, 1)));
        play.Clock.PassDays(1);
        Assert.Equal(3, Shown().num);
        // Leaves a purchase on record that is dated a day later than the clock after the next
        // step. Such a record must not reduce the stock, so three are shown again.
        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 1));
        play.Clock.PassDays(-1); // the computer's clock was ahead
        Assert.Equal(3, Shown().num);
    }

    /// <summary>The game's days begin at 20:00.</summary>
    /// <param name="first">Days from a Monday to the noon at which the event is visited.</param>
    /// <param name="left">Hours until it ends then.</param>
    /// <param name="next">Stock at the next noon, after one of three was bought.</param>
    [Theory]
    [InlineData(5, 32, 2, 6, 7)]
    [InlineData(6, 32, 2, 0, 1)]
    [InlineData(5, 8, 3, 1, 2, 3, 4, 5, 6, 7)] // an event of all days begins anew each day
    public void Event_goes_on_over_night_and_comes_back_with_new_stock(int first, int left, int next, params int[] weekDays)
    {
        using Play play = New(design =>
        {
            // Ties the shop to the activity below, which names it in ShopEnable and sets the week
            // days on which it is open.
            design.ShopSetting[Daily].ActivityType = true;
            design.Activity[Term] = new Activity
            {
                ActivityType = new ActivityType { ShopEnable = new IntArray { ID = { Daily } } },
                DaySetting = { weekDays.Select(day => (long)day) },
            };
        });
        SShop Shown() => play.Do<NetGetShops, NetGetShopsAck>(new(play.Header, false, Daily)).Shops.Single();
        play.Clock.PassDays(first);
        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 1));
        Assert.Equal((2, left * 3600L), (Shown().items.Single().num, Shown().duration_CD));
        // The list of activities must give the same end as the shop does, in seconds.
        Assert.Equal(left * 3600,
            play.Do<NetOpenActivities, NetOpenActivitiesAck>(new(play.Header)).ActivityInfoList.Single().RemainingTime);
        play.Clock.PassDays(1);
        // At the next noon 8 hours remain in each case. An event of two days still has the stock
        // of its first day, 2, while one of all days has begun anew with 3.
        Assert.Equal((next, 8 * 3600L), (Shown().items.Single().num, Shown().duration_CD));
        // Seven days after the first visit the event runs again, with full stock and the same time
        // left.
        play.Clock.PassDays(6);
        Assert.Equal((3, left * 3600L), (Shown().items.Single().num, Shown().duration_CD));
    }

    [Fact]
    public void Skin_that_the_player_has_is_sold_out()
    {
        const long Skin = 10000402;
        using Play play = New(design =>
        {
            // Replaces the scope of 100 coins, so whatever was paid in coins, Offer included, now
            // gives the skin.
            design.GiveScopePro[1] =
                new GiveScopePro { Table = "AirplaneSkins", OS = new ObjScopeArray { List = { new ObjScope { ID = Skin } } } };
            design.ShopSetting[Daily].PageType.General.ShopItemID.Add(PassOffer); // with nothing else to sell the shop would close
        });
        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 1));
        Assert.Contains(play.Account.SkinBackpack!, skin => skin.ID == Skin);
        // The new day would bring the stock back to 3, so the 0 that follows can only come from
        // owning the skin.
        play.Clock.PassDays(1);
        Assert.Equal(0, play.Do<NetGetShops, NetGetShopsAck>(new(play.Header, false, Daily)).Shops.Single().items[0].num);
        Assert.Equal(RESULT.ERROR_SHOP_TIMES_NOT_ENOUGH, play.Fail<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 1)));
    }

    [Fact]
    public void Purchase_is_repeated_for_whoever_asks_once_more_but_not_for_a_lost_answer()
    {
        using Play play = New();
        play.Player.Counts = false; // otherwise the client would say which answers arrived
        play.Player.Login();
        int coins = play.Account.Coin;
        void Buy() => play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 1));
        // Each purchase that is carried out brings 100 coins, so the coins gained tell how many
        // there were. The Daily shop sells three a day, just as many as this test needs.
        int Bought() => (play.Account.Coin - coins) / 100;

        // The same request right after a new login is taken for a repetition and answered without
        // a second purchase. Once more on the same connection it is a purchase of its own.
        Buy();
        play.Player.Login(); // the connection is gone, and the client can't know whether it was heard
        Buy();
        Assert.Equal(1, Bought());
        Buy();
        Assert.Equal(2, Bought());
        play.Player.Login();
        Buy();
        Assert.Equal(2, Bought());

        // Five seconds and a second broken connection don't end the chance to repeat, as no
        // request came in between.
        play.Player.Login();
        play.Clock.Pass(5);
        play.Player.Dispose(); // this connection breaks, too, before any request
        play.Player.Login();
        Buy();
        Assert.Equal(2, Bought());

        // After a minute the same request counts as a new purchase, even though it is again the
        // first one after a login.
        play.Player.Login();
        play.Clock.Pass(60); // a lost answer would have been asked for at once
        Buy();
        Assert.Equal(3, Bought());
    }

    [Fact]
    public void Draw_is_free_once_a_day_and_the_first_paid_one_cheap()
    {
        using Play play = New();
        // Gives the ID of the player's record for these draws, 0 while there is none. 999 is no
        // draw in the tables, and Single checks that it adds no entry to the answer.
        long State() => play.Do<NetGachaInfo, NetGachaInfoAck>(new(play.Header, [Draws, 999])).Gacha2EntityList.Single().ID2;
        Assert.Equal(0, State()); // no draws yet
        int owned = play.Account.AirplaneBackpack!.Count;
        NetGachaponAck Draw(EGachaType type) => play.Do<NetGachapon, NetGachaponAck>(new(play.Header, Draws, type));

        Assert.Equal("Airplane", Draw(EGachaType.EGachaType_Free).Rewards.Single().cid.Category);
        Assert.Equal((1, owned + 1), (play.Get<GachaEntity>(State()).FreeCount, play.Account.AirplaneBackpack!.Count));
        Assert.Equal(RESULT.ERROR_OUT_OF_RANGE,
            play.Fail<NetGachapon, NetGachaponAck>(new(play.Header, Draws, EGachaType.EGachaType_Free)));
        // Read after the free draw, so the comparisons below cover the paid draws alone.
        int stones = play.Account.Stone, tickets = play.Count(ZDefine.ITEM_GOLD_GACHA_TICKET);
        // The setting names Aircraft as first draw, for 5 stones, and Ticket for those after it,
        // for one ticket. The free draw before did not use up the cheap one.
        Draw(EGachaType.EGachaType_General);
        Assert.Equal((stones - 5, tickets), (play.Account.Stone, play.Count(ZDefine.ITEM_GOLD_GACHA_TICKET)));
        Draw(EGachaType.EGachaType_General);
        Assert.Equal((stones - 5, tickets - 1), (play.Account.Stone, play.Count(ZDefine.ITEM_GOLD_GACHA_TICKET)));
        play.Clock.PassDays(1);
        Draw(EGachaType.EGachaType_Free);
    }

    /// <summary>
    /// The free draw has an interval of four hours and a number of three a day, so here the wait is
    /// the limit and not the count.
    /// </summary>
    [Fact]
    public void Wait_for_a_free_draw_ends_with_the_day_at_the_latest()
    {
        using Play play =
            New(design => design.Gacha[Draws].FreeCycle = new FreeGacha { GiveID = Aircraft, Number = 3, Interval = 4 * 3600 });
        NetGachaInfoAck Info() => play.Do<NetGachaInfo, NetGachaInfoAck>(new(play.Header, [Draws]));
        // Moves to half an hour before the game's day ends, since remainingSec2Refresh counts the
        // seconds up to then.
        play.Clock.Pass(Info().remainingSec2Refresh - 1800);
        play.Do<NetGachapon, NetGachaponAck>(new(play.Header, Draws, EGachaType.EGachaType_Free));
        // FreeCD is a point in time in Unix seconds. The interval alone would give 14400 seconds
        // of waiting, but the end of the day comes first, after 1800.
        Assert.Equal(1800, play.Get<GachaEntity>(Info().Gacha2EntityList.Single().ID2).FreeCD - play.Clock.GetUtcNow().ToUnixTimeSeconds());
        play.Clock.Pass(1800);
        play.Do<NetGachapon, NetGachaponAck>(new(play.Header, Draws, EGachaType.EGachaType_Free));
    }

    [Fact]
    public void Ten_parcels_bring_ten_things_and_count_as_ten()
    {
        const long Ten = 990;
        using Play play = New(design =>
        {
            design.Give[Ten] = new Give { GiveType = { Listed(1) } };
            // Gives the scope of 100 coins ten times over. Listed makes a new object on each call,
            // so the other gifts keep their own number.
            design.Give[Ten].GiveType[0].KT = new KindType { NM = new NumberMethod { Value = 10 } };
            design.Gacha[Draws].NGeneralSetting = new GachaSetting { GeneralDraw = Ten };
            design.Gacha[Draws].SeasonMissionCondition = _buying;
            // Raises the goal from 2 to 20, so that all ten can be counted before the mission is
            // done.
            design.SeasonMission[40].MissionNumber = 20;
        });
        // The season is asked for before the draw, so that its mission is there to count. The
        // mission itself is read again afterwards.
        Season season = play.Get<Season>(play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).SeasonID);
        int coins = play.Account.Coin;
        RewardItem[] rewards = play.Do<NetGachapon, NetGachaponAck>(new(play.Header, Draws, EGachaType.EGachaType_NGeneral)).Rewards;
        // Ten rewards of 100 each, not one of 1000: parcels in a draw stay separate.
        Assert.Equal(Enumerable.Repeat(100, 10), rewards.Select(reward => reward.num));
        Assert.Equal((coins + 1000, 10), (play.Account.Coin, play.Get<MissionEntity>(season.DG!.Single()).Value));
    }

    [Fact]
    public void Raised_odds_are_as_much_higher_as_they_say()
    {
        const long Halcyon = 210400;
        const int Drawn = 20_000;
        using Play play = New(design =>
        {
            design.GiveScopeExtend[1] = new GiveScopeExtend
            {
                Table = "Airplanes", OE = new ObjExtendArray { List = { new ObjExtend { ID = Halcyon, Prob = 2 } } },
            };
            design.GiveScopePro[2].GiveScopeExtendID = new IntArray { ID = { 1 } };
        });
        // Draws straight from the trading rules, without requests or payment. The fixed seed makes
        // the result the same on each run, so the narrow bounds can't fail by chance.
        var trades = new Trades(play.Design, new Items(play.Design, new Deeds(play.Design, new Conditions(play.Design))), new Random(1));
        ILookup<long, RewardItem> found = Enumerable.Range(0, Drawn)
            .Select(_ => trades.Draw(Aircraft).Single()).ToLookup(reward => reward.cid.ID);
        // The count each kind would have at equal odds. Kinds are counted from what was drawn,
        // which relies on each having turned up at least once.
        double fair = (double)Drawn / found.Count;
        Assert.InRange(found[Halcyon].Count() / fair, 1.9, 2.1);
        // If one of n kinds has the share 2/n, the other n - 1 divide what is left, which is (n -
        // 2) / (n - 1) of the equal share each. With 10 kinds one gets 20 % and the others 8.9 %
        // instead of 10 %, a factor of 0.889.
        double others = (found.Count - 2.0) / (found.Count - 1);
        Assert.All(found.Where(one => one.Key != Halcyon), one => Assert.InRange(one.Count() / fair / others, 0.85, 1.15));
    }

    [Fact]
    public void Season_counts_missions_and_the_pass_pays_for_levels()
    {
        using Play play = New();
        Season season = play.Get<Season>(play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).SeasonID);
        MissionEntity free = play.All<MissionEntity>(season.DG).Single(), elite = play.All<MissionEntity>(season.DE).Single();
        // Neither mission has been worked on yet, and asking for the reward too early is refused.
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED,
            play.Fail<NetGetMissionReward, NetGetMissionRewardAck>(new(play.Header, [free.SerialNumber])));
        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, Daily, Offer, 2));
        Assert.Equal((2, 2), (play.Get<MissionEntity>(free.ID).Value, play.Get<MissionEntity>(elite.ID).Value));

        // The elite mission is done too, but only owners of the pass are paid for it.
        long[] both = [free.SerialNumber, elite.SerialNumber];
        Assert.Equal([free.SerialNumber], play.Do<NetGetMissionReward, NetGetMissionRewardAck>(new(play.Header, both)).MissionEntityList);
        Assert.Equal((2, 50), (play.Account.SeasonLV, play.Account.SeasonScore)); // 150 points, a level takes 100
        PassInfo Shown() => play.Do<NetGetAccPassInfo, NetGetAccPassInfoAck>(new(play.Header, [Pass])).PassList.Single();
        // The two -1 say that nothing was taken yet on the free and on the paid track; the last
        // number is the highest reward within reach. Rewards count from 0, so level 2 reaches
        // index 1.
        Assert.Equal(new PassInfo(Pass, false, -1, -1, 1), Shown());
        // Asks for the free track up to index 2 and gets 0 and 1, as index 2 needs level 3.
        Assert.Equal([0, 1], play.Do<NetObtainPassRewards, NetObtainPassRewardsAck>(new(play.Header, Pass, 0, 2)).ObtainIndexList);
        // An empty result is no error.
        Assert.Empty(play.Do<NetObtainPassRewards, NetObtainPassRewardsAck>(new(play.Header, Pass, 0, 2)).Rewards);
        // Track 1 is the paid one and stays closed without the pass, whatever the level.
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED, play.Fail<NetObtainPassRewards, NetObtainPassRewardsAck>(new(play.Header, Pass, 1, 2)));

        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, PassShop, PassOffer, 1));
        // The pass can be owned once, so a second purchase in the same season is refused as sold
        // out.
        Assert.Equal(RESULT.ERROR_SHOP_TIMES_NOT_ENOUGH,
            play.Fail<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, PassShop, PassOffer, 1)));
        Assert.Equal(new PassInfo(Pass, true, 1, -1, 1), Shown());
        play.Do<NetObtainPassRewards, NetObtainPassRewardsAck>(new(play.Header, Pass, 1, 1));
        // The elite mission was left unpaid before, and now that the pass is owned its points can
        // still be fetched.
        play.Do<NetGetMissionReward, NetGetMissionRewardAck>(new(play.Header, both));

        // Buy two levels. The present one costs only its missing points.
        (int level, int score, int stones) = (play.Account.SeasonLV, play.Account.SeasonScore, play.Account.Stone);
        season = play.Get<Season>(season.ID);
        play.Clock.PassDays(1);
        // Today's mission takes its place.
        Assert.Equal(free.ID, play.Get<Season>(play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).SeasonID).DG!.Single());
        // The record keeps its ID and starts again from 0, so whoever holds the ID sees the new
        // day's mission.
        Assert.Equal((0, true), (play.Get<MissionEntity>(free.ID).Value, play.Get<MissionEntity>(free.ID).EventType > 0));
        // There are rewards for four levels only, and no level above the last can be bought.
        if (level < 4)
        {
            play.Do<NetSeasonLvUpgrade, NetSeasonLvUpgradeAck>(new(play.Header, season.Template, level + 1));
            // A full level costs 50 stones and the points already there are taken off. With a
            // score of 60 that is 50 x 40 / 100 = 20 stones, after which the score stands at 0.
            Assert.Equal((level + 1, 0, stones - 50 * (100 - score) / 100),
                (play.Account.SeasonLV, play.Account.SeasonScore, play.Account.Stone));
        }
    }

    [Fact]
    public void Season_that_ends_is_followed_by_one_in_which_nothing_is_reached()
    {
        // Four weeks from a Monday; the clock of the tests stands years later, in the middle of a term.
        using Play play = New(design =>
        {
            // Ties the shop that sells the pass to the activity below, whose span of 28 days sets
            // the length of the season's terms.
            design.ShopSetting[PassShop].ActivityType = true;
            design.Activity[Term] = new Activity
            {
                ActivityType = new ActivityType { ShopEnable = new IntArray { ID = { PassShop } } },
                StartDateTime = new Design.DateTime { Date = new Date { Y = 2020, M = 1, D = 5 }, Time = new Time { H = 20 } },
                EndDateTime = new Design.DateTime { Date = new Date { Y = 2020, M = 2, D = 2 }, Time = new Time { H = 20 } },
            };
            // Missions 51 to 54 belong to weeks 1 to 4, one each, so the IDs in the season's list
            // show which weeks have been opened.
            for (int week = 1; week <= 4; week++)
            {
                design.SeasonMission[50 + week] = new SeasonMission
                {
                    MissionClass = MissionClass.Weekly, Week = week, MissionCondition = MissisonConditionType.Mdrink, MissionNumber = 1,
                };
                design.SeasonSetting[SeasonRow].WeeklyGeneral.Add(new IntArray { ID = { 50 + week } });
            }
        });
        Season Info() => play.Get<Season>(play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).SeasonID);
        PassInfo Shown() => play.Do<NetGetAccPassInfo, NetGetAccPassInfoAck>(new(play.Header, [Pass])).PassList.Single();
        int week = Info().WeekIndex;
        // WeekIndex counts from 0 and missions of past weeks stay in the list. In the third week
        // the index is 2 and the list holds 51, 52 and 53.
        Assert.Equal(Enumerable.Range(1, week + 1).Select(one => 50L + one),
            play.All<MissionEntity>(Info().WG).Select(mission => mission.Template));

        // Pays for the pass, 5 stones, and for three levels at 50 each.
        play.Supply(ZDefine.ITEM_STONE, 500);
        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, PassShop, PassOffer, 1));
        play.Do<NetSeasonLvUpgrade, NetSeasonLvUpgradeAck>(new(play.Header, SeasonRow, 4));
        // At 100 points a level, 250 would be worth more than two further levels. The level stays
        // at 4 and the score stops at 100.
        play.Supply(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 250);
        Assert.Equal((4, 100), (play.Account.SeasonLV, play.Account.SeasonScore)); // there is no fifth reward
        Assert.Equal(RESULT.ERROR_OUT_OF_RANGE, play.Fail<NetSeasonLvUpgrade, NetSeasonLvUpgradeAck>(new(play.Header, SeasonRow, 5)));
        foreach (int track in new[] { 0, 1 })
            play.Do<NetObtainPassRewards, NetObtainPassRewardsAck>(new(play.Header, Pass, track, 3));
        Assert.Equal(new PassInfo(Pass, true, 3, 3, 3), Shown());

        // The rest of this season, and not a day more.
        long weekEnds = play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).WeekRefresh;
        // Whole weeks after this one, plus the full days left in it. The division drops the hours
        // from noon to the end of the day, so the loop stops at noon of the season's last day.
        // With index 1 and 6 days 8 hours left this is 14 + 6 = 20.
        long daysLeft = (3 - week) * 7 + (weekEnds - play.Clock.GetUtcNow().ToUnixTimeSeconds()) / 86400;
        for (; daysLeft > 0; daysLeft--)
            play.Clock.PassDays(1);
        Assert.Equal((3, true), (Info().WeekIndex, Shown().ObtainPass));
        play.Clock.PassDays(1);
        // Asked before anything else in the new season, so the question about the pass must itself
        // notice that the old one is over.
        Assert.Equal(new PassInfo(Pass, false, -1, -1, 0), Shown());
        // Info comes first in the tuple on purpose: C# evaluates from left to right, and the
        // account is read after the answer has arrived.
        Assert.Equal((0, 1, 0), (Info().WeekIndex, play.Account.SeasonLV, play.Account.SeasonScore));
        Assert.Equal([51L], play.All<MissionEntity>(Info().WG).Select(mission => mission.Template));
    }

    [Fact]
    public void Season_asks_no_work_of_a_finished_workshop()
    {
        using var play = new Play();
        Assert.Contains(MissisonConditionType.MtechnologyItem, AskedWeekly(play)); // in the third week
        foreach ((long item, int count) in new[]
        {
            (ZDefine.ITEM_COIN, 200_000),
            (ZDefine.ITEM_RDRES_COMMON, 200), (ZDefine.ITEM_RDRES_RARE, 100), (ZDefine.ITEM_RDRES_EPIC, 100),
        })
        {
            // Hands the materials over on the server's side, without a request. The client learns
            // of them through the Load that follows.
            play.Servers.Patron.Give(play.Player.AccountID, item, count);
        }

        play.Player.Load();
        int steps = 0;
        // Each round looks for the first upgrade that succeeds, battle items before special
        // equipment, and then starts over. It ends when all are refused, which is why Ask is used
        // here and not Do.
        while (play.Design.BattleItems.Keys.Any(item =>
                Improves(play.Player.Ask<NetBattleItemUpgrade, NetBattleItemUpgradeAck>(new(play.Header, item))))
            || play.All<SpecialEquipmentEntity>(play.Account.SpEquipBackpack).Any(equipment => Improves(
                play.Player.Ask<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(new(play.Header, equipment.SerialNumber)))))
        {
            steps++;
        }

        // A lack of materials would end the loop as well, so the exact number of steps is checked
        // too.
        Assert.Equal(40, steps);
        play.Clock.PassDays(28);
        Assert.DoesNotContain(MissisonConditionType.MtechnologyItem, AskedWeekly(play));

        static bool Improves(IZentorNetworkResult ack) => ack.Result.ResponseCode == RESULT.SUCCEED;
    }

    [Fact]
    public void Season_asks_a_player_who_has_everything_for_nothing_that_is_finished()
    {
        using var play = new Play();
        // The first set is the part that must be contained in the second. It makes sure that these
        // missions are asked for while there is still something to do.
        Assert.Superset(
            new HashSet<MissisonConditionType> { MissisonConditionType.MairplaneUpgrade, MissisonConditionType.MinstallComponents },
            AskedWeekly(play).ToHashSet());
        // Gives the player everything at once on the server's side. The missions are then looked
        // at 28 days later, when none of the finished kinds may appear.
        play.Servers.Patron.Complete(play.Player.AccountID);
        play.Clock.PassDays(28);
        Assert.Empty(AskedWeekly(play).Intersect([
            MissisonConditionType.MairplaneUpgrade, MissisonConditionType.MinstallComponents, MissisonConditionType.MtechnologyItem,
            MissisonConditionType.Mdrink, MissisonConditionType.MgiveGift, MissisonConditionType.MwingmenTraining,
        ]));
    }

    [Theory]
    [InlineData(50, true)]
    [InlineData(1, false)]
    public void Season_asks_to_train_pilots_while_one_is_below_the_last_level(int last, bool asks)
    {
        using var play = new Play(design =>
        {
            // With a last level of 1 new pilots have nothing left to learn, and the mission must
            // not be offered. With 50 they have.
            foreach (Wingman pilot in design.Wingmen.Values)
                pilot.MaxLV = last;
        });
        Assert.Equal(asks, AskedWeekly(play).Contains(MissisonConditionType.MwingmenTraining));
    }

    /// <summary>Terms change with the game's day, at whatever hour it begins. Nothing reached on a term's first day is lost.</summary>
    /// <param name="days">Days from the first day's noon to the last noon of the term.</param>
    [Theory]
    [InlineData(3, 27)]
    [InlineData(12, 26)] // at noon the day after has just begun
    [InlineData(20, 27)]
    public void Pass_bought_an_hour_after_the_season_began_is_there_to_its_last_day(int dayBegins, int days)
    {
        using Play play = New(design =>
        {
            // The term begins and ends at 11:00, but it changes with the game day that holds that
            // hour. Counting the start as calendar day 1, days from 3:00 end it on day 29 at 3:00,
            // so noon of day 28 is the last, 27 days on. Days from 12:00 end it on day 28 at noon,
            // which is already outside, leaving 26. Days from 20:00 end it on day 28 at 20:00,
            // leaving 27.
            design.GameConfigs.TimeZone = dayBegins;
            design.ShopSetting[PassShop].ActivityType = true;
            design.Activity[Term] = new Activity
            {
                ActivityType = new ActivityType { ShopEnable = new IntArray { ID = { PassShop } } },
                StartDateTime = new Design.DateTime { Date = new Date { Y = 2026, M = 7, D = 6 }, Time = new Time { H = 11 } },
                EndDateTime = new Design.DateTime { Date = new Date { Y = 2026, M = 8, D = 3 }, Time = new Time { H = 11 } },
            };
        });
        bool IsOwned() => play.Do<NetGetAccPassInfo, NetGetAccPassInfoAck>(new(play.Header, [Pass])).PassList.Single().ObtainPass;
        play.Supply(ZDefine.ITEM_STONE, 500);
        play.Do<NetBuyShopItem, NetBuyShopItemAck>(new(play.Header, PassShop, PassOffer, 1));
        for (int day = 0; day < days; day++)
        {
            // Asked on each day and not only on the last, since a change of day or week in between
            // could lose the pass too.
            play.Clock.PassDays(1);
            Assert.True(IsOwned(), $"lost after {day + 1} days");
        }

        play.Clock.PassDays(1);
        Assert.False(IsOwned());
    }

    [Fact]
    public void Team_is_away_until_its_errand_is_done()
    {
        using Play play = New();
        NetDispatchMissionAck List() => play.Do<NetDispatchMission, NetDispatchMissionAck>(new(play.Header));
        // The list has several places although the table holds a single errand, so each place
        // needs an ID of its own for the two to be told apart.
        long errand = List().Infos[0].Mission_CID, other = List().Infos[1].Mission_CID;
        Assert.Equal(play.Design.GameConfigs.MaximumDispatchTask, List().Infos.Length);
        long[] aircraft = [play.Account.AirplaneBackpack![0].ID], pilots = [play.Account.WingmanBackpack![0].ID];
        int stones = play.Account.Stone;
        // Exchanging an errand keeps the ID of its place, so the one read above is still good for
        // the requests below.
        Refresh();
        play.Do<NetAcceptDispatchMission, NetAcceptDispatchMissionAck>(new(play.Header, errand, aircraft, pilots));
        Assert.Equal((eDispatchStatus.eDispatchStatus_Countdown, 60), (List().Infos[0].Status, List().Infos[0].LeftTime));
        // Another errand and another pilot, but the same aircraft: one member who is away is
        // enough for a refusal.
        Assert.Equal(RESULT.ERROR_UNAVAILABLE, play.Fail<NetAcceptDispatchMission, NetAcceptDispatchMissionAck>(
            new(play.Header, other, aircraft, [play.Account.WingmanBackpack![1].ID])));
        Assert.Equal(RESULT.ERROR_STILL_CD, play.Fail<NetDispatchReward, NetDispatchRewardAck>(new(play.Header, errand)));
        // Exactly the errand's time. The reward is due at the second the wait ends, not one later.
        play.Clock.Pass(60);
        NetDispatchRewardAck reward = play.Do<NetDispatchReward, NetDispatchRewardAck>(new(play.Header, errand));
        Assert.True(reward.HasExtraReward); // the chance was above 1
        Assert.Equal(2, reward.Rewards.Length);
        // Fetching the reward frees the place at once for a new errand.
        Assert.Equal(eDispatchStatus.eDispatchStatus_Standby, List().Infos[0].Status);
        Refresh();
        Assert.Equal(stones, play.Account.Stone); // the first exchange after each errand is free

        void Refresh() => play.Do<NetDispatchRefresh, NetDispatchRefreshAck>(new(play.Header, errand));
    }

    [Fact]
    public void Second_helmet_of_a_kind_comes_as_stones()
    {
        const long Helmet = 50500005;
        using Play play = New();
        int stones = play.Account.Stone;
        // The first helmet is kept and brings no stones. The second can't be owned twice and is
        // turned into 50 stones.
        play.Supply(Helmet, 1);
        Assert.Equal((stones, true), (play.Account.Stone, play.Account.HelmetsJData.Contains($"{Helmet}")));
        play.Supply(Helmet, 1);
        Assert.Equal(stones + 50, play.Account.Stone);
    }

    [Fact]
    public void Letter_that_fills_more_than_an_answer_is_told_in_several()
    {
        const int Kinds = 1000;
        // Begins above the items the player already has, so that the count at the end can pick out
        // the letter's things by their number.
        const long FirstKind = 59_900_000;
        using var play = new Play(design =>
        {
            for (int i = 0; i < Kinds; i++)
                design.Items[FirstKind + i] = new Item();
        });
        long letter = play.Servers.Mails.Send(play.Player.AccountID, "", "",
            [.. Enumerable.Range(0, Kinds).Select(i => (FirstKind + i, 1))]);
        void Update() => play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
        Update();
        // The bit with the value 2 tells of mail not yet looked at. Listing the mail clears it,
        // before anything in the letter is taken.
        Assert.Equal(2, play.Account.ServerNotify & 2);
        play.Do<NetMailList, NetMailListAck>(new(play.Header, play.Player.AccountID, 0, 1, false));
        Update();
        Assert.Equal(0, play.Account.ServerNotify & 2);
        play.Do<NetReceiveMail, NetReceiveMailAck>(new(play.Header, play.Player.AccountID, [letter]));
        // The things don't fit into the answer to the request itself, so the rest arrives with the
        // updates that follow. At the end each of the 1000 kinds must be there exactly once.
        for (int i = 0; i < 3; i++)
            Update();
        Assert.Equal(Kinds, play.All<ItemEntity>(play.Account.ItemBackpack).Count(item => item.Template >= FirstKind && item.Count == 1));
    }

    private static Play New(Action<AllDataSheet>? change = null) => new(design =>
    {
        // Trades: 5 stones for 100 coins, a ticket for an aircraft, an aircraft for 5 stones, 100 coins free.
        design.GiveCost[1] = new GiveCost
        {
            Table = "Item", OC = new IDNumberArray { ID = { new IDNumber { ID = ZDefine.ITEM_STONE, Number = 5 } } },
        };
        design.GiveCost[2] = new GiveCost
        {
            Table = "Item", OC = new IDNumberArray { ID = { new IDNumber { ID = ZDefine.ITEM_GOLD_GACHA_TICKET, Number = 1 } } },
        };
        design.GiveScopePro[1] = new GiveScopePro
        {
            Table = "Items",
            OS = new ObjScopeArray { List = { new ObjScope { ID = ZDefine.ITEM_COIN, NM = new NumberMethod { Value = 100 } } } },
        };
        design.GiveScopePro[2] = new GiveScopePro
        {
            Table = "Airplanes", CS = new ColumnScope { CV = { new ColumnValue { C = "Tier", V = "Tier1" } } },
        };
        design.Give[Coins] = new Give { GiveCostID = { 1 }, GiveType = { Listed(1) } };
        design.Give[Ticket] = new Give { GiveCostID = { 2 }, GiveType = { Weighted(2) } };
        design.Give[Aircraft] = new Give { GiveCostID = { 1 }, GiveType = { Weighted(2) } };
        // Has no cost and gives 100 coins. It serves wherever a test needs some reward, for
        // missions, passes and errands.
        design.Give[Nothing] = new Give { GiveType = { Listed(1) } };

        design.ShopItem[Offer] = new ShopItem { GiveID = Coins, Time = 3 };
        // Has the same price and content as Offer but no limit of its own. What the pass shop adds
        // is the pass.
        design.ShopItem[PassOffer] = new ShopItem { GiveID = Coins };
        design.ShopSetting[Daily] = new ShopSetting
        {
            Duration = -1, NumberLimit = new ActivityNumberLimit { Day = new Time() }, SeasonMissionCondition = _buying,
            PageType = new PageType { General = new ShopType { ShopItemID = { Offer }, ShopFormType = new ShopFormType { OneGrid = 1 } } },
        };
        design.ShopSetting[Banner] = new ShopSetting { Duration = -1, PageType = new PageType { Gacha = Draws } };
        design.ShopSetting[PassShop] = new ShopSetting
        {
            Duration = -1, PageType = new PageType { Pass = new ElitePassType { ShopItemID = PassOffer, ElitePass = Pass } },
        };
        design.Gacha[Draws] = new Gacha
        {
            FreeCycle = new FreeGacha { GiveID = Aircraft, Number = 1, Interval = 60 },
            GeneralSetting = new GachaSetting { FirstDraw = { new NDraw { N = 1, GID = Aircraft } }, GeneralDraw = Ticket },
        };

        design.ElitePassSetting[Pass] = new ElitePassSetting { Type = new PassType { Season = 1 } };
        // Levels count from 1 and rewards from 0: the reward of level 1 has index 0 and opens with
        // unlock 101.
        for (int level = 1; level <= 4; level++)
        {
            design.Unlocks[100 + level] = new Unlock { UnlockCondition = new UnlockType { SeasonLV = level } };
            design.ElitePassReward[level] =
                new ElitePassReward { UnlockID = { 100 + level }, FreeRewardID = Nothing, PassRewardID = Nothing };
            design.ElitePassSetting[Pass].ElitePassRewardID.Add(level);
        }

        // Removes the seasons that the tables come with, so that the one below is the only one to
        // be found.
        design.SeasonSetting.Clear();
        design.SeasonSetting[SeasonRow] = new SeasonSetting { ElitePassID = Pass, DailyGeneral = { 40 }, DailyElite = { 41 } };
        design.SeasonMission[40] = new SeasonMission
        {
            MissionClass = MissionClass.Daily, MissionCondition = _buying, MissionNumber = 2, SeasonScore = 150, MissionReward = Nothing,
        };
        design.SeasonMission[41] = new SeasonMission
        {
            MissionClass = MissionClass.Daily, MissionCondition = _buying, MissionNumber = 2, SeasonScore = 10,
        };

        design.Dispatch.Clear();
        design.Dispatch[50] = new Dispatch
        {
            Number = 1,
            Time = 60,
            WingmanScore = 2,
            RewardID = Nothing,
            SuperRewardID = Nothing,
            LabelScope = { AirplaneLabel.Gun },
            TierScope = { Tier.Tier1 },
        };
        design.Activity.Clear();
        // Runs last, so a test can replace any row set above, and an activity it adds isn't
        // cleared again.
        change?.Invoke(design);
    });

    /// <summary>What the weekly missions up to now ask for.</summary>
    private static MissisonConditionType[] AskedWeekly(Play play) =>
        [.. play.All<MissionEntity>(play.Get<Season>(play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).SeasonID).WG)
            .Select(mission => play.Design.SeasonMission[mission.Template].MissionCondition)];

    private static GiveType Listed(long scope) => new() { ST = new ScopeType { ObjList = new IntArray { ID = { scope } } } };

    /// <summary>
    /// The only entry, so its weight of 1 always wins. Chance then decides which aircraft of the
    /// scope is given.
    /// </summary>
    private static GiveType Weighted(long scope) =>
        new() { ST = new ScopeType { CS = new IDNumberArray { ID = { new IDNumber { ID = scope, Number = 1 } } } } };
}
