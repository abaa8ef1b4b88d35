/*
 * Checks the rules for aircraft, their parts, upgrades, fleets and favourites against a small set
 * of made-up design tables. The constructor fills Sheets with one design, two levels of each part
 * and one component per part. A test then usually calls Own to give the player such an aircraft,
 * changes its levels, slots or the tables, and compares the computed values. The expected numbers
 * are derived from the constructor's, so a change there moves results in several tests.
 */
using Google.Protobuf;
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Tests.Rules;

public sealed class AircraftRulesTests : RulesFixture
{
    /// <summary>
    /// Lies in the range that GetDesignType calls Airplane, which begins at 100000.
    /// </summary>
    private const long Design = 100001;

    /// <summary>
    /// Track gives a part the ID it is passed and the next one, so level n has the ID first + n -
    /// 1: the engine has 10 and 11, the gun 40 and 41. The loops below have to fill Equipments
    /// under the same IDs.
    /// </summary>
    public AircraftRulesTests()
    {
        // Every part has two levels; each opens one common slot, and one common component adds half of the first level.
        EquipmentLV[] Track(long first) =>
            [new() { Equipment = first, Slot = new SlotList { C = 1 } }, new() { Equipment = first + 1, Slot = new SlotList { C = 1 } }];
        // A round has three shots and lasts 1 + 2 x 0.1 = 1.2 seconds, the figure that the damage
        // tests divide by.
        Weapon Gun(long first) =>
            new() { Damage = 100, HitSpeed = new HitSpeedType { Common = 1, Continuous = 0.1, Number = 3 }, LV = { Track(first) } };
        Sheets.Airplanes[Design] = new Airplane
        {
            Series = "S",
            Star = 3,
            Tier = Tier.Tier3,
            SkinID = { 10000101 },
            Engine = { Track(10) },
            Armor = { Track(20) },
            FireControl = { Track(30) },
            Gun = Gun(40),
            Rocket = Gun(50),
            Missile = Gun(60),
        };
        for (int level = 1; level <= 2; level++)
        {
            Sheets.Equipments[9 + level] = new Equipment
            {
                Category = WeaponCategory.Engine, LV = level, Nudge = 100 * level, PowerValue = 50 * level,
            };
            // 11 is the engine at level 2, which is what the armour's second level waits for.
            Sheets.Equipments[19 + level] = new Equipment
            {
                Category = WeaponCategory.Armor, LV = level, HP = 200 * level, PowerValue = 20 * level, UpgradePrecondition = { 0, 11 },
            };
            Sheets.Equipments[29 + level] = new Equipment
            {
                Category = WeaponCategory.FireControl, LV = level, HitSpeedUP = level, PowerValue = 10,
            };
            // The three weapons share the same numbers: a coefficient of 1.2 at level 1 and 2.4 at
            // level 2, and two mounts with a whole share each.
            foreach (int weapon in (int[])[40, 50, 60])
                Sheets.Equipments[weapon - 1 + level] = new Equipment
                {
                    LV = level,
                    PowerValue = 10 * level,
                    PS = new PlaneSlot { Coef = 1.2 * level, Def = { new PlaneSlotItem { D = 1 }, new PlaneSlotItem { D = 1 } } },
                };
        }

        // A component's ID is 700 plus its category, so 701 belongs to the engine, 703 to the fire
        // control and 704 to the gun. The loop needs the categories to be consecutive.
        for (WeaponCategory part = WeaponCategory.Engine; part <= WeaponCategory.Missile; part++)
            Sheets.Items[700 + (int)part] =
                new Item { Type = ItemType.Components, Series = "S", WeaponCategory = part, Rarity = Rarity.Common, Value = 0.5 };
    }

