/*
 * Checks the bar, its shops and its pilots through typed requests and answers. Every test opens a
 * Play of its own and drives it with Do, whose answer it reads, or Fail, whose error code it
 * checks. Some tests also change the account with Supply, the design data or the clock, then look
 * for the effect in answers, account or entities. Known tells whether a pilot template already has
 * an entity in the backpack.
 */
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class BarTests
{
    [Fact]
    public void Stranger_is_treated_until_he_joins_and_then_trained()
    {
        using var play = new Play();
        NetBarWingmanListAck guests = play.Do<NetBarWingmanList, NetBarWingmanListAck>(
            new(play.Header, EBarWingmanListType.BarWingmanListType_Get));
        // The clock has not moved since the list was made, so the whole four hours are left: 4 *
        // 60 * 60 = 14400.
        Assert.Equal((4, 14400), (guests.WingmanList.Distinct().Count(), guests.remainingSec));
        long stranger = guests.WingmanList.First(id => Known(play, id) is null); // three are known, four sit there
        NetBarGiveSTU Treat(long item) => new(play.Header, new CoreID("Wingman", stranger), new CoreID("Item", item));
        (int coins, int tickets) = (play.Account.Coin, play.Account.BarFreeShot);
        // The first drink costs a ticket, brings 10 points and creates the entity, so Known finds
        // the pilot although it has no star.
        play.Do<NetBarGiveSTU, NetBarGiveSTUAck>(Treat(ZDefine.ITEM_BAR_FREE_SHOT));
        WingmanEntity pilot = Known(play, stranger)!;
        Assert.Equal((0, 10, 1, tickets - 1), (pilot.Star, pilot.SExp, pilot.ShotCount, play.Account.BarFreeShot));

        for (int i = 0; i < 9; i++)
            play.Do<NetBarGiveSTU, NetBarGiveSTUAck>(Treat(ZDefine.ITEM_COIN));
        // One ticket and nine coin drinks make 10 * 10 = 100 points. The first star takes its STU
        // from them and the rest stays in SExp: a price of 80 would leave 20. Only the nine cost
        // coins, 200 each.
        Assert.Equal((1, 100 - (int)play.Design.Wingmen[stranger].StarInfo[0].STU, coins - 9 * 200),
            (pilot.Star, pilot.SExp, play.Account.Coin));
        Assert.Equal(RESULT.ERROR_OUT_OF_RANGE, play.Fail<NetBarGiveSTU, NetBarGiveSTUAck>(Treat(ZDefine.ITEM_COIN))); // ten drinks a day
        pilot = Known(play, stranger)!;

        ItemEntity manuals = play.Stack(50920001)!;
        int left = manuals.Count - 2;
        play.Do<NetWingmanGiveExp, NetWingmanGiveExpAck>(new(play.Header, pilot.SerialNumber, [new RewardItem(manuals.ID, 2)]));
        // Two manuals give 200 points together; level 2 uses up 80 and 120 remain.
        Assert.Equal((2, 200 - 80, left), (pilot.Lv, pilot.Exp, manuals.Count));
        // The upgrade names a Give entry, that one names GiveCost entries, and these list items
        // with their numbers. Supplying them all lets the account pay whatever the design asks.
        long price = play.Design.Upgrades[play.Design.Wingmen[stranger].UpgradeSkill[1].UpgradeID[0]].UpgradeCost;
        foreach (long cost in play.Design.Give[price].GiveCostID)
            foreach (IDNumber part in play.Design.GiveCost[cost].OC.ID)
                play.Supply(part.ID, (int)part.Number);
        play.Do<NetWingmanSkillUpgrade, NetWingmanSkillUpgradeAck>(new(play.Header, pilot.SerialNumber, 1));
        Assert.Equal((1, 2), (pilot.SLv1, pilot.SLv2));
    }

    [Fact]
    public void Badges_of_a_legend_at_the_last_star_are_not_sold_and_come_as_stones()
    {
        const long Vane = 1009, Badge = 50400001, Bundle = 37000105;
        using var play = new Play();
        bool IsSold() => play.Do<NetGetShops, NetGetShopsAck>(new(play.Header, true, 0)).Shops.Any(shop => shop.id == Bundle);
        play.Supply(Badge, (int)play.Design.Wingmen[Vane].StarInfo.Sum(star => star.STU) - 1);
        Assert.True(IsSold());
        play.Supply(Badge, 1);
        Assert.False(IsSold()); // she has them all, and no star yet
        // Starts at 1, so there is one upgrade fewer than StarInfo has entries: five entries would
        // mean four requests.
        for (int star = 1; star < play.Design.Wingmen[Vane].StarInfo.Count; star++)
            play.Do<NetWingmanStarUpgrade, NetWingmanStarUpgradeAck>(new(play.Header, Known(play, Vane)!.SerialNumber));
        Assert.False(IsSold());

        int stones = play.Account.Stone;
        play.Supply(Badge, 15);
        // Each surplus badge becomes one stone. SExp at 0 also shows that the upgrades left none
        // of the earlier badges over.
        Assert.Equal((stones + 15, 0), (play.Account.Stone, Known(play, Vane)!.SExp));
    }

    [Fact]
    public void Drinks_and_gifts_are_sold_until_nobody_in_the_bar_takes_any()
    {
        const long Bundle = 37000104, Gift = 38000402;
        using var play = new Play();
        SShop[] Shops() => play.Do<NetGetShops, NetGetShopsAck>(new(play.Header, true, 0)).Shops;
        SShop[] before = Shops();
        Assert.NotEqual(0, GiftsLeft(before));
        foreach (StartInformation star in play.Design.Wingmen.Values.SelectMany(pilot => pilot.StarInfo))
            star.STU = 0; // all have their last star
        SShop[] after = Shops();
        Assert.Equal([Bundle], before.Select(shop => shop.id).Except(after.Select(shop => shop.id))); // all others stay open
        Assert.Equal(0, GiftsLeft(after));

        // Single throws unless exactly one item has this id, so the gift must stay listed even
        // when its num is 0.
        static int GiftsLeft(SShop[] shops) => shops.SelectMany(shop => shop.items).Single(item => item.id == Gift).num;
    }

    [Fact]
    public void Whoever_was_offered_at_the_first_visit_and_did_not_join_is_still_there()
    {
        using var play = new Play();
        long[] first = [.. play.Design.GameConfigs.TutorialWingman.Where(id => Known(play, id) is null)];
        Assert.Equal(2, first.Length);
        Assert.Equal(first, play.Do<NetBarWingmanList, NetBarWingmanListAck>(
            new(play.Header, EBarWingmanListType.BarWingmanListType_Get)).WingmanList[..2]);
    }

    /// <summary>
    /// At the first visit the two strangers are listed. At the second they are gone, but one can
    /// still be treated. At the third the untreated one is refused, while the other, who has an
    /// entity by now, is served again.
    /// </summary>
    [Fact]
    public void Guests_can_be_treated_until_others_have_come_twice()
    {
        using var play = new Play();
        long[] strangers = NewGuests()[..2];
        foreach (long stranger in strangers)
            play.Design.Wingmen[stranger].BarScore = 0; // so that they leave
        Assert.Empty(NewGuests().Intersect(strangers));
        NetBarGiveSTU Treat(long stranger) => new(play.Header, new CoreID("Wingman", stranger), new CoreID("Item", ZDefine.ITEM_COIN));
        play.Do<NetBarGiveSTU, NetBarGiveSTUAck>(Treat(strangers[0]));
        NewGuests();
        Assert.Equal(RESULT.ERROR_INVALID_ENTITY, play.Fail<NetBarGiveSTU, NetBarGiveSTUAck>(Treat(strangers[1])));
        play.Do<NetBarGiveSTU, NetBarGiveSTUAck>(Treat(strangers[0]));

        long[] NewGuests()
        {
            play.Clock.Pass(play.Design.GameConfigs.BarRefreshTime);
            return play.Do<NetBarWingmanList, NetBarWingmanListAck>(
                new(play.Header, EBarWingmanListType.BarWingmanListType_Get)).WingmanList;
        }
    }

    [Fact]
    public void Whoever_pays_for_new_faces_sees_only_others()
    {
        using var play = new Play();
        // The clock stands still in this test, so only the paid refresh can bring a new list; the
        // stones are there to pay for it.
        play.Supply(ZDefine.ITEM_STONE, 100);
        long[] before =
            play.Do<NetBarWingmanList, NetBarWingmanListAck>(new(play.Header, EBarWingmanListType.BarWingmanListType_Get)).WingmanList;
        Assert.Empty(before.Intersect(play.Do<NetBarWingmanList, NetBarWingmanListAck>(
            new(play.Header, EBarWingmanListType.BarWingmanListType_Refresh)).WingmanList));
    }

    [Fact]
    public void Free_ticket_comes_every_few_hours()
    {
        using var play = new Play();
        int tickets = play.Account.BarFreeShot;
        play.Do<NetBarFreeShotGet, NetBarFreeShotGetAck>(new(play.Header));
        Assert.Equal(tickets + 1, play.Account.BarFreeShot);
        Assert.Equal(14400, play.Do<NetBarFreeShotCoolDown, NetBarFreeShotCoolDownAck>(new(play.Header)).remainingSec);
        Assert.Equal(RESULT.ERROR_STILL_CD, play.Fail<NetBarFreeShotGet, NetBarFreeShotGetAck>(new(play.Header)));
    }

    [Fact]
    public void Gifts_bring_presents_until_no_star_is_left()
    {
        const long Gift = 50300001;
        using var play = new Play(design =>
        {
            design.Give[design.GameConfigs.GiveGiftsFeedback].GiveType[0].ST.CS.ID.RemoveAt(2); // removes the chance of no reward
            // Later entries move up after each removal, so taking out index 2 again and again
            // leaves the first two.
            foreach (Wingman pilot in design.Wingmen.Values)
                while (pilot.StarInfo.Count > 2)
                    pilot.StarInfo.RemoveAt(2);
        });
        int gifts = play.Count(Gift);
        NetBarGiveSTU To(CoreID pilot) => new(play.Header, pilot, play.Stack(Gift)!.ID);

        CoreID friend = play.Account.WingmanBackpack![0];
        // This pilot has reached the highest bond: a refusal without a message.
        Assert.True(play.Fail<NetBarGiveSTU, NetBarGiveSTUAck>(To(friend)) < 0);
        Assert.Equal(gifts, play.Count(Gift));

        long stranger =
            play.Do<NetBarWingmanList, NetBarWingmanListAck>(new(play.Header, EBarWingmanListType.BarWingmanListType_Get)).WingmanList
                .First(id => Known(play, id) is null);
        // Single demands exactly one present, which is certain only because the empty outcome was
        // taken out of the design above.
        RewardItem present = Assert.Single(play.Do<NetBarGiveSTU, NetBarGiveSTUAck>(To(new CoreID("Wingman", stranger))).FeedbackRewards);
        Assert.Equal(gifts - 1, play.Count(Gift));
        // The account may have owned some of this item before, so its count is an upper bound and
        // not the exact number.
        Assert.InRange(present.num, 1, play.Count(present.cid.ID));
    }

    /// <summary>
    /// Null until the backpack holds an entity made from this template. A result does not mean that
    /// the pilot has joined: one who was only treated is found too, with Star 0.
    /// </summary>
    private static WingmanEntity? Known(Play play, long template) =>
        play.All<WingmanEntity>(play.Account.WingmanBackpack).FirstOrDefault(pilot => pilot.Template == template);
}
