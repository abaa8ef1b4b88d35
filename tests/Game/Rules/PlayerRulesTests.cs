/*
 * Tests the ZUtility and ZParseGive rules that depend on the player and the design tables. Each
 * test fills just the rows it needs in Sheets, sets up Player or an entity made by the fixture,
 * and then asks for the result. Rows refer to each other by number, so a test often builds a
 * chain, such as upgrade to give to cost. The expected values are worked out from those small
 * tables.
 */
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Rules;

public sealed class PlayerRulesTests : RulesFixture
{
    [Theory]
    [InlineData(150, 0, false)] // two prices of a hundred
    [InlineData(200, 0, false)]
    [InlineData(200, 3, true)]
    public void Prices_of_one_kind_count_together(int coins, int books, bool enough)
    {
        // Upgrade 5 leads to give 6, which asks for costs 7 and 8 together. Both want coins, and
        // cost 7 also wants three of item 501.
        Sheets.Upgrades[5] = new Upgrade { UpgradeCost = 6 };
        Sheets.Give[6] = new Give { GiveCostID = { 7, 8 } };
        Sheets.GiveCost[7] = new GiveCost
        {
            Table = "Item",
            OC = new IDNumberArray
            {
                ID = { new IDNumber { ID = ZDefine.ITEM_COIN, Number = 100.9 }, new IDNumber { ID = 501, Number = 3 } },
            },
        };
        Sheets.GiveCost[8] = new GiveCost
        {
            Table = "Item",
            OC = new IDNumberArray { ID = { new IDNumber { ID = ZDefine.ITEM_COIN, Number = 100 } } },
        };
        Sheets.Items[501] = new Item();
        Player.Coin = coins;
        ItemEntity stack = Make<ItemEntity>(ItemEntity.Category, 3);
        stack.Template = 501;
        stack.Count = books;
        // The stack counts as the player's through its ID in the backpack; its Template says which
        // item it is.
        Player.ItemBackpack = [stack.ID];
        // 150 coins would cover either price alone but not the 200 of both. With 200 coins the
        // answer still depends on the three pieces of item 501.
        Assert.Equal(enough, ZUtility.IsUpgradeConsumedItemEnough(5));
        Assert.Equal([ZDefine.ITEM_COIN, 501], ZUtility.GetGiveCostDataOfUpgrade(5)!.Item.Keys);
        // The fraction of a price is dropped: 100.9 and 100 make 200. The out parameter names the
        // coin, the first item asked for.
        Assert.Equal(200, ZUtility.GetGiveRequiredItemAmount(6, out long item));
        Assert.Equal(ZDefine.ITEM_COIN, item);
    }

    /// <summary>
    /// A range gives its two ends and a single number an array of one. Text that is no number gives
    /// null instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("10~20", new[] { 10, 20 })]
    [InlineData("7", new[] { 7 })]
    [InlineData("a~3", null)]
    public void Amounts_may_be_ranges(string text, int[]? numbers) => Assert.Equal(numbers, ZUtility.ParstGiveCount(text));

    [Fact]
    public void Conditions_open_with_what_the_player_reached()
    {
        Sheets.Unlocks[1] = new Unlock { UnlockCondition = new UnlockType { PlayerLV = 12 } };
        Sheets.Unlocks[2] = new Unlock { UnlockCondition = new UnlockType { StageID = 4 } };
        Sheets.Unlocks[3] = new Unlock();
        Sheets.StringTable[800000090] = new LocalizedString { EnUs = "level {0}", ZhCn = "{0}", ZhTw = "{0}" };
        Player.Level = 11;
        Assert.False(ZUtility.IsUnlockIDPassed(1));
        Assert.Contains("12", ZUtility.GetUnlockHint(1));
        // The value is the level or the stage that the condition asks for, and -1 where it asks
        // for nothing.
        Assert.Equal((12, 4, -1), (ZUtility.GetUnlockIDValue(1), ZUtility.GetUnlockIDValue(2), ZUtility.GetUnlockIDValue(3)));
        Player.Level = 12;
        // In a list each condition must hold. Number 3 asks for nothing and so is open, while
        // number 2 still waits for stage 4.
        Assert.True(ZUtility.IsUnlockIDPassed([1, 3]));
        Assert.False(ZUtility.IsUnlockIDPassed([1, 2]));
        Assert.Empty(World.Errors);
        // An unknown number stays locked and is reported once. The check for no errors just before
        // shows that the earlier questions reported none.
        Assert.False(ZUtility.IsUnlockIDPassed(9));
        Assert.Equal("Invalid unlock ID 9", Assert.Single(World.Errors));
    }