    /// <summary>
    /// Most rows sit right at a border: 99,999 is still a Wingman and 100,000 an Airplane, while
    /// 30,000,000 is already outside the upgrades. A negative ID counts as Wingman and is not
    /// refused.
    /// </summary>
    [Theory]
    [InlineData(-5, ZUtility.DesignType.Wingman)]
    [InlineData(99_999, ZUtility.DesignType.Wingman)]
    [InlineData(100_000, ZUtility.DesignType.Airplane)]
    [InlineData(10_000_000, ZUtility.DesignType.AirplaneSkin)]
    [InlineData(29_999_999, ZUtility.DesignType.Upgrade)]
    [InlineData(30_000_000, ZUtility.DesignType.Not_Define)]
    [InlineData(59_999_999, ZUtility.DesignType.Item)]
    [InlineData(60_000_000, ZUtility.DesignType.Not_Define)]
    public void Ids_say_what_they_name(long id, ZUtility.DesignType type) => Assert.Equal(type, ZUtility.GetDesignType(id));

    [Fact]
    public void A_preview_knows_only_its_design()
    {
        ZAircraftData preview = ZUtility.GetDummyAircraftData(Design);
        Assert.Equal((0, -1, 0, 0d, 0),
            (preview.GetEquipmentLevel(Kind.EAirplaneEquipmentType_Gun), preview.GetEquipmentUpgradeCD(Kind.EAirplaneEquipmentType_Gun),
                preview.UpgradedCount, preview.TotalDPS, preview.MightGun));
        // 41 is the gun at level 2, found through the design although the preview has no gun
        // level. The design has one skin, so index 1 gives 0 and doesn't throw.
        Assert.Equal((41L, 6, 10000101L, 0L),
            (preview.GetEquipmentDesignID(Kind.EAirplaneEquipmentType_Gun, 2), preview.UpgradableCount,
                preview.GetSkinDesignID(0), preview.GetSkinDesignID(1)));
        Assert.Equal(1, preview.GetEnhancementSlotMaxBoostValue(Kind.EAirplaneEquipmentType_Engine)); // two slots of a half each
        // No airplane has the ID 1, and an unknown design throws here instead of giving null.
        Assert.Throws<ArgumentException>(() => ZUtility.GetDummyAircraftData(1));
    }

    [Fact]
    public void Parts_are_worth_what_their_level_and_components_make_them()
    {
        AirplaneEntity entity = Own(7);
        entity.EngineLv = 2;
        entity.FireControlLv = 2;
        ZAircraftData bare = ZUtility.GetAircraftData(7)!;
        // Speed is the Nudge of the engine's current level: 100 x 2.
        Assert.Equal(200, bare.SpeedValue);
        // The Max value names no part. It gives level 0 and cooldown -1 and doesn't throw.
        Assert.Equal((0, -1),
            (bare.GetEquipmentLevel(Kind.EAirplaneEquipmentTypeMax), bare.GetEquipmentUpgradeCD(Kind.EAirplaneEquipmentTypeMax)));
        // Damage 100 x 1.2 is 120; two mounts and three shots make it 720, and 720 / 1.2 seconds
        // is 600. At double speed only the first second is halved, not the 0.2 between the shots,
        // which gives the 0.7 used below.
        Assert.Equal(600, bare.GetEquipmentValueOrDPS(Kind.EAirplaneEquipmentType_Gun, 1, 0, false, out string how), 6);
        Assert.Equal("120 x 2 x 3 / 1.20S", how);
        Assert.Equal(720 / 0.7, bare.GetEquipmentValueOrDPS(Kind.EAirplaneEquipmentType_Gun, 1, 2, false, out _), 6); // fires twice as fast
        // Might is the PowerValue of the current level: 50 x 2 for the engine, 20 for the armour,
        // a flat 10 for the fire control at either level, and 10 for the gun.
        Assert.Equal((100, 20, 10, 10), (bare.MightEngine, bare.MightArmor, bare.MightFireControl, bare.MightGun));
        // With a component of +50% that isn't installed yet.
        Assert.Equal(250, bare.GetEquipmentValueWith(Kind.EAirplaneEquipmentType_Engine, 0, 0.5));

        // The position in each list is the level that opened the slot. The gun's first entry is
        // empty and its component sits in the second, which is why it is asked for as level 2 at
        // the end; level 0 has no entry and counts 0.
        var slots = new AirplaneSlots
        {
            EngineSlots = { new LevelSlot { Common = { 701 } } },
            FireControlSlots = { new LevelSlot { Common = { 703 } } },
            GunSlots = { new LevelSlot(), new LevelSlot { Common = { 704 } } },
        };
        // The entity holds its slots as the Base64 text of the protobuf message, so they have to
        // be encoded before the aircraft is looked at again.
        entity.SlotPData = Convert.ToBase64String(slots.ToByteArray());
        ZAircraftData fitted = ZUtility.GetAircraftData(7)!;
        Assert.Equal(250, fitted.SpeedValue);
        Assert.Equal([701, 703, 704], fitted.EquippedParts);
        // The engine has 100 plus half of its first level's 50. The fire control stays at 10 in
        // spite of its component, whose gain shows up in the weapons instead: 15 x 1.5 = 22.5 for
        // the gun, counted as 23.
        Assert.Equal((125, 10), (fitted.MightEngine, fitted.MightFireControl));
        Assert.Equal(23, fitted.MightGun); // 15 for itself, half as much again for the fire control's component, and halves count up
        Assert.Equal((1L, 0L),
            (fitted.GetFilledSLotCount(Kind.EAirplaneEquipmentType_Gun, 2), fitted.GetFilledSLotCount(Kind.EAirplaneEquipmentType_Gun, 0)));
    }

