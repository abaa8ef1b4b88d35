/*
 * Checks the battle configurations that ZGameModule puts together from the player's fleet and the
 * design tables. The first two tests log in through the fixture, change the fleet or the account,
 * store the stage under KEY_GAME_STAGE_ID and only then ask for the world configuration, which has
 * to reflect all of that. The other two do without a login and work on the design document
 * directly. xUnit makes a new instance for each test, so each gets its own ClientFixture, which
 * Dispose closes.
 */
using Google.Protobuf;
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.BattleView;

/// <summary>The aircraft and pilots that take off, for a new player on a real server.</summary>
public sealed class FleetTests : IDisposable
{
    private readonly ClientFixture _game = new();

    [Fact]
    public void The_players_fleet_flies_the_stage_place_by_place()
    {
        _game.LogIn();
        Design.BattleConfig battle = ZentorDocument.Instance!.BattleConfigs;
        battle.Supports.RemoveAt(1); // a place without a row is filled as well
        // The copy is taken after the row is removed, and protobuf messages compare by value, so
        // the last assertion holds only if building the configuration leaves the shared design as
        // it found it.
        Design.BattleConfig before = battle.Clone();
        List<ZAircraftData> aircraft = ZUtility.GetOwnedAircraft();
        ZPilotData pilot = ZUtility.GetOwnedPilot()[0];
        ZFleetData fleet = ZUtility.GetLatestMainFleetData()!;
        fleet.LeaderAircraft = aircraft[0].Entity!.SerialNumber;
        // All four places are emptied first, so that only places 1 and 3 are manned below. Place 1
        // has to come out as the single wingman and place 3 as the single support, while the empty
        // places 0 and 2 bring nobody.
        for (int place = 0; place < 4; place++)
        {
            fleet.AircraftsList[place] = 0;
            fleet.PilotList[place] = 0;
        }

        fleet.AircraftsList[1] = aircraft[1].Entity!.SerialNumber;
        fleet.PilotList[1] = pilot.Entity!.SerialNumber;
        fleet.AircraftsList[3] = aircraft[2].Entity!.SerialNumber;
        fleet.PilotList[3] = ZUtility.GetOwnedPilot()[1].Entity!.SerialNumber;
        // The server has to accept the new fleet before a configuration is asked for; a refusal
        // would end the test here and not as a puzzling mismatch further down.
        Assert.True(_game.Run(() => ZUtility.ServerNormalFleetChange(fleet, EFleetType.EFleetType_FleetMain, 0)));
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, BattleScene.First);