    [Theory]
    [InlineData(1, 80, true, "tutorial")] // the tutorial never ends below level 2
    [InlineData(1, ZDefine.GUIDE_FINISHED_STEP, true, "level 2")]
    [InlineData(2, 80, true, "tutorial")] // the servers wait for its end
    [InlineData(2, 80, false, "level 2")]
    [InlineData(2, ZDefine.GUIDE_FINISHED_STEP, true, "level 2")]
    public void A_lock_names_what_is_still_missing(int level, int step, bool opensOnServers, string hint)
    {
        Sheets.Unlocks[1] = new Unlock { UnlockCondition = new UnlockType { PlayerLV = 2 } };
        Sheets.SystemUnlock[5] = new Design.SystemUnlock { UnlockID = 1, ServerCheck = opensOnServers };
        Sheets.StringTable[800000090] = new LocalizedString { EnUs = "level {0}", ZhCn = "level {0}", ZhTw = "level {0}" };
        Sheets.StringTable[800000093] = new LocalizedString { EnUs = "tutorial", ZhCn = "tutorial", ZhTw = "tutorial" };
        Player.Level = level;
        Player.Tutorial_Steps = step;
        // The unfinished tutorial is named before the level, even when both are missing. At level
        // 2 with step 80 it is named only if ServerCheck is set; otherwise the hint falls back to
        // the text of unlock 1, although that level is reached.
        Assert.Equal(hint, ZUtility.GetSystemUnlockHint(5));
    }

    [Theory]
    [InlineData(2, "{\"S.Unlock0\":\"4\"}", true, false)]
    [InlineData(33, "{\"S.Unlock1\":\"2\"}", false, true)]
    [InlineData(32, "{\"S.Unlock0\":\"-9223372036854775808\"}", false, true)] // the last bit is the number's sign
    [InlineData(1, "", false, false)]
    public void The_server_remembers_what_was_told(long flag, string prefs, bool window, bool item)
    {
        // SaveFlag counts from 1 and takes two bits, the window's at 2 * (flag - 1) and the item's
        // just above, in numbers of 64 bits. Flag 2 has its window at bit 2, which is the value 4
        // in S.Unlock0. Flag 33 has its item at bit 65, which is bit 1 of S.Unlock1, the value 2.
        Sheets.SystemUnlock[5] = new Design.SystemUnlock { SaveFlag = flag };
        Player.Prefs = prefs;
        Assert.Equal(window, ZUtility.SystemUnlockPlayed(5, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW));
        Assert.Equal(item, ZUtility.SystemUnlockPlayed(5, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM));
        Assert.True(ZUtility.SystemUnlockPlayed(6, 1)); // a part of the game without an announcement
    }

    [Fact]
    public void A_pilot_grows_and_takes_skills_along()
    {
        Sheets.Wingmen[1001] = new Wingman
        {
            MinST = 10, STGrowing = 5, MinCP = 0.05, CPGrowing = 0.005, MinCM = 0.5, SkillID = { 900 },
            StarInfo = { new StartInformation { STU = 100 }, new StartInformation { STU = 200 }, new StartInformation { STU = 300 } },
            UpgradeSkill = { new Skillinfo { MaxLV = 2, UpgradeID = { 1, 2 } }, new Skillinfo { MaxLV = 2, UpgradeID = { 1, 2 } } },
        };
        // The first skill is at level 2, so the second UpgradeID leads to this row. The pilot's
        // two stars don't reach the entry for three, so skill 910 is taken and not 913.
        Sheets.Upgrades[2] = new Upgrade
        {
            SIDListStars = new SIDListTypeArray { List = { new SIDListType { ID = { 910 } }, new SIDListType { Star = 3, ID = { 913 } } } },
        };
        WingmanEntity entity = Make<WingmanEntity>(WingmanEntity.Category, 8);
        entity.Template = 1001;
        entity.Lv = 1;
        entity.Star = 2;
        entity.SLv1 = 2;
        ZPilotData pilot = ZUtility.GetPilotData(8)!;
        ZUtility.GetPilotAtilityValue(pilot, out string damage, out string critical, out string factor, 0);
        // At level 1 the critical chance is MinCP alone, and the factor is MinCM on top of the
        // whole: 1 + 0.5.
        Assert.Equal(("100%", "5.00%", "150%"), (damage, critical, factor));
        // The last argument looks levels ahead: one more adds CPGrowing once, 0.05 + 0.005.
        ZUtility.GetPilotAtilityValue(pilot, out _, out critical, out _, 1);
        Assert.Equal("5.50%", critical);

        // Two stars cost the first two steps, 100 + 200, and the 30 already gathered come on top.
        // GetSLevelSExp turns the total back into the same pair.
        Assert.Equal(330, pilot.GetTotalSExp(2, 30));
        pilot.GetSLevelSExp(330, out int star, out long exp);
        Assert.Equal((2, 30), (star, exp));
        // 700 pays for all three steps, 600, and leaves 100. The star still stays at 2, the last
        // index of StarInfo.
        pilot.GetSLevelSExp(700, out star, out exp);
        Assert.Equal((2, 100), (star, exp));

        var aircraft = new AircraftInfo();
        pilot.Override(aircraft);
        Assert.Equal([(910, 2), (900, 1)], aircraft.PilotOverrideInfo.Skills.Select(skill => (skill.ID, skill.LV)));
        Assert.Equal(0, ZUtility.GetDummyPilotData(1001).TotalDPS);
    }