    [Fact]
    public void Each_mount_adds_its_own_share_of_the_damage()
    {
        Own(7);
        // The mounts now add up to 1.5 shares instead of 2: 120 x 1.5 x 3 / 1.2 = 450.
        Sheets.Equipments[40].PS.Def[1].D = 0.5;
        // It is 600 with two whole ones.
        Assert.Equal(450, ZUtility.GetAircraftData(7)!.GetEquipmentValueOrDPS(Kind.EAirplaneEquipmentType_Gun, 1, 0, false, out _), 6);
    }

    [Fact]
    public void A_mount_counts_for_as_many_shots_as_it_fires()
    {
        Own(7);
        Sheets.Effects[1] = new Effect
        {
            Project = new ProjectEffect { Data = { new ProjectData(), new ProjectData(), new ProjectData(), new ProjectData() } },
        };
        Sheets.Skills[1] = new Skill { EffectGroup = { new EffectGroup { EID = { 1 } } } };
        // The shots are found by way of the mount's skill, its effect group and effect 1, whose
        // four Data entries count as four. The other mount has no skill and counts as one.
        Sheets.Equipments[40].PS.Def[1].SKILL.Add(1);
        Assert.Equal(15, ZUtility.GetAircraftData(7)!.CountShots(Kind.EAirplaneEquipmentType_Gun, 1)); // one and four, three times
    }

    [Fact]
    public void A_level_waits_for_another_part()
    {
        AirplaneEntity entity = Own(7);
        ZAircraftData aircraft = ZUtility.GetAircraftData(7)!;
        // Reduces the hint to its two inserted values, so that its end is the level that is waited
        // for.
        Sheets.StringTable[800200052] = new LocalizedString { EnUs = "{0} {1}" };
        Sheets.StringTable[800200033] = new LocalizedString { EnUs = "Engine" };
        Assert.False(aircraft.IsEquipmentUnlocked(Kind.EAirplaneEquipmentType_Armor, 2, out string hint));
        Assert.EndsWith(" 2", hint);
        // The same aircraft object is asked again afterwards, so it has to read the entity's
        // present level and not one remembered from its creation.
        entity.EngineLv = 2;
        Assert.True(aircraft.IsEquipmentUnlocked(Kind.EAirplaneEquipmentType_Armor, 2, out _));
        Assert.True(aircraft.IsEquipmentUnlocked(Kind.EAirplaneEquipmentType_Engine, 2, out _));
    }

