using Google.Protobuf.Collections;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.BattleView;

// Puts the team of a flight together: the player's own fleet, the design data's team, or one that is lent for a try-out. It works on
// copies, so the design data never changes.
public sealed partial class ZGameModule
{
    /// <summary>A fleet has two places for wingmen, then two for supports.</summary>
    private const int PlacesOfAKind = 2;

    private static Design.AllDataSheet Sheets => ZentorDocument.Instance!;

    /// <param name="overrideWithAccount">True for the player's fleet on the chosen stage,
    /// false for the design data's team on the default one.</param>
    public static ZWorldConfig GetWorldConfig(bool overrideWithAccount, long defaultStageId)
    {
        if (!overrideWithAccount)
            return ZWorldConfig.FromDesign(Sheets.BattleConfigs, defaultStageId);
        long stageId = GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);
        if (!Sheets.Stages.TryGetValue(stageId, out Design.Stage? stage))
            throw new InvalidOperationException($"[ZGameModule] GetWorldConfig: missing Stage reference #{stageId}");
        ZFleetData? fleet = stage.SubType == Design.StageSubType.Pvp
            ? ZUtility.GetPVPFleetData(0)
            : ZUtility.GetFleetData(GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain),
                GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0));
        if (fleet == null || ZUtility.GetAircraftData(fleet.LeaderAircraft) is not { } leader)
            throw new InvalidOperationException($"there is no fleet to fly stage {stageId} with");

        ZWorldConfig config = ZWorldConfig.FromDesign(GetTeam(fleet, leader), stageId);
        SpecialEquipmentEntity? equipment = ZUtility.GetSpEquipData(fleet.LeaderEquipment)?.Entity;
        Equip(ref config, equipment?.Template ?? 0, equipment?.Lv ?? 0);
        return config;
    }

    /// <summary>The player's fleet in the form of the design data's own team.</summary>
    public static Design.BattleConfig GetTeam(ZFleetData fleet, ZAircraftData leader)
    {
        Design.BattleConfig battle = Sheets.BattleConfigs.Clone();
        ApplyAccountBattleItemLevels(battle);
        OverrideAircraftInfo(leader, battle.Leader);
        battle.Leader.AircraftID = leader.DesignID;
        battle.Leader.WingManID = 0;
        OverrideLeaderSkillInfo(battle.Leader, fleet.LeaderS1);
        OverrideLeaderSkillInfo(battle.Leader, fleet.LeaderS2);
        Crew(battle.Wingmans, fleet, 0);
        Crew(battle.Supports, fleet, PlacesOfAKind);
        Account account = ZClient.Account!;
        battle.PlayerCustomShootingTechniqueLv = account.Property1;
        battle.PlayerCustomCriticalProbLv = account.Property2;
        battle.PlayerCustomCriticalMultiplierLv = account.Property3;
        return battle;
    }

    /// <summary>The team of the training flight: one aircraft with the skill that the flight explains.</summary>
    public static ZWorldConfig GetTrainingConfig(long stageId)
    {
        Design.BattleConfig battle = Sheets.BattleConfigs.Clone();
        ApplyAccountBattleItemLevels(battle);
        battle.Wingmans.Clear();
        battle.Supports.Clear();
        battle.Leader = battle.TrainingLeader;
        battle.Leader.WingManID = 0;
        ClearCustomLevels(battle);
        ZWorldConfig config = ZWorldConfig.FromDesign(battle, stageId);
        Equip(ref config, config.LeaderSpecialEquipment, 1);
        return config;
    }

    /// <summary>The team of a try-out flight, on the stage that belongs to it.</summary>
    /// <param name="applyItemLevels">True when drops have the levels of the player's technology.</param>
    /// <param name="applySpEquip">True when the leader has the try-out's special equipment.</param>
    public static ZWorldConfig GetTryoutConfig(long tryoutId, bool applyItemLevels, bool applySpEquip)
    {
        if (!Sheets.StageTryout.TryGetValue(tryoutId, out Design.StageTryout? tryout))
            throw new InvalidOperationException($"[ZGameModule] GetTryoutConfig: missing StageTryout reference #{tryoutId}");
        Design.BattleConfig battle = Sheets.BattleConfigs.Clone();
        if (applyItemLevels)
            ApplyAccountBattleItemLevels(battle);
        battle.Leader = tryout.Leader.Clone();
        battle.Wingmans.Clear();
        battle.Wingmans.Add(tryout.Clone().Wingmans);
        battle.Supports.Clear();
        battle.Supports.Add(tryout.Clone().Supports);
        ClearCustomLevels(battle);
        ZWorldConfig config = ZWorldConfig.FromDesign(battle, tryout.StageID);
        if (applySpEquip && tryout.SpecialEquipment is { } equipment)
            Equip(ref config, equipment.ID, (int)equipment.LV);
        return config;
    }

    /// <summary>The rivals of a race, as the arena's window has chosen them; null for none.</summary>
    public static IReadOnlyList<SPVPGameData>? GetPVPPlayerInfo() =>
        GameData.GetData<IReadOnlyList<SPVPGameData>>(ZDefine.KEY_PVP_PLAYER_INFO, null);

    /// <summary>The active skill that a piece of special equipment has at this level; 0 for none.</summary>
    public static int ConvertUpgradeSkill(long ItemID, long UpgradeSkillLevel)
    {
        if (!Sheets.SpecialEquipments.TryGetValue(ItemID, out Design.SpecialEquipment? equipment))
            throw new ArgumentException($"missing BattleItem reference #{ItemID}");
        return equipment.UpgradeSkill is [var track, ..]
            && UpgradeSkillLevel >= equipment.UpgradeSkill.Count && UpgradeSkillLevel <= track.UpgradeID.Count
            ? convertUpgradeSkill(track.UpgradeID[(int)UpgradeSkillLevel - 1])
            : 0;
    }

    private static int convertUpgradeSkill(long UpgradeSkillID)
    {
        if (!Sheets.Upgrades.TryGetValue(UpgradeSkillID, out Design.Upgrade? upgrade))
            throw new ArgumentException($"missing Upgrade reference #{UpgradeSkillID}");
        return upgrade.SIDTypeCase switch
        {
            Design.Upgrade.SIDTypeOneofCase.SID => (int)upgrade.SID,
            Design.Upgrade.SIDTypeOneofCase.SIDList => throw new ArgumentException("multiple Active Skill is not supported"),
            _ => 0,
        };
    }

    /// <summary>Gives drops the levels of the player's technology.</summary>
    private static void ApplyAccountBattleItemLevels(Design.BattleConfig cfg)
    {
        cfg.BattleItemLevels.Clear();
        if (ZClient.Account == null)
            return;
        foreach (ZBattleItemData item in ZUtility.GetOwnedBattleItem())
            cfg.BattleItemLevels[item.DesignID] = item.GetCurLevel();
    }

    private static void ClearCustomLevels(Design.BattleConfig cfg) =>
        cfg.PlayerCustomShootingTechniqueLv = cfg.PlayerCustomCriticalProbLv = cfg.PlayerCustomCriticalMultiplierLv = 0;

    private static void Equip(ref ZWorldConfig config, long item, int level)
    {
        config.LeaderSpecialEquipment = item;
        config.LeaderSpecialEquipmentSkill = new ZLevelID(item == 0 ? 0 : ConvertUpgradeSkill(item, level), new ZLevel(level));
        config.LeaderSpecialEquipmentYell = item == 0 ? "" : ZContentManager.Assets.GetSpEquip(item).Yelling;
        ApplySpecialEquipmentSkillCD(ref config);
    }

    private static void ApplySpecialEquipmentSkillCD(ref ZWorldConfig cfg)
    {
        if (Sheets.Skills.TryGetValue(cfg.LeaderSpecialEquipmentSkill.ID, out Design.Skill? skill))
            cfg.LeaderSpecialEquipmentSkillCD = (double)skill.SpecialEquipmentCD;
    }

    /// <summary>
    /// Replaces the design data's aircraft and pilots by those of the fleet. Places that are empty in the fleet are left out.
    /// Those without a row in the design data are filled as well, if the fleet has a pilot for them.
    /// </summary>
    private static void Crew(RepeatedField<Design.AircraftInfo> team, ZFleetData fleet, int first)
    {
        Design.AircraftInfo[] places = [.. team];
        team.Clear();
        for (int i = 0; i < PlacesOfAKind; i++)
        {
            if (fleet.AircraftsList.ElementAtOrDefault(first + i) is 0
                || ZUtility.GetAircraftData(fleet.AircraftsList[first + i]) is not { } aircraft)
            {
                continue;
            }

            ZPilotData? pilot = ZUtility.GetPilotData(fleet.PilotList[first + i]);
            if (i >= places.Length && pilot == null)
                continue;
            Design.AircraftInfo place = places.ElementAtOrDefault(i) ?? new Design.AircraftInfo();
            place.AircraftID = aircraft.DesignID;
            OverrideAircraftInfo(aircraft, place);
            pilot?.Override(place);
            team.Add(place);
        }
    }

    private static void OverrideAircraftInfo(ZAircraftData data, Design.AircraftInfo toData)
    {
        AirplaneEntity own = data.Entity!;
        toData.SkinID = own.Skin;
        toData.ArmorLV = own.ArmorLv;
        toData.EngineLV = own.EngineLv;
        toData.FireControlLV = own.FireControlLv;
        toData.MachineGunLV = own.GunLv;
        toData.MissleLV = own.MissileLv;
        toData.RocketLV = own.RocketLv;
        toData.ArmorBoost = data.GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_Armor);
        toData.EngineBoost = data.GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_Engine);
        toData.FireControlBoost = data.GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_FireControl);
        toData.MachineGunBoost = data.GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_Gun);
        toData.MissileBoost = data.GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_Missile);
        toData.RocketBoost = data.GetEnhancementSlotCurrentBoostValue(Kind.EAirplaneEquipmentType_Rocket);
    }

    private static void OverrideLeaderSkillInfo(Design.AircraftInfo target, long skillEntityID) =>
        ZUtility.GetSkillData(skillEntityID)?.Override(target);
}
