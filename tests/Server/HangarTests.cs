/*
 * Drives the hangar requests (upgrades, component slots, buying, selling, painting, formations,
 * technology) from the player's side and checks the outcome on the account and its entities. A
 * test opens its own Play, which brings an account and a clock that it can move. Play.Do sends a
 * request and hands back the answer, while Play.Fail hands back the result code of a refusal.
 * Steps within a test build on one another, because balances, levels and the clock carry over, so
 * moving one changes the numbers expected further down.
 */
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class HangarTests
{
    private const long Needletail = 210100;
    private const EAirplaneEquipmentType Engine = EAirplaneEquipmentType.EAirplaneEquipmentType_Engine;

    [Fact]
    public void Part_is_upgraded_over_time_or_sooner_for_stones()
    {
        using var play = new Play();
        // Single also checks the starting hangar: it throws unless exactly one aircraft has this
        // template.
        AirplaneEntity aircraft = play.All<AirplaneEntity>(play.Account.AirplaneBackpack).Single(one => one.Template == Needletail);
        (int coins, int stones) = (play.Account.Coin, play.Account.Stone);
        // Captures the variable and not the object, so once aircraft is assigned anew below, later
        // calls use the new object's serial number.
        void Upgrade(EEquipUpMode mode) =>
            play.Do<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(new(play.Header, aircraft.SerialNumber, Engine, mode));

        Upgrade(EEquipUpMode.CD);
        Assert.True(play.Account.Coin < coins);
        // The price is taken at the start, but the level stays 1. EngineUpCD holds the moment of
        // completion in Unix seconds, here 60 seconds from now, and not the time left.
        Assert.Equal((1, (int)(play.Clock.GetUtcNow().ToUnixTimeSeconds() + 60)), (aircraft.EngineLv, aircraft.EngineUpCD));
        Assert.Equal(RESULT.ERROR_STILL_CD, play.Fail<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(
            new(play.Header, aircraft.SerialNumber, Engine, EEquipUpMode.CD)));
        aircraft = play.Get<AirplaneEntity>(aircraft.ID);
        // An hour is far beyond the 60 seconds, so the upgrade is long over when it is collected.
        play.Clock.Pass(3600); // whoever comes late pays nothing for it
        // The same mode that began the upgrade now completes it. The level becomes 2, -1 marks
        // that nothing is running, and the stones are untouched.
        Upgrade(EEquipUpMode.CD);
        Assert.Equal((2, -1, stones), (aircraft.EngineLv, aircraft.EngineUpCD, play.Account.Stone));

        Upgrade(EEquipUpMode.CD); // 600 seconds this time
        // Of 600 seconds 359 are left, which is one full block of 300 and a second one begun,
        // hence two stones. With 300 left it would be one.
        play.Clock.Pass(241);
        Upgrade(EEquipUpMode.Pay);
        // A stone for each five minutes begun.
        Assert.Equal((3, -1, stones - 2), (aircraft.EngineLv, aircraft.EngineUpCD, play.Account.Stone));
    }

    [Fact]
    public void Part_whose_end_exceeds_32_bits_is_ready()
    {
        using var play = new Play();
        AirplaneEntity aircraft = play.All<AirplaneEntity>(play.Account.AirplaneBackpack).First();
        // 5000 days are 432,000,000 seconds, which takes the clock past 2,147,483,647, the largest
        // signed 32-bit number, if it starts later than 1,715,483,647.
        play.Clock.PassDays(5000);
        play.Do<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(new(play.Header, aircraft.SerialNumber, Engine, EEquipUpMode.CD));
        // An end that is not later than now counts as reached. A plain cast would wrap instead:
        // 2,147,483,648 would become -2,147,483,648.
        Assert.InRange(aircraft.EngineUpCD, 1, play.Clock.GetUtcNow().ToUnixTimeSeconds()); // below 0 the game wouldn't tell
    }

    [Fact]
    public void Component_goes_into_a_slot_and_comes_out_again()
    {
        using var play = new Play();
        AirplaneEntity aircraft = play.All<AirplaneEntity>(play.Account.AirplaneBackpack).Single(one => one.Template == Needletail);
        const long Common = 51001011, Rare = 51001012;
        // Five are more than the slots take, so the third attempt below is refused for want of a
        // slot and not of components.
        play.Supply(Common, 5);
        play.Supply(Rare, 1);
        int stones = play.Account.Stone;
        // Looks the stack up on each call and throws if the player has none of the component, so
        // the supplies have to come first.
        NetAirplaneSlotIn In(long component) => new(play.Header, aircraft.SerialNumber, play.Stack(component)!.SerialNumber, Engine, 1);

        play.Do<NetAirplaneSlotIn, NetAirplaneSlotInAck>(In(Common));
        play.Do<NetAirplaneSlotIn, NetAirplaneSlotInAck>(In(Common));
        // Level 1 has two common slots.
        Assert.Equal(RESULT.ERROR_OUT_OF_RANGE, play.Fail<NetAirplaneSlotIn, NetAirplaneSlotInAck>(In(Common)));
        Assert.Equal(RESULT.ERROR_OUT_OF_RANGE, play.Fail<NetAirplaneSlotIn, NetAirplaneSlotInAck>(In(Rare))); // and no rare ones
        // The entity keeps its slots as a protobuf message in Base64, so they must be decoded
        // before they can be compared.
        AirplaneSlots slots = AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(play.Get<AirplaneEntity>(aircraft.ID).SlotPData));
        Assert.Equal([Common, Common], slots.EngineSlots.Single().Common);

        // Taking one out costs two stones and gives the component back: 5 supplied - 2 put in + 1
        // returned = 4.
        play.Do<NetAirplaneSlotOut, NetAirplaneSlotOutAck>(new(play.Header, aircraft.SerialNumber, Engine, 1, (int)Rarity.Common, 1));
        Assert.Equal((4, stones - 2), (play.Count(Common), play.Account.Stone));
    }

    [Fact]
    public void Aircraft_are_bought_built_painted_and_sold_but_for_the_last_that_may_fly()
    {
        using var play = new Play();
        // Tops the balance up to exactly 10,000, whatever the account begins with, so that the
        // prices below can be checked as plain numbers.
        play.Supply(ZDefine.ITEM_COIN, 10_000 - play.Account.Coin);
        play.Supply(ZDefine.ITEM_STONE, 500);
        long bought = play.Do<NetAirplaneBuy, NetAirplaneBuyAck>(new(play.Header, Needletail, 1)).AirplaneEntityID;
        Assert.Equal(10_000 - 6_000, play.Account.Coin);
        // The 4,000 coins left don't cover a second one at 6,000.
        Assert.Equal(RESULT.ERROR_SHORT_OF_RESOURCE, play.Fail<NetAirplaneBuy, NetAirplaneBuyAck>(new(play.Header, Needletail, 1)));

        play.Do<NetAirplaneSkinBuy, NetAirplaneSkinBuyAck>(new(play.Header, 10000102, 2));
        play.Do<NetAirplaneSkinPaint, NetAirplaneSkinPaintAck>(new(play.Header, bought, 10000102));
        Assert.Equal(10000102, play.Get<AirplaneEntity>(bought).Skin);
        // A skin of another model.
        Assert.Equal(RESULT.ERROR_NOT_MATCH, play.Fail<NetAirplaneSkinPaint, NetAirplaneSkinPaintAck>(new(play.Header, bought, 10000202)));

        // 1,800 is 30 percent of the 6,000 coins paid for it.
        Assert.Equal(1800, play.Do<NetAirplaneSelling, NetAirplaneSellingAck>(new(play.Header, [bought])).TotalSellingPrice);
        Assert.DoesNotContain(play.Account.AirplaneBackpack!, id => id.ID == bought);

        play.Supply(53000001, 30); // blueprints
        // The IDs are noted before the sale, since the backpack shrinks with it.
        long leader = play.Account.AirplaneBackpack![0].ID, wing = play.Account.AirplaneBackpack[1].ID;
        play.Do<NetAirplaneSelling, NetAirplaneSellingAck>(new(play.Header, [leader, wing]));
        Fleet fleet = play.Get<Fleet>(play.Account.FleetMain!.Single());
        // Selling also clears the places that the aircraft held in the formation; an ID of 0 is an
        // empty place. The pilot's place is empty as well.
        Assert.Equal((0, 0, 0), (fleet.Leader![0].ID, fleet.AirplaneList![0].ID, fleet.WingmanList![0].ID));
        Assert.Equal(RESULT.ERROR_INVALID_ENTITY, play.Fail<NetStageEnter, NetStageEnterAck>(new(play.Header, 20000101, 0, 0)));
        // Single shows that one aircraft is left. Selling it is refused, so the player can't end
        // up without any.
        Assert.Equal(RESULT.ERROR_INVALID_ENTITY,
            play.Fail<NetAirplaneSelling, NetAirplaneSellingAck>(new(play.Header, [play.Account.AirplaneBackpack!.Single().ID])));
        int owned = play.Account.AirplaneBackpack!.Count;
        NetSynthesisAck built = play.Do<NetSynthesis, NetSynthesisAck>(new(play.Header, play.Stack(53000001)!.SerialNumber));
        Assert.Equal([new RewardItem(new CoreID("Airplane", Needletail), 1)], built.Reward);
        // Building uses up all 30 blueprints and adds one aircraft. The count from before the
        // synthesis is the base, so the sales above don't matter.
        Assert.Equal((owned + 1, 0), (play.Account.AirplaneBackpack!.Count, play.Count(53000001)));
    }

    [Fact]
    public void Nobody_buys_aircraft_without_end()
    {
        using var play = new Play();
        play.Supply(ZDefine.ITEM_COIN, 10_000);
        // Fills the hangar without paying. The 10,000 coins supplied would cover the price, so the
        // refusal that follows is about the number of aircraft.
        play.Servers.Patron.Give(play.Player.AccountID, Needletail, 1000);
        Assert.Equal(RESULT.ERROR_OUT_OF_RANGE, play.Fail<NetAirplaneBuy, NetAirplaneBuyAck>(new(play.Header, Needletail, 1)));
        long[] some = [.. play.Account.AirplaneBackpack!.Take(10).Select(id => id.ID)];
        // Ten sales make enough room for the same purchase to succeed.
        play.Do<NetAirplaneSelling, NetAirplaneSellingAck>(new(play.Header, some));
        play.Do<NetAirplaneBuy, NetAirplaneBuyAck>(new(play.Header, Needletail, 1));
    }

    [Fact]
    public void Energy_costs_more_each_time_until_tomorrow()
    {
        using var play = new Play();
        play.Supply(ZDefine.ITEM_STONE, 500);
        // The three purchases run one after another while the array is filled, so the prices stand
        // in the order in which they were asked.
        int[] prices = [.. Enumerable.Range(0, 3).Select(_ =>
            play.Do<NetSynthesis, NetSynthesisAck>(new(play.Header, ZDefine.ITEM_ENERGY_CHARGING_BY_STONE)).Cost.Single().num)];
        Assert.Equal([30, 60, 90], prices);
        // The account remembers how often the item was bought as text, the ID and the count with a
        // colon between them.
        Assert.Equal("50980004:3", play.Account.CostGrowing);
        // The next day starts the count afresh, so the price is 30 again and not a further step
        // up.
        play.Clock.PassDays(1);
        Assert.Equal(30, play.Do<NetSynthesis, NetSynthesisAck>(new(play.Header, ZDefine.ITEM_ENERGY_CHARGING_BY_STONE)).Cost.Single().num);
    }

    [Fact]
    public void Formation_holds_what_the_player_has_each_in_one_place()
    {
        using var play = new Play();
        long[] aircraft = [.. play.Account.AirplaneBackpack!.Select(id => id.ID)],
            pilots = [.. play.Account.WingmanBackpack!.Select(id => id.ID)];
        NetFleetChange Change(long leader, long[] wing, long[] crew) => new(play.Header, 0, [new Fleet_t(leader, 0, 0, 0, wing, crew)]);
        // Turns the first two aircraft around and takes the second pilot, so a formation left as
        // it was can't pass. 0 leaves a place empty.
        play.Do<NetFleetChange, NetFleetChangeAck>(Change(aircraft[1], [aircraft[0], 0, 0, 0], [pilots[1], 0, 0, 0]));
        Fleet fleet = play.Get<Fleet>(play.Account.FleetMain!.Single());
        Assert.Equal((aircraft[1], aircraft[0], pilots[1]), (fleet.Leader![0].ID, fleet.AirplaneList![0].ID, fleet.WingmanList![0].ID));
        // The cases keep the rest valid where they can. In the second one both aircraft are owned,
        // so only pilot 77 can be the reason for the refusal.
        foreach (NetFleetChange wrong in new[]
        {
            Change(aircraft[0], [aircraft[0], 0, 0, 0], [0, 0, 0, 0]), // twice
            Change(aircraft[0], [aircraft[1], 0, 0, 0], [77, 0, 0, 0]), // a pilot that the player doesn't have
            Change(aircraft[0], [0, 0, 0, 0, aircraft[1]], []), // a fifth place
            Change(-5, [], []), // a negative number, from which the client's store would make an object
        })
        {
            Assert.Equal(RESULT.ERROR_INVALID_ENTITY, play.Fail<NetFleetChange, NetFleetChangeAck>(wrong));
        }
    }

    [Fact]
    public void Arena_fleet_takes_only_numbers_that_others_can_add_and_forgets_those_of_sold_aircraft()
    {
        using var play = new Play();
        long[] aircraft = [.. play.Account.AirplaneBackpack!.Select(id => id.ID)];
        // The aircraft are the same in each request; only the power and speed numbers sent along
        // vary. One speed serves both the leader and the first wing place.
        NetPVPFleetChange Change(long leader, long wing, long speed = 10) =>
            new(play.Header,
                [new FleetPVP_t(aircraft[0], 0, 0, 0, [aircraft[1], 0, 0, 0], [0, 0, 0, 0],
                    leader, speed, [wing, 0, 0, 0], [speed, 0, 0, 0])]);
        play.Do<NetPVPFleetChange, NetPVPFleetChangeAck>(Change(100, 50));
        // Five billion doesn't fit into 32 bits and negative numbers are refused. In the last case
        // both numbers fit, but their sum, 2,147,483,648, is one too many.
        foreach (NetPVPFleetChange forged in new[]
        {
            Change(5_000_000_000, 0), Change(0, 5_000_000_000), Change(0, -1), Change(0, 0, speed: -1), Change(int.MaxValue, 1),
        })
        {
            Assert.Equal(RESULT.ERROR_OUT_OF_RANGE, play.Fail<NetPVPFleetChange, NetPVPFleetChangeAck>(forged));
        }

        FleetPVP fleet = play.Get<FleetPVP>(play.Account.FleetPVP!.Single());
        // The refused requests changed nothing: the numbers of the first one still stand, the
        // wing's as four places in a comma-separated text.
        Assert.Equal((100, 10, "50,0,0,0", "10,0,0,0"), (fleet.LPower, fleet.LSpeed, fleet.PowerList, fleet.SpeedList));
        // No fleet change is sent after this sale, so the server itself has to set the numbers of
        // the vacated places to 0.
        play.Do<NetAirplaneSelling, NetAirplaneSellingAck>(new(play.Header, [aircraft[0], aircraft[1]]));
        Assert.Equal((0, 0, "0,0,0,0", "0,0,0,0"), (fleet.LPower, fleet.LSpeed, fleet.PowerList, fleet.SpeedList));
    }

    [Fact]
    public void Technology_and_skills_grow_by_their_tracks()
    {
        using var play = new Play();
        play.Supply(ZDefine.ITEM_COIN, 100_000);
        play.Supply(ZDefine.ITEM_RDRES_COMMON, 1000);
        SpecialEquipmentEntity equipment = play.All<SpecialEquipmentEntity>(play.Account.SpEquipBackpack).Single();
        play.Do<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(new(play.Header, equipment.SerialNumber));
        Assert.Equal((2, 20), (equipment.Lv, play.Account.TechnologyExp));
        // At level 2 the equipment has to wait for the technology center, which is still at its
        // first level.
        Assert.Equal(RESULT.ERROR_NO_UNLOCK,
            play.Fail<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(new(play.Header, equipment.SerialNumber)));
        play.Do<NetBattleItemUpgrade, NetBattleItemUpgradeAck>(new(play.Header, 60000001));
        play.Do<NetBattleItemUpgrade, NetBattleItemUpgradeAck>(new(play.Header, 60000002));
        // The two item upgrades bring the rest of the experience needed. The center rises to 2 and
        // its experience starts again at 0.
        Assert.Equal((2, 0), (play.Account.TechnologyCenter, play.Account.TechnologyExp));
        // The last item came with the new level.
        Assert.Equal("""{"60000001":2,"60000002":2,"60000003":1,"60000004":1}""", play.Account.BattleItems);
        // The request refused above now goes through, because the center has risen in between.
        play.Do<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(new(play.Header, equipment.SerialNumber));

        SkillEntity skill = play.All<SkillEntity>(play.Account.SkillBackpack).Single();
        play.Do<NetSkillUpgrade, NetSkillUpgradeAck>(new(play.Header, skill.SerialNumber));
        Assert.Equal(2, skill.Lv);
    }
}
