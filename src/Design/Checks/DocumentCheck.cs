/*
 * Runs a design document through a chain of independent checks and hands back one line of text for
 * each error, so an empty result means that none of them objected. Much of the work happens only
 * while the result is enumerated: the document must not change meanwhile, and a second pass
 * repeats that work. Some checks read the sheets through their typed properties, others by name
 * through protobuf reflection, with Rows and Sheet as the way in. The links between rows come from
 * Checks.References.Of; References tests each link on its own, while Reached follows them from row
 * to row for Preloads and Replaced. The checks share no changing state, so their order decides
 * only the order of the messages.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Zentor.Design.Checks;

/// <summary>
/// Finds errors in a design document, so that the code that reads it needn't guard against them. Empty sheets are still to be
/// written and count as right.
/// </summary>
public static class DocumentCheck
{
    // Sheets that are followed from a stage or an aircraft to find everything that can appear in its battle.
    private static readonly HashSet<string> _inBattle =
    [
        nameof(AllDataSheet.StageAIs), nameof(AllDataSheet.StageAIActions), nameof(AllDataSheet.Units), nameof(AllDataSheet.UnitEquipments),
        nameof(AllDataSheet.Skills), nameof(AllDataSheet.Effects), nameof(AllDataSheet.Buffs), nameof(AllDataSheet.Projectiles),
        nameof(AllDataSheet.BattleDropProbs), nameof(AllDataSheet.BattleItems), nameof(AllDataSheet.Equipments),
        nameof(AllDataSheet.UnitAIs), nameof(AllDataSheet.AIActions),
    ];

    /// <summary>Each error as "sheet row: what is wrong".</summary>
    public static IEnumerable<string> Faults(AllDataSheet document) =>
        References(document).Concat(FixedRows(document)).Concat(Divisors(document)).Concat(Orders(document)).Concat(Levels(document))
            .Concat(Waves(document)).Concat(Stages(document)).Concat(Preloads(document)).Concat(Supports(document))
            .Concat(HelpForLeader(document)).Concat(Replaced(document)).Concat(Targets(document)).Concat(Tasks(document));

    /// <summary>
    /// Goes through the rows of the whole document and tests the links that Checks.References.Of
    /// reports for each. The class is written with its namespace part because the bare name would
    /// mean this method.
    /// </summary>
    private static IEnumerable<string> References(AllDataSheet document)
    {
        // A sheet that is one single message comes through here as well, with an empty key, so its
        // links are tested like those of keyed rows.
        foreach ((string sheet, object key, IMessage row) in Rows(document))
        {
            foreach (Reference reference in Checks.References.Of(sheet, row))
            {
                // Sheet gives null both for a name that the document doesn't have and for a field
                // that isn't keyed, and both end in the first message. An empty target passes, as
                // it is still to be written. The key is boxed, so it must have exactly the key
                // type of the target sheet: a boxed int never equals a boxed long, and the row
                // would be called missing although it is there.
                if (Sheet(document, reference.Sheet) is not { } target)
                    yield return $"{sheet} {key}: {reference.Field} names the sheet '{reference.Sheet}', which there isn't";
                else if (target.Count > 0 && !target.Contains(reference.Key))
                    yield return $"{sheet} {key}: {reference.Field} names {reference.Key}, which {reference.Sheet} lacks";
            }
        }
    }

    /// <summary>Rows that the program asks for by ids of its own.</summary>
    private static IEnumerable<string> FixedRows(AllDataSheet document)
    {
        // Without a GameConfigs the empty substitute supplies zeros, so the runs below whose
        // counts come from it ask for no rows, and no null check is needed at each of them.
        GameConfig game = document.GameConfigs ?? new GameConfig();
        (string Sheet, IEnumerable<long> Ids)[] rows =
        [
            ("Airplanes", [210200]),
            ("SpecialEquipments", [110001]),
            ("Upgrades",
            [
                .. Run(ZDefine.TABLE_PLAYER_EXP_START_INDEX + 1, 10), .. Run(ZDefine.TABLE_WINGMAN_EXP_START_INDEX + 1, 50),
                .. Run(ZDefine.TABLE_SEASON_MISSION_EXP_START_INDEX, Math.Max(5, SeasonLevels(document))),
            ]),
            ("Items", [.. Constants("ITEM_").Where(id => id < 60000000), .. Run(50910001, 3), .. Run(50920001, 5)]),
            ("TechnologyCenters", [ZDefine.TABLE_TECH_EXP_START_INDEX + 1]),
            ("LoginRewards",
                [.. Run(game.LoginRewardNewbie, game.LoginRewardNewbieCount), .. Run(game.LoginRewardRepeat, game.LoginRewardRepeatCount)]),
            ("StringTable",
            [
                .. Constants("LOCALIZATION_"), .. Run(ZDefine.TABLE_PLAYER_RANDOM_NAME_START_INDEX, 100),
                .. Run(ZDefine.TABLE_BAR_RANDOM_CHAT_START_INDEX, 4),
            ]),
            ("AIName", Run(game.PVPGeneralAINameID?.StartID ?? 0, game.PVPGeneralAINameID?.Num ?? 0)),
            ("SystemUnlock", Constants("SYSTEM_UNLOCK_ID_")),
            ("Gacha", Run(36000000, 4)),
            ("ShopSetting", Run(37000000, 3)),
            ("ShopItem", [ZDefine.SHOPITEM_ELITE_PASS]),
        ];
        // An id is reported only if its sheet has rows at all. With rows 1 and 2 present and 1, 2
        // and 3 asked for, there is one message, for 3; with no rows there is none.
        foreach ((string sheet, IEnumerable<long> ids) in rows)
        {
            // The names in the table above must be those of keyed sheets in the document's
            // descriptor. A misspelt one compiles, but Sheet returns null for it and the next line
            // fails. The ids are long because these sheets are looked up by boxed long keys.
            IDictionary target = Sheet(document, sheet)!;
            foreach (long id in ids.Where(id => target.Count > 0 && !target.Contains(id)))
                yield return $"{sheet} {id}: the program asks for this row, and it is missing";
        }

        // This sheet is keyed by text, so it can't join the table of numeric ids above.
        if (document.TileMapEnvs.Count > 0 && !document.TileMapEnvs.ContainsKey("default"))
            yield return "TileMapEnvs default: the program asks for this row, and it is missing";
        // Groups the row keys by their SaveFlag, so a flag used twice gives one message that names
        // all its rows: if rows 5 and 9 both have flag 3, the line starts with "SystemUnlock 5,
        // 9". A flag below 1 is reported even if only one row has it.
        foreach (IGrouping<long, long> slot in document.SystemUnlock.GroupBy(row => row.Value.SaveFlag, row => row.Key)
            .Where(slot => slot.Key < 1 || slot.Count() > 1))
        {
            yield return $"SystemUnlock {string.Join(", ", slot)}: SaveFlag {slot.Key} must be 1 or more and each row's own";
        }
    }

    /// <summary>
    /// The largest number of rewards in any season pass. DefaultIfEmpty supplies a 0 if there is no
    /// such pass, because Max throws on an empty sequence of numbers. FixedRows raises the result
    /// to at least 5: a longest pass of 30 rewards asks for 30 rows, no pass for 5.
    /// </summary>
    private static int SeasonLevels(AllDataSheet document) =>
        document.ElitePassSetting.Values.Where(pass => pass.Type?.CatCase == PassType.CatOneofCase.Season)
            .Select(pass => pass.ElitePassRewardID.Count).DefaultIfEmpty().Max();

    /// <summary>Numbers by which the code divides must be above 0.</summary>
    private static IEnumerable<string> Divisors(AllDataSheet document)
    {
        // Collects each divisor with the place to name in the message, so that a single test at
        // the end serves them all. A new division by a number from the document needs an entry
        // here.
        var numbers = new List<(string Where, double Value)>();
        // A config that isn't there yet is passed over. Once it exists, a number in this list that
        // is still 0 is an error.
        if (document.GameConfigs is { } game)
            numbers.AddRange(
            [
                ("GameConfigs ActionPointRecoverUnit", game.ActionPointRecoverUnit),
                ("GameConfigs SecondStone", game.SecondStone),
                ("GameConfigs StageTryoutResetTime", game.StageTryoutResetTime),
                ("GameConfigs PVPStageChange", game.PVPStageChange),
            ]);
        if (document.BattleConfigs is { } battle)
        {
            // Where a minimum exists, the divisor is the width of the range, so that is what gets
            // tested: a maximum of 50 over a minimum of 20 gives 30 and passes, while 20 over 50
            // gives -30 and is reported.
            numbers.AddRange(
            [
                ("BattleConfigs GC", battle.GC),
                ("BattleConfigs HitSpeedDivisionLimit", battle.HitSpeedDivisionLimit),
                ("BattleConfigs MaxNudge", battle.MaxNudge - battle.MinNudge),
                ("BattleConfigs MaxHP", battle.MaxHP - battle.MinHP),
                ("BattleConfigs MaxHitSpeedUP", battle.MaxHitSpeedUP - battle.MinHitSpeedUP),
                ("BattleConfigs MaxGun", battle.MaxGun - battle.MinGun),
                ("BattleConfigs MaxRocket", battle.MaxRocket - battle.MinRocket),
                ("BattleConfigs MaxMissile", battle.MaxMissile - battle.MinMissile),
                ("BattleConfigs MaxTotalGun", battle.MaxTotalGun),
                ("BattleConfigs MaxTotalRocket", battle.MaxTotalRocket),
                ("BattleConfigs MaxTotalMissile", battle.MaxTotalMissile),
            ]);
        }

        // Stories are tested here too, unlike in the checks of coins and preloads, which leave
        // them out.
        foreach ((long id, Stage stage) in document.Stages)
        {
            numbers.AddRange(
            [
                ($"Stages {id}: Milage", stage.Milage),
                ($"Stages {id}: DefaultThrust", stage.DefaultThrust),
                ($"Stages {id}: DefaultBossTime", stage.DefaultBossTime),
                ($"Stages {id}: BTIR", stage.BTIR),
                ($"Stages {id}: BTDR", stage.BTDR),
                ($"Stages {id}: SpeedUpTime", stage.SpeedUpTime),
                ($"Stages {id}: MinMapSpeed", stage.MinMapSpeed),
                ($"Stages {id}: MinMovingRate", stage.MinMovingRate),
                ($"Stages {id}: StageTime", stage.StageTime),
            ]);
        }

        // The cast gives the tuples the element type of the list. A sequence of tuples with
        // another number type wouldn't convert by itself.
        numbers.AddRange(document.TileMaps.Select(map => ($"TileMaps {map.Key}: Length", (double)map.Value.Length)));
        // HitSpeedUP is one case of a oneof and reads as its default when another case is set.
        // Without the filter, equipment of every other kind would be reported for a 0 that nobody
        // entered.
        numbers.AddRange(document.Equipments.Where(part => part.Value.DataCase == Equipment.DataOneofCase.HitSpeedUP)
            .Select(part => ($"Equipments {part.Key}: HitSpeedUP", part.Value.HitSpeedUP)));
        // Written as "not above 0" rather than "0 or less" so that NaN is caught as well, since
        // any comparison with NaN is false.
        return numbers.Where(number => !(number.Value > 0))
            .Select(number => $"{number.Where} must be above {(number.Value == 0 ? "0" : "its minimum")}: it is a divisor");
    }

    /// <summary>
    /// Lists that are read in order up to the first entry that isn't due yet: an entry out of place would delay or hide the next.
    /// </summary>
    private static IEnumerable<string> Orders(AllDataSheet document)
    {
        // Each entry pairs a place with numbers that must not fall from one to the next. The order
        // tested is that of the entries in the document.
        IEnumerable<(string Where, IEnumerable<double> Numbers)> lists =
        [
            .. document.Waves.Select(wave => ($"Waves {wave.Key}: FrameTime", wave.Value.Units.Select(unit => unit.FrameTime))),
            .. document.TileMapExtends.Select(map =>
                ($"TileMapExtends {map.Key}: Position", map.Value.Actions.Select(action => action.Position))),
        ];
        // The falling grades are negated so that the same rising test serves them: 90, 60, 30
        // become -90, -60, -30.
        if (document.BattleConfigs is { } battle)
        {
            // Times must rise, all other grades must fall.
            lists = lists.Append(("BattleConfigs StageTimeGrade", battle.StageTimeGrade.Select(grade => grade.Percentag))).Concat(
                new[] { (nameof(battle.StageKillGrade), battle.StageKillGrade), (nameof(battle.StageHPGrade), battle.StageHPGrade),
                    (nameof(battle.MilageGrade), battle.MilageGrade), (nameof(battle.BossLossHPGrade), battle.BossLossHPGrade) }
                    .Select(list => ($"BattleConfigs {list.Item1}", list.Item2.Select(grade => -grade.Percentag))));
        }

        // Compares each list with its sorted self. Equal neighbours pass, as sorting leaves them
        // alike: 1, 3, 3 is in order, 1, 3, 2 is not. An empty list passes.
        return lists.Where(list => !list.Numbers.SequenceEqual(list.Numbers.Order())).Select(list => $"{list.Where} is out of order");
    }

    /// <summary>Nobody would pay for a level that makes a part of an aircraft weaker.</summary>
    private static IEnumerable<string> Levels(AllDataSheet document) =>
        from part in document.Equipments
        where document.Equipments.GetValueOrDefault(part.Key - 1) is { } below && below.Category == part.Value.Category
            && below.LV == part.Value.LV - 1 && below.PowerValue >= part.Value.PowerValue
        select $"Equipments {part.Key}: level {part.Value.LV} is worth no more than the level below it";

    /// <summary>Shots look for enemies in the air, on the ground and at sea; what isn't meant to be hit has no collision.</summary>
    private static IEnumerable<string> Targets(AllDataSheet document) =>
        from unit in document.Units
        where unit.Value.Entity?.SelfLayer is not (null or Layer.Air or Layer.Ground or Layer.Sea or Layer.NoCollision)
        select $"Units {unit.Key}: no shot hits it in the layer {unit.Value.Entity.SelfLayer}";

    /// <summary>A task that counts something else than it says would seem never to count at all.</summary>
    private static IEnumerable<string> Tasks(AllDataSheet document) =>
        from tasks in document.SeasonMission.GroupBy(task => task.Value.DescriptionID, task => (task.Key, task.Value.MissionCondition))
        where tasks.DistinctBy(task => task.MissionCondition).Count() > 1
        select $"SeasonMission {string.Join(", ", tasks.Select(task => task.Key).Order())}: the same words, but they count different things";

    /// <summary>A wave's first enemy takes its first place, so there must be as many.</summary>
    private static IEnumerable<string> Waves(AllDataSheet document) =>
        from action in document.StageAIActions
        from played in action.Value.CW?.Waves ?? []
        where document.Waves.GetValueOrDefault(played.Wave) is { } wave && wave.Units.Count != played.Unit.Count
        select $"StageAIActions {action.Key}: brings {played.Unit.Count} enemies for the {document.Waves[played.Wave].Units.Count} places of wave {played.Wave}";

    /// <summary>Each stage must be able to end, and must limit its coins: otherwise a client could claim any number.</summary>
    private static IEnumerable<string> Stages(AllDataSheet document)
    {
        // Kept apart from the loop below because it also covers stages without any AIs, which that
        // loop skips.
        foreach ((long id, Stage stage) in document.Stages)
            if (stage.CoinMax <= 0 && stage.DialogueID.Length == 0) // a story isn't flown
                yield return $"Stages {id}: CoinMax must be above 0, or nothing limits the coins of a flight";

        // How a stage ends is judged by the waves that its AIs bring, so a stage that names no AI
        // is left out of these tests.
        foreach ((long id, Stage stage) in document.Stages.Where(stage => stage.Value.AIID.Count > 0))
        {
            // Gathered once into an array, since both tests below may go through it. Actions that
            // bring no waves add nothing.
            WaveProb[] waves = [.. Actions(document, stage).SelectMany(action => action.CW?.Waves ?? [])];
            if (stage.VictoryCond == VictoryCondition.WaveEnd && !waves.Any(wave => wave.End))
                yield return $"Stages {id}: it ends with its last wave, but none is marked End";
            // Looks up the units that the waves bring, and one boss among them is enough. An id
            // without a row in Units can't count as a boss.
            if (stage.VictoryCond == VictoryCondition.DefeatBoss
                && !waves.SelectMany(wave => wave.Unit).Any(unit => document.Units.GetValueOrDefault(unit)?.UnitType == UnitType.Boss))
            {
                yield return $"Stages {id}: it ends with its boss, but has none";
            }

            // Guns on the ground that return with each repeat of their map would keep such a stage open for ever.
            if (stage.VictoryCond == VictoryCondition.WaveEnd && stage.Maps.All(map =>
                document.TileMapExtends.GetValueOrDefault(map)?.Groups.Any(group => group.SpawnsOnActivate) == true))
            {
                // Reported only if the condition holds for all maps of the stage. One map that has
                // no row in TileMapExtends, or whose groups don't spawn on activation, lets the
                // stage pass.
                yield return $"Stages {id}: it ends with its last enemy, but each of its maps brings new ones";
            }
        }

        // Both sheets hold the same type of row, so they are joined, each row with the name of its
        // sheet for the message.
        foreach ((string sheet, KeyValuePair<long, UnitAI> row) in document.UnitAIs.Select(row => ("UnitAIs", row))
            .Concat(document.StageAIs.Select(row => ("StageAIs", row))))
        {
            // With a MaxPriority of 3, groups with Prio 1, 2 and 3 pass, while 0 and 4 are
            // reported. With a MaxPriority of 0 no group can pass.
            if (row.Value.AIActionID.Any(group => group.Prio <= 0 || group.Prio > row.Value.MaxPriority))
                yield return $"{sheet} {row.Key}: a group's Prio must lie between 1 and MaxPriority, or it never runs";
        }
    }

    /// <summary>Supports wait off the screen, where only skills with this hint fire.</summary>
    private static IEnumerable<string> Supports(AllDataSheet document) =>
        from skill in document.TeamSupports.Values.SelectMany(support => support.IndexedSkills).Select(called => called.S).Distinct()
        where document.Skills.GetValueOrDefault(skill) is { Hint: not SkillHint.AlwaysCheck }
        select $"Skills {skill}: a support fires it, so its Hint must be AlwaysCheck";

    /// <summary>Wingmen wait there, too. Once they have taken over, what is meant for the leader goes to themselves.</summary>
    private static IEnumerable<string> HelpForLeader(AllDataSheet document) =>
        from skill in document.Wingmen.Values.SelectMany(pilot => pilot.UpgradeSkill).SelectMany(track => track.UpgradeID)
            .SelectMany(step => document.Upgrades.GetValueOrDefault(step)?.SIDListStars?.List ?? [])
            .SelectMany(stars => stars.ID).Distinct()
        where document.Skills.GetValueOrDefault(skill) is { Hint: not SkillHint.AlwaysCheck } row
            && row.EffectGroup.Any(effects => IsForLeader(document, effects.ETID))
        select $"Skills {skill}: a wingman helps the leader with it, so its Hint must be AlwaysCheck";

    /// <summary>Players pay for each skill, so none may end what another one, the equipment or a drop has given.</summary>
    private static IEnumerable<string> Replaced(AllDataSheet document) =>
        from given in document.Wingmen.Values.SelectMany(pilot => pilot.UpgradeSkill)
            .Concat(document.PlayerSkills.Values.SelectMany(skill => skill.UpgradeSkill))
            .Concat(document.SpecialEquipments.Values.SelectMany(item => item.UpgradeSkill))
            .Concat(document.BattleItems.Values.SelectMany(item => item.UpgradeSkill))
            .SelectMany(track =>
                Reached(document, track.UpgradeID.Select(step => document.Upgrades.GetValueOrDefault(step)).OfType<Upgrade>())
                    .Select(found => (track, found.Key, Buff: found.Row as Buff)))
        where given.Buff is { BuffClass: not 0 }
        group given by (given.Buff.BuffClass, given.Buff.BuffSubClass) into alike
        where alike.DistinctBy(given => given.track).Count() > 1 && alike.Any(given => given.Buff!.BuffRule == BuffRuleType.Ccr)
        select $"Buffs {string.Join(", ", alike.Select(given => given.Key).Distinct().Order())}: they come from different skills, and the later one ends the earlier one unless their BuffSubClass differs";

    /// <summary>
    /// Follows the target to its row in EffectTargets, from there to its select conditions, and is
    /// true if any of those is of the case STMain. A missing row or an unset field on the way
    /// yields null, which the comparison with true turns into false.
    /// </summary>
    private static bool IsForLeader(AllDataSheet document, long target) =>
        document.EffectTargets.GetValueOrDefault(target)?.SCID?.ID.Any(id =>
            document.SelectConditions.GetValueOrDefault(id)?.SelectType?.SCTCase == SelectConditionType.SCTOneofCase.STMain) == true;

    /// <summary>
    /// Everything that can appear in a stage must be preloaded, or it stays invisible. Weapon mounts need nothing: they are part
    /// of their aircraft's model.
    /// </summary>
    private static IEnumerable<string> Preloads(AllDataSheet document)
    {
        // Not every effect on an aircraft has a picture. It has one if any stage preloads it.
        HashSet<Asset> shown = [.. document.Stages.Values.SelectMany(stage => stage.Preloads)];
        // Stands for two tests on each stage: first the assets of the rows that can be reached
        // from it, then its maps, for which AssetsOf makes no asset.
        foreach ((long id, Stage stage) in document.Stages.Where(stage => stage.Value.DialogueID.Length == 0)) // a story isn't flown
        {
            // Reached doesn't enter TileMapExtends by itself, because that sheet isn't in
            // _inBattle. The rows of the stage's maps must therefore be given as starting points,
            // or what they bring would be overlooked. Maps without such a row are dropped.
            IEnumerable<IMessage> start =
                [stage, .. stage.Maps.Select(map => document.TileMapExtends.GetValueOrDefault(map)).OfType<TileMapExtend>()];
            // Except and Contains work here because generated protobuf messages compare by
            // content: an asset just made with a prefab's name equals a preloaded one with the
            // same fields. A picture of an effect that no stage preloads is passed over, but if
            // one stage has it, each other flown stage where it can appear must have it too.
            foreach (Asset missing in Appearing(document, start).Except(stage.Preloads)
                .Where(asset => !IsOnAircraft(asset) || shown.Contains(asset)))
            {
                yield return $"Stages {id}: '{Name(missing)}' can appear, but isn't among its Preloads";
            }

            // The default map is needed as well as the listed ones. Except also drops repeats, so
            // a map that the stage uses twice is reported once.
            foreach (string map in stage.Maps.Append(stage.DefaultMap).Except(stage.Preloads.Select(asset => asset.Map)))
                yield return $"Stages {id}: the map '{map}' isn't among its Preloads";
        }

        // The stages bring the pictures of effects for every aircraft.
        foreach ((long id, Airplane aircraft) in document.Airplanes)
        {
            // Two kinds of asset are let through: pictures of effects, and whatever uses the same
            // prefab as the aircraft itself.
            foreach (Asset missing in Appearing(document, [aircraft]).Except(aircraft.Preloads)
                .Where(asset => !IsOnAircraft(asset) && asset.Prefab != aircraft.Entity.Prefab))
            {
                yield return $"Airplanes {id}: '{Name(missing)}' can appear, but isn't among its Preloads";
            }
        }
    }

    private static bool IsOnAircraft(Asset asset) => asset.SrcCase is Asset.SrcOneofCase.Buff or Asset.SrcOneofCase.BuffHint;

    /// <summary>
    /// Text for the messages. It is called with assets made by AssetsOf, which sets one of four
    /// cases, so the last arm stands for a prefab.
    /// </summary>
    private static string Name(Asset asset) => asset.SrcCase switch
    {
        Asset.SrcOneofCase.QTE => asset.QTE,
        Asset.SrcOneofCase.Buff => asset.Buff,
        Asset.SrcOneofCase.BuffHint => asset.BuffHint,
        _ => asset.Prefab,
    };

    /// <summary>
    /// The set merges equal assets by content, so two units with the same prefab lead to one
    /// message, not two.
    /// </summary>
    private static HashSet<Asset> Appearing(AllDataSheet document, IEnumerable<IMessage> start) =>
        [.. Reached(document, start).SelectMany(found => AssetsOf(found.Row))];

    /// <summary>These rows and all that a battle comes by from them on.</summary>
    private static IEnumerable<(object Key, IMessage Row)> Reached(AllDataSheet document, IEnumerable<IMessage> start)
    {
        // Ends the walk where rows refer to each other in a circle, and keeps shared rows from
        // coming up again. The sheet is part of the entry because the same key can occur in
        // different sheets.
        var seen = new HashSet<(string, object)>();
        // Starting rows carry no sheet name or key of their own. Replaced prints keys, but keeps
        // only Buff rows, and its starting rows are upgrades, so the empty keys don't show up in
        // its messages.
        var open = new Stack<(string Sheet, object Key, IMessage Row)>(start.Select(row => ("", (object)"", row)));
        // A stack of open rows instead of recursion, so a long chain of references can't exhaust
        // the call stack. Each row is handed out before its references are followed.
        while (open.TryPop(out (string Sheet, object Key, IMessage Row) next))
        {
            yield return (next.Key, next.Row);
            foreach (Reference reference in Checks.References.Of(next.Sheet, next.Row))
            {
                // The order of these tests matters. Being in _inBattle comes first: it keeps the
                // walk inside the battle and ensures that Sheet finds something, provided that the
                // C# property and the proto field are spelled alike. Add is false for a row
                // already met. The indexer gives null for a missing key, so a broken link just
                // ends here, and it is left to References to report it.
                if (_inBattle.Contains(reference.Sheet) && seen.Add((reference.Sheet, reference.Key))
                    && Sheet(document, reference.Sheet)![reference.Key] is IMessage row)
                {
                    open.Push((reference.Sheet, reference.Key, row));
                }
            }
        }
    }

    private static IEnumerable<Asset> AssetsOf(IMessage row)
    {
        // Of the rows that Reached returns, only these three types are asked for a body; for
        // others it stays null, and the next test is then false.
        Entity? body = row switch { Unit unit => unit.Entity, Projectile shot => shot.Entity, BattleItem item => item.Entity, _ => null };
        if (body?.PrefabTypeCase == Entity.PrefabTypeOneofCase.Prefab)
            yield return new Asset { Prefab = body.Prefab };
        // An effect without a QTE adds nothing, and neither do rows of other types.
        if (row is Effect { QTE: { } question })
            yield return new Asset { QTE = question.Operation };
        if (row is not Buff buff)
            yield break;
        // Class 0 stands for no picture. The number is written culture-independently, because it
        // must match the text in Preloads on any machine: class 12 becomes "12". A buff with both
        // a class and a hint gives two assets.
        if (buff.BuffClass != 0)
            yield return new Asset { Buff = buff.BuffClass.ToString(CultureInfo.InvariantCulture) };
        if (buff.Hint.Length > 0)
            yield return new Asset { BuffHint = buff.Hint };
    }

    /// <summary>
    /// Leads from a stage over its AIs and their groups to the actions. Ids without a row are
    /// dropped silently. An action listed in two groups comes twice, which does no harm in Stages,
    /// as it only asks whether any wave fits.
    /// </summary>
    private static IEnumerable<AIAction> Actions(AllDataSheet document, Stage stage) => stage.AIID
        .SelectMany(ai => document.StageAIs.GetValueOrDefault(ai)?.AIActionID ?? [])
        .SelectMany(group => group.ID)
        .Select(action => document.StageAIActions.GetValueOrDefault(action))
        .OfType<AIAction>();

    private static IEnumerable<(string Sheet, object Key, IMessage Row)> Rows(AllDataSheet document)
    {
        // Takes the sheets from the descriptor, so a sheet added to the schema is covered without
        // a change here. A single message that isn't set reads as null and is skipped, and so are
        // fields that are neither a message nor a map.
        foreach (FieldDescriptor sheet in AllDataSheet.Descriptor.Fields.InDeclarationOrder())
        {
            object? value = sheet.Accessor.GetValue(document);
            if (value is IMessage single)
                yield return (sheet.Name, "", single);
            else if (value is IDictionary rows)
            {
                // The cast requires that the values of each map in the document are messages. A
                // map to plain numbers or text would throw here.
                foreach (DictionaryEntry row in rows)
                    yield return (sheet.Name, row.Key, (IMessage)row.Value!);
            }
        }
    }

    /// <summary>
    /// Finds a sheet by its proto field name. The result is null if there is no such field, but
    /// also if the field isn't a map, so callers can't tell the two apart.
    /// </summary>
    private static IDictionary? Sheet(AllDataSheet document, string name) =>
        AllDataSheet.Descriptor.FindFieldByName(name)?.Accessor.GetValue(document) as IDictionary;

    /// <summary>
    /// Consecutive ids: 100 and 3 give 100, 101, 102. A count of 0 gives none, and a negative one
    /// makes Range throw.
    /// </summary>
    private static IEnumerable<long> Run(long first, long count) => Enumerable.Range(0, (int)count).Select(step => first + step);

    /// <summary>
    /// Reads the ids from the program's own constants, so a new one with the prefix is checked
    /// without a change here. Fields with the prefix and type int must be const, as
    /// GetRawConstantValue throws for others. The value is unboxed as int before it is widened,
    /// because a boxed int can't be cast straight to long.
    /// </summary>
    private static IEnumerable<long> Constants(string prefix) => typeof(ZDefine).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(constant => constant.Name.StartsWith(prefix, StringComparison.Ordinal) && constant.FieldType == typeof(int))
        .Select(constant => (long)(int)constant.GetRawConstantValue()!);
}