    [Fact]
    public void A_draw_tells_its_chances()
    {
        // Builds a row that draws from a table by its column values; a row that names an ID stands
        // for one thing.
        GiveScopePro Scope(string table, params (string C, string V)[] columns) => new()
        {
            Table = table,
            CS = new ColumnScope
            {
                CV = { columns.Select(one => new ColumnValue { C = one.C, V = one.V }) },
                NM = new NumberMethod { Value = 300 },
            },
        };
        Sheets.Airplanes[1] = new Airplane { Star = 5, Tier = Tier.Tier2 };
        Sheets.Airplanes[2] = new Airplane { Star = 5, Tier = Tier.Tier1 };
        Sheets.GiveScopePro[1] = Scope("Airplanes", ("Star", "5"), ("Tier", "Tier2"));
        Sheets.GiveScopePro[2] = Scope("Airplanes", ("Star", "5"), ("Tier", "Tier1"));
        Sheets.GiveScopePro[3] = Scope("Items", ("Type", "Chest"), ("Rarity", "Epic"));
        Sheets.GiveScopePro[4] = Scope("Items", ("ID", "50000002"));
        GiveType Draw(params (long ID, double Number)[] scopes) => new()
        {
            ST = new ScopeType
            {
                CS = new IDNumberArray { ID = { scopes.Select(one => new IDNumber { ID = one.ID, Number = one.Number }) } },
            },
        };
        // Scope 99 has no row in GiveScopePro, so its 50 is left out and the total is 100, not
        // 150. Scopes 1 and 2 differ in tier only and share one group for five stars with the
        // weight 10 + 5. The second draw has a single outcome, so it is listed as receivable and
        // not among the chances.
        Sheets.Give[9] = new Give { GiveType = { Draw((1, 10), (2, 5), (3, 85), (99, 50)), Draw((4, 1)) } };
        Assert.Equal([("Airplanes", 5, 15, 100), ("Items", 0, 85, 100)],
            ZUtility.GetGiveProbabilityDataList(9)
                .Select(group => (group.Category, group.AircraftStarValue, group.Weight, group.TotalWeight)));
        Assert.Equal([1, 2], ZUtility.GetGiveProbabilityDataList(9)[0].Members);
        Assert.Equal(new ZGiveReceivableItem("Items", 50000002, 300), Assert.Single(ZUtility.GetGiveReceivableItemList(9)));

        ZParseGive parse = ZParseGive.Instance;
        ZGiveNumberMethod three = parse.getNumberMethod(9, new NumberMethod { Value = 3 }),
            some = parse.getNumberMethod(9, new NumberMethod { MM = new MinMax { Min = 2, Max = 4 } });
        // A fixed number multiplies both ends of a range: 3 times 2 to 4 is 6 to 12.
        Assert.Equal(new MinMax { Min = 6, Max = 12 }, parse.MultiplyNumberMethod(9, three, some)._minMax);
        Assert.Equal(9, parse.MultiplyNumberMethod(9, three, three)._value);
        // Combining spans the alternatives and doesn't add them: 3 and 2 to 4 stay within 2 to 4.
        // An empty list gives 0.
        Assert.Equal(new MinMax { Min = 2, Max = 4 },
            parse.CombineMultiGiveNumberMethod([new ZGiveItem(1, three, 1), new ZGiveItem(1, some, 1)])._minMax);
        Assert.Equal(0, parse.CombineMultiGiveNumberMethod([])._value);
    }
}