    [Theory]
    [InlineData(new[] { 1, 2, 4 }, 60, 60)] // two kinds of might, one of speed
    [InlineData(new[] { 4, 5, 6 }, 90, 0)] // all weapons are one kind
    [InlineData(new[] { 3 }, 0, 0)]
    public void An_upgrade_shares_its_power_among_the_parts_it_helps(int[] parts, double might, double speed)
    {
        // The entries are not in order of their stars. For star 4 the value 90 of star 1 counts:
        // star 5 is too high, and star 1 is nearer than star 0. Three weapons therefore get all 90
        // as might, while parts 1, 2 and 4 get two thirds of it, 60.
        Sheets.Upgrades[5] = new Upgrade
        {
            PowerValue =
            {
                new PowerValueType { Star = 5, V = 1 }, new PowerValueType { Star = 1, V = 90 }, new PowerValueType { Star = 0, V = 2 },
            },
            PowerAddition =
            {
                new StarPowerAdditionType
                {
                    Star = 1, P = { parts.Select(part => new PowerAdditionType { Part = (WeaponCategory)part, Num = 1 }) },
                },
            },
        };
        ZUtility.GetMightAndSpeedFromUpgrade(new ZUtility.UpgradeParam(5, 4), out double gotMight, out double gotSpeed);
        Assert.Equal((might, speed), (gotMight, gotSpeed));
        // The only addition begins at star 1, so star 0 has none.
        Assert.Null(ZUtility.GetUpgradePowerAddition(5, 0));
    }

    [Fact]
    public void A_team_that_has_nobody_is_worth_nothing()
    {
        ZUtility.GetWingmanTeamMightAndSpeed(0, 0, out int might, out int speed);
        Assert.Equal((0, 0), (might, speed));
        Own(7);
        ZUtility.GetWingmanTeamMightAndSpeed(7, 0, out might, out speed);
        // Might adds the armour's 20, the fire control's 10 and 10 for each of three weapons. The
        // engine is left out of it: its PowerValue of 50 is the speed.
        Assert.Equal((20 + 10 + 3 * 10, 50), (might, speed));
        var fleet = new ZFleetData { LeaderAircraft = 99, AircraftsList = { 7, 98 }, PilotList = { 0, 0 } };
        // Refresh puts 0 in place of aircraft that the player doesn't own, here 99 and 98. The
        // places in the list stay as they are, so WingmanMightList still matches AircraftsList by
        // index.
        fleet.Refresh();
        Assert.Equal(0, fleet.LeaderAircraft); // sold meanwhile
        Assert.Equal([7, 0], fleet.AircraftsList);
        Assert.Equal([60, 0], fleet.WingmanMightList);
    }

    [Fact]
    public void Favourites_stay_on_this_machine()
    {
        // The IDs are kept as one text joined by underscores. A piece that is no number is passed
        // over, and the others still count.
        SaveManager.SetString("Favorite.Aircraft", "12_x_34");
        Assert.Equal([12, 34], ZUtility.GetAircraftFavorite());
        // Aircraft 7 is added before the player owns it, so the list doesn't depend on the
        // backpack.
        ZUtility.AddAircraftToFavorite(7);
        Own(7);
        Assert.True(ZUtility.GetAircraftData(7)!.IsFavorite);
        ZUtility.RemoveAircraftFromFavorite(7);
        Assert.DoesNotContain(7, ZUtility.GetAircraftFavorite());
    }

    [Fact]
    public void Nothing_of_a_player_is_left_to_the_next_one()
    {
        ZUtility.AddAircraftToFavorite(7);
        ZUtility.AddAirplaneUpgradeCooldown(System.DateTime.UtcNow.AddHours(1), 3600, 7, 0);
        // This removes only what is stored. The favourite and the cooldown held in memory go with
        // ResetCache, which therefore has to come before 8 is added, or 7 would come back with it.
        SaveManager.DeleteKey("Favorite.Aircraft"); // signing out does, and a restart follows
        ZUtility.ResetCache();
        ZUtility.AddAircraftToFavorite(8);
        Assert.Equal([8], ZUtility.GetAircraftFavorite());
        Assert.Null(ZUtility.FindLeastTimeCooldown());
    }

    /// <summary>
    /// Makes an aircraft of the test design with all six parts at level 1 and returns its entity
    /// for further changes. The backpack is replaced and not extended, so after a second call only
    /// the newer aircraft is owned.
    /// </summary>
    private AirplaneEntity Own(long number)
    {
        AirplaneEntity entity = Make<AirplaneEntity>(AirplaneEntity.Category, number);
        entity.Template = Design;
        entity.EngineLv = 1;
        entity.ArmorLv = 1;
        entity.FireControlLv = 1;
        entity.GunLv = 1;
        entity.RocketLv = 1;
        entity.MissileLv = 1;
        Player.AirplaneBackpack = [entity.ID];
        return entity;
    }
}