        ZWorldConfig config = _game.Start(() => ZGameModule.GetWorldConfig(true, 0));
        Assert.Equal(BattleScene.First, config.StageID);
        // Same and not Equal: the configuration refers to the very design object that the owned
        // aircraft has, not to a look-alike.
        Assert.Same(aircraft[0].Design, config.Team.Leader.Aircraft);
        Assert.Same(aircraft[1].Design, Assert.Single(config.Team.Wingmans).Aircraft);
        Assert.Equal(pilot.DesignID, config.Team.Wingmans[0].Pilot.WingManID);
        Assert.Same(aircraft[2].Design, Assert.Single(config.Team.Supports).Aircraft);
        Assert.Equal(before, battle); // the next battle begins with it
    }

    [Fact]
    public void All_that_an_aircraft_and_its_pilot_have_gained_flies_with_them()
    {
        _game.LogIn();
        ZFleetData fleet = ZUtility.GetLatestMainFleetData()!;
        ZAircraftData leader = ZUtility.GetAircraftData(fleet.LeaderAircraft)!;
        ZUtility.GetSpEquipData(fleet.LeaderEquipment)!.Entity!.Lv = 3;
        Design.AirplaneSlots slots = new();
        // Part number i gets level i + 1 and i + 1 components: the first has level 1 and one
        // component, the second level 2 and two. As the levels all differ, two parts mixed up in
        // the configuration can't go unnoticed. The cast needs the weapon categories to count from
        // 1 in the order of AirplaneParts.All.
        foreach ((int i, EAirplaneEquipmentType part) in AirplaneParts.All.Index()) // something else for each part
        {
            leader.Entity!.SetLevel(part, i + 1);
            long component = ZUtility.GetEquipmentItemDesignID(leader.Design.Series, (Design.WeaponCategory)(i + 1))!.Value.Common;
            slots.SlotsOf(part).Add(new Design.LevelSlot { Common = { Enumerable.Repeat(component, i + 1) } });
        }

        // Serialising takes a snapshot, so this has to come after the loop; a component added to
        // the slots later wouldn't be in the text.
        leader.Entity!.SlotPData = Convert.ToBase64String(slots.ToByteArray());
        // Three different values, so that shooting technique, critical probability and critical
        // multiplier can't stand in for each other in the last assertions.
        ZClient.Account!.Property1 = 1;
        ZClient.Account.Property2 = 2;
        ZClient.Account.Property3 = 3;
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, BattleScene.First);

        ZWorldConfig config = _game.Start(() => ZGameModule.GetWorldConfig(true, 0));
        Assert.Equal(3, config.LeaderSpecialEquipmentSkill.LV.Current);
        AircraftInfo flies = config.Team.Leader;
        // The expected side follows AirplaneParts.All, so the list on the other side must keep the
        // same order. The boost is converted to Fixed first, because the configuration holds it in
        // that type and the pairs are compared exactly.
        Assert.Equal(
            AirplaneParts.All.Select(part => (leader.GetEquipmentLevel(part), (Fixed)leader.GetEnhancementSlotCurrentBoostValue(part))),
            [
                (flies.EngineLevel.Current, flies.EngineBoost),
                (flies.ArmorLevel.Current, flies.ArmorBoost),
                (flies.FireControlLevel.Current, flies.FireControlBoost),
                (flies.MachineGunLevel.Current, flies.MachineGunBoost),
                (flies.RocketLevel.Current, flies.RocketBoost),
                (flies.MissileLevel.Current, flies.MissileBoost),
            ]);
        // The configuration holds these as fixed-point numbers, which round, so three decimals
        // have to do.
        Assert.Equal(ZUtility.GetPlayerShootingTechnique(), (double)flies.Pilot.PlayerShootingTechnique, 3);
        Assert.Equal(ZUtility.GetPlayerCriticalProb(), (double)flies.Pilot.PlayerCriticalProb, 3);
        Assert.Equal(ZUtility.GetPlayerCriticalMutiplier(), (double)flies.Pilot.PlayerCriticalMultiplier, 3);
    }

    [Fact]
    public void A_new_player_trains_alone()
    {
        Design.BattleConfig battle = ZentorDocument.Instance!.BattleConfigs;
        battle.AS = ZentorDocument.Instance.Skills.Keys.First(); // the skill without equipment, whose id needn't be an item's
        ZWorldConfig config = ZGameModule.GetTrainingConfig(battle.TrainingStage);
        Assert.Empty(config.Team.Wingmans.Concat(config.Team.Supports));
        // Whatever id the skill has, the equipment itself must be one that the design knows.
        Assert.Contains(config.LeaderSpecialEquipment, ZentorDocument.Instance.SpecialEquipments.Keys);
    }

    /// <summary>Equipment of level 0 belongs to a skill that the player hasn't learnt.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(5, true)]
    [InlineData(6, false)] // further than the design goes
    public void Special_equipment_brings_the_skill_of_its_level(int level, bool brings)
    {
        (long item, Design.SpecialEquipment design) = ZentorDocument.Instance!.SpecialEquipments.First();
        // Levels count from 1 and UpgradeID from 0, so level 5 reads index 4. For 0 and 6 nothing
        // is looked up, and 0 stands for no skill.
        long expected = brings ? ZentorDocument.Instance.Upgrades[design.UpgradeSkill[0].UpgradeID[level - 1]].SID : 0;
        Assert.Equal(expected, ZGameModule.ConvertUpgradeSkill(item, level));
        // Guards the design data: if the row's skill id were 0, the assertion above would pass
        // without telling a skill from none.
        Assert.Equal(brings, expected != 0);
    }

    public void Dispose() => _game.Dispose();
}
