/*
 * Maps fields of the design data to the sheets they point into, and walks a row by protobuf
 * reflection to list the ids it holds. The public Of starts a private recursive walk that descends
 * through nested messages, lists and map values, building for each field a key that Target looks
 * up in the table. A field without an entry is passed over silently, so a forgotten entry shows up
 * as missing references and not as an error. The result is produced lazily while the caller
 * enumerates it, and whether the named row exists is left to the caller. The table is filled once
 * and only read afterwards.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Zentor.Design.Checks;

/// <summary>One id in a row that names a row of another sheet.</summary>
public readonly record struct Reference(string Field, string Sheet, object Key);

/// <summary>
/// Tells which field of the design data refers to rows of which sheet; the schema can't. Add each new field of that kind here:
/// the document's check, the preloading of assets and other tools use this table.
/// </summary>
public static class References
{
    /// <summary>
    /// Besides being a target in the table, this value selects the special treatment of strings in
    /// the walk, where a text's id may be written as a string.
    /// </summary>
    private const string Texts = "StringTable";

    /// <summary>
    /// A key is the name of the message type that declares the field, a dot and the field's name as
    /// the schema writes it; the type's name can differ from the sheet's, as in Airplane and
    /// Airplanes. Where one message type serves several sheets with different targets, the sheet's
    /// name and a colon go in front, as for AIActionProb. Case matters. A key written twice raises
    /// no error: the later entry replaces the earlier one.
    /// </summary>
    private static readonly Dictionary<string, string> _sheets = new()
    {
        // Aircraft, parts, weapons
        ["Airplane.NameID"] = Texts, ["Airplane.DesignDiagramID"] = "Items", ["Airplane.SkinID"] = "AirplaneSkins",
        ["Airplane.DecomposeID"] = "Give", ["Airplane.SupportID"] = "TeamSupports",
        ["AirplaneSkin.NameID"] = Texts, ["AirplaneSkin.DescriptionID"] = Texts, ["AirplaneSkin.NotSoldStringID"] = Texts,
        ["EquipmentLV.Equipment"] = "Equipments", ["EquipmentLV.UR"] = "Give", ["CDUpgrade.GiveID"] = "Give",
        ["Equipment.UpgradePrecondition"] = "Equipments", ["PlaneSlotItem.SKILL"] = "Skills", ["DelayedID.S"] = "Skills",
        // Bodies and units
        ["Entity.Skill"] = "Skills", ["Entity.DefaultBuff"] = "Buffs", ["Unit.NameID"] = Texts, ["Unit.EquipmentID"] = "UnitEquipments",
        ["Unit.AIID"] = "UnitAIs", ["CarryUnit.UID"] = "Units", ["IDCount.ID"] = "BattleDropProbs", ["IDProb.BattleItem"] = "BattleItems",
        ["IDReplace.Old"] = "BattleDropProbs", ["IDReplace.New"] = "BattleDropProbs",
        // Skills and what they do
        ["Skill.SkillTriggerID"] = "SkillTriggers", ["Skill.DefaultID"] = "Skills",
        ["EffectGroup.ETID"] = "EffectTargets", ["EffectGroup.EID"] = "Effects",
        ["InheritSkillTrigger.SkillTriggerID"] = "SkillTriggers", ["SelectConditionID.ID"] = "SelectConditions",
        ["BuffCompareNumber.ID"] = "Buffs", ["SelectConditionType.BuffTarget"] = "Buffs",
        ["Effect.GiveBuff"] = "Buffs", ["Effect.BuffCancel"] = "Buffs", ["Effect.BuffRemove"] = "Buffs", ["Effect.GiveSkill"] = "Skills",
        ["Effect.Projectile"] = "Projectiles", ["Effect.Timeline"] = "Timelines",
        ["SummonUnit.ID"] = "Units", ["ProjectData.ID"] = "Projectiles",
        ["QTEType.SuccessSkill"] = "Skills", ["QTEType.FailSkill"] = "Skills",
        ["Buff.EndTriggeredSkill"] = "Skills", ["TimelineTrigger.Skill"] = "Skills",
        // Waves, stages, maps
        ["UnitAI.AIConditionID"] = "SkillTriggers", ["UnitAIs:AIActionProb.ID"] = "AIActions",
        ["StageAIs:AIActionProb.ID"] = "StageAIActions",
        ["AIAction.TriggerSkill"] = "Skills", ["AIAction.TransitTile"] = "TileMaps", ["IDTimePair.ID"] = "StageAIActions",
        ["WaveProb.Wave"] = "Waves", ["WaveProb.Unit"] = "Units", ["WaveUnit.Timeline"] = "Timelines",
        ["Stage.StageCost"] = "Give", ["Stage.StageReward"] = "Give", ["Stage.FirstReward"] = "Give",
        ["Stage.SReward"] = "Give", ["Stage.ExtraReward"] = "Give", ["Stage.ADReward"] = "Give",
        ["Stage.GroupID"] = "StageGroups", ["Stage.UnlockID"] = "Unlocks", ["Stage.DefaultMap"] = "TileMaps",
        ["Stage.Maps"] = "TileMaps", ["Stage.AIID"] = "StageAIs", ["Stage.PVPFeature"] = Texts,
        ["MapUnit.Unit"] = "Units", ["MapAction.TriggerSkill"] = "Skills",
        // The battle's configuration
        ["AircraftInfo.AircraftID"] = "Airplanes", ["AircraftInfo.SkinID"] = "AirplaneSkins",
        ["AircraftInfo.WingManID"] = "Wingmen", ["AircraftInfo.Skills"] = "Skills", ["PilotOverrideInfo.Skills"] = "Skills",
        ["Formation.F1Skill"] = "Skills", ["Formation.F2Skill"] = "Skills",
        ["BattleConfig.TrainingStage"] = "Stages", ["BattleConfig.AS"] = "Skills", ["BattleConfig.DS"] = "Skills",
        ["BattleConfig.StraightFtypeDialogue"] = Texts, ["BattleConfig.HorizontalFtypeDialogue"] = Texts,
        ["TeamControl.DefaultActiveBuffs"] = "Buffs", ["TeamControl.DefaultInactiveBuffs"] = "Buffs",
        ["TeamControl.DefaultSupportBuffs"] = "Buffs", ["TeamControl.DefaultContinueBuffs"] = "Buffs",
        ["TeamControl.DefaultActiveSkills"] = "Skills", ["TeamControl.ActiveTriggerSkills"] = "Skills",
        ["TeamControl.InactiveTriggerSkills"] = "Skills",
        // Pilots, skills, items, progress
        ["Wingman.Name"] = Texts, ["Wingman.SkillID"] = "Skills", ["Wingman.FavoriteGift"] = "Items", ["Skillinfo.UpgradeID"] = "Upgrades",
        ["PlayerSkill.NameID"] = Texts, ["PlayerSkill.DescriptionID"] = Texts,
        ["Upgrade.SID"] = "Skills", ["Upgrade.SIDList"] = "Skills", ["SIDListType.ID"] = "Skills",
        ["Upgrade.UpgradeCost"] = "Give", ["Upgrade.UnlockID"] = "Unlocks",
        ["Item.SynthesisID"] = "Give", ["Commission.NameID"] = Texts, ["Commission.DescriptionID"] = Texts,
        ["Commission.UnlockID"] = "Unlocks", ["Commission.SkillID"] = "PlayerSkills",
        ["TechnologyCenter.SpecialEquipmentID"] = "SpecialEquipments", ["TechnologyCenter.BattleItemID"] = "BattleItems",
        ["UnlockType.StageID"] = "Stages", ["LoginReward.TitleID"] = Texts,
        ["LoginReward.SubTitleID"] = Texts, ["LoginReward.Item"] = "Items",
        ["UnlockReward.UID"] = "Unlocks", ["UnlockReward.RID"] = "Give",
        ["SystemUnlock.TitleID"] = Texts, ["SystemUnlock.DescID"] = Texts,
        ["SystemUnlock.ShowOnIconID"] = Texts, ["SystemUnlock.UnlockID"] = "Unlocks",
        ["GameConfig.TutorialWingman"] = "Wingmen", ["GameConfig.ResidentActivity"] = "Activity", ["GameConfig.PVPAIHelmet"] = "Items",
        ["GameConfig.DirectWinToken"] = "Items", ["GameConfig.BarResetItem"] = "Items", ["GameConfig.BuyActionPointItem"] = "Items",
        ["GameConfig.WineFeedback"] = "Give", ["GameConfig.GiveGiftsFeedback"] = "Give",
        // Prices, rewards, shops
        ["Give.GiveCostID"] = "GiveCost", ["ScopeType.ObjList"] = "GiveScopePro", ["ScopeType.CS"] = "GiveScopePro",
        ["GiveCost.OC"] = "Items", ["GiveScopePro.GiveScopeExtendID"] = "GiveScopeExtend",
        ["ShopSetting.NameID"] = Texts, ["ShopSetting.UnlockID"] = "Unlocks", ["ShopType.ShopItemID"] = "ShopItem",
        ["ShopItem.GiveID"] = "Give", ["ShopItem.PromotionShopItem"] = "ShopItem", ["ShopItem.PromotionStringID"] = Texts,
        ["PageType.Gacha"] = "Gacha", ["ElitePassType.ShopItemID"] = "ShopItem", ["ElitePassType.ElitePass"] = "ElitePassSetting",
        ["Gacha.NameID"] = Texts, ["FreeGacha.GiveID"] = "Give", ["GachaSetting.GeneralDraw"] = "Give", ["NDraw.GID"] = "Give",
        ["ElitePassSetting.ElitePassRewardID"] = "ElitePassReward", ["ElitePassReward.UnlockID"] = "Unlocks",
        ["ElitePassReward.FreeRewardID"] = "Give", ["ElitePassReward.PassRewardID"] = "Give",
        // Seasons, events, rankings
        ["SeasonSetting.ElitePassID"] = "ElitePassSetting", ["SeasonSetting.DailyGeneral"] = "SeasonMission",
        ["SeasonSetting.DailyElite"] = "SeasonMission", ["SeasonSetting.WeeklyGeneral"] = "SeasonMission",
        ["SeasonSetting.WeeklyElite"] = "SeasonMission",
        ["SeasonSetting.SeasonGeneral"] = "SeasonMission", ["SeasonSetting.SeasonElite"] = "SeasonMission",
        ["SeasonMission.NameID"] = Texts, ["SeasonMission.DescriptionID"] = Texts, ["SeasonMission.MissionReward"] = "Give",
        ["StageTryout.DescriptionID"] = Texts, ["StageTryout.SpecialEquipment"] = "SpecialEquipments",
        ["StageTryout.StageID"] = "Stages", ["StageTryout.RewardID"] = "Give",
        ["Dispatch.RewardID"] = "Give", ["Dispatch.SuperRewardID"] = "Give", ["ActivityType.StageEnable"] = "Stages",
        ["ActivityType.ShopEnable"] = "ShopSetting", ["ActivityType.LeaderboardEnable"] = "LeaderboardSetting",
        ["ActivityType.PVPEnable"] = "PVPSetting", ["Activity.ActivityLeaderboard"] = "Activity",
        ["LeaderboardValue.List"] = "Stages", ["LeaderboardSetting.LeaderboardRewardID"] = "LeaderboardReward",
        ["LeaderboardSetting.GlobalRewardID"] = "LeaderboardReward",
        ["LeaderboardReward.RewardID"] = "Give", ["LeaderboardReward.MailTitle"] = Texts, ["LeaderboardReward.MailDescription"] = Texts,
        ["PVPSetting.RankID"] = "PVPRankSetting", ["PVPSetting.PVPMasterRewardID"] = "LeaderboardReward",
        ["PVPRankSetting.StageID"] = "Stages", ["PVPRankSetting.RankReward"] = "Give", ["StarRewardType.Reward"] = "Give",
        ["PVPRankSetting.SingleReward"] = "Give", ["PVPRankSetting.DailyRankingReward2LV"] = "Give",
        ["PVPRankSetting.DailyRankingReward1LV"] = "Give", ["PVPRankSetting.DailyRankingReward"] = "Give",
        ["PVPAIData.SkillID"] = "PlayerSkills", ["PVPAIData.SpecialEquipmentID"] = "SpecialEquipments",
        ["AIPlane.PID"] = "Airplanes", ["AIPlane.WID"] = "Wingmen",
    };

    // Messages that only hold ids. The field that holds the message tells the sheet.
    private static readonly HashSet<string> _carriers = [nameof(IntArray), nameof(IDNumberArray), nameof(IDNumber), nameof(LevelID)];

    /// <summary>Every entry of the table, for the test that no field was renamed away from it.</summary>
    public static IEnumerable<string> Fields => _sheets.Keys;

    /// <summary>The rows to which a row refers, in the order of its fields. An id of 0 and an empty name refer to none.</summary>
    public static IEnumerable<Reference> Of(string sheet, IMessage row) => Of(sheet, row, "");

    /// <summary>
    /// The sheet stays that of the outermost row through the whole recursion, because entries with
    /// a colon are chosen by it. The holder is the key of the field in which this message sits, and
    /// is empty for the row itself. Only the messages in _carriers make use of it.
    /// </summary>
    private static IEnumerable<Reference> Of(string sheet, IMessage message, string holder)
    {
        // The table can give a field only one fixed sheet, which doesn't fit ids whose sheet
        // changes from row to row. The walk therefore ends here for these messages and everything
        // inside them; the ids of an ObjScope are read one level higher, where the sheet's name is
        // at hand.
        if (message is ObjScope or ObjExtend)
            yield break; // the row itself names their sheet
        // The pattern matches only if OS is set, so a row without it goes straight on to its
        // fields. These references come out ahead of those from the loop below, which still runs
        // for the same row and finds, for example, its GiveScopeExtendID.
        if (message is GiveScopePro { OS: { } objects } scope)
        {
            // The target is the name in the row's own Table, passed on as it stands without a
            // lookup, so the caller has to cope with a name that no sheet has.
            foreach (ObjScope item in objects.List)
                yield return new Reference("GiveScopePro.OS", scope.Table, item.ID);
        }

        // Declaration order is the order in the schema, not that of the field numbers, and gives
        // the same sequence on each run. Unset fields are visited too; their defaults of null, 0
        // or an empty string are dropped further down.
        foreach (FieldDescriptor field in message.Descriptor.Fields.InDeclarationOrder())
        {
            // An ordinary nested message starts a new key from its own type, whichever field holds
            // it. A carrier hands on the key it was given: an id inside an IntArray held by
            // Stage.Maps would be looked up as Stage.Maps, not as IntArray.ID. This also works
            // through carriers within carriers.
            string key = _carriers.Contains(message.Descriptor.Name) ? holder : $"{message.Descriptor.Name}.{field.Name}";
            // The accessor returns a boxed value: a long for an Int64 field, null for a message
            // that isn't set, and the whole collection for a repeated field or a map.
            object? value = field.Accessor.GetValue(message);
            // Brings single values, lists and maps into one form for the loop. The string has to
            // be tested first, since it is itself enumerable and would fall apart into characters.
            // A null becomes a list of one null, which passes neither branch below. Of a map only
            // the values are walked, and only messages among them can lead to references, because
            // a map field's own type is Message.
            IEnumerable values = value is string or IMessage or null ? new[] { value }
                : value is IDictionary map ? map.Values
                : value as IEnumerable ?? new[] { value };
            // An id that stands several times in a list gives a reference each time; nothing is
            // merged.
            foreach (object? one in values)
            {
                // A message is never an id itself, so an entry for a field of a message type takes
                // effect only through a carrier inside it.
                if (one is IMessage inner)
                {
                    // Passes this field's key down as the holder, so that a carrier's ids can be
                    // resolved by it.
                    foreach (Reference reference in Of(sheet, inner, key))
                        yield return reference;
                }
                else if (IsId(message, field) && Target(sheet, key) is { } target && one is long and not 0 or string { Length: > 0 })
                {
                    // Numbers keep their type, and so do strings aimed at other sheets, whose rows
                    // may be keyed by name. A string aimed at the texts becomes a long first:
                    // "1200" gives the key 1200, while "Hello" gives no reference.
                    if (target != Texts || one is long)
                        yield return new Reference(key, target, one);
                    else if (long.TryParse((string)one, out long text)) // a title is a text's id, or the words themselves
                        yield return new Reference(key, target, text);
                }
            }
        }
    }

    /// <summary>
    /// The entry for the particular sheet wins over the general one. AIActionProb.ID in a row of
    /// StageAIs leads to StageAIActions and in UnitAIs to AIActions; in any other sheet it finds
    /// nothing and returns null, since there is no general entry for it.
    /// </summary>
    private static string? Target(string sheet, string key) =>
        _sheets.GetValueOrDefault($"{sheet}:{key}") ?? _sheets.GetValueOrDefault(key);

    /// <summary>
    /// For a repeated field the type is that of its elements, so lists of ids pass as well. In a
    /// carrier all fields share the holder's key, so without the test for the name ID another
    /// number beside the id would be reported as a reference too.
    /// </summary>
    private static bool IsId(IMessage message, FieldDescriptor field) =>
        field.FieldType is FieldType.Int64 or FieldType.String && (!_carriers.Contains(message.Descriptor.Name) || field.Name == "ID");
}
