/*
 * Walks the design data from an upgrade row through its skills, triggers, effects and buffs, and
 * collects one number for each text id. The constructor does the whole walk: the Look methods call
 * each other, and Note keeps the first number for a text. Describe builds three of these for the
 * same user and stars, at the asked, the first and the last level of the track, and prints the
 * asked level's numbers that differ between the two ends.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

/// <summary>
/// The numbers of a skill at one level: duration, damage, cooldown. Descriptions show them, so that players see what the next level
/// changes.
/// </summary>
public sealed class SkillFigures
{
    // Texts with {0} for the number.
    private const long Lasts = 810070041, ShieldShare = 810070042, Shield = 810070043,
        Repairs = 810070044, GunDamage = 810070045, RocketDamage = 810070046,
        MissileDamage = 810070047, Damage = 810070048, FiresFaster = 810070049,
        LessDamage = 810070050, Weakens = 810070051, GunHit = 810070052, RocketHit = 810070053,
        Ready = 810070054, Chance = 810070055, SecondCoin = 810070056;

    /// <summary>
    /// Sorted by text id, which also sets the order of the lines in the description.
    /// </summary>
    private readonly SortedDictionary<long, double> _found = [];
    /// <summary>
    /// Skills already visited. An effect can give another skill, so without this a ring of skills
    /// would recurse without end.
    /// </summary>
    private readonly HashSet<long> _skills = [];
    private readonly AllDataSheet _sheets = ZentorDocument.Instance!;
    private readonly int _level;

    /// <param name="user">Who has the skill: a good shot gets more power out of it.</param>
    private SkillFigures(long upgradeID, int star, ZUtility.PilotAbility user)
    {
        Upgrade upgrade = _sheets.Upgrades[upgradeID];
        // Set before the walk, because Grow reads it for the numbers found there.
        _level = (int)upgrade.LV;
        // In a list by stars, the last step whose Star isn't above the given one counts: steps 1,
        // 3 and 5 with 4 stars give step 3. When no step is low enough, the first one is used.
        IEnumerable<long> skills = upgrade.SIDTypeCase switch
        {
            Upgrade.SIDTypeOneofCase.SID => [upgrade.SID],
            Upgrade.SIDTypeOneofCase.SIDList => upgrade.SIDList.ID,
            Upgrade.SIDTypeOneofCase.SIDListStars => (upgrade.SIDListStars.List.LastOrDefault(step => step.Star <= star)
                ?? upgrade.SIDListStars.List.FirstOrDefault())?.ID ?? [],
            _ => [],
        };
        foreach (long skill in skills)
            Look(skill);
        // Three equal shares become one line for all weapons. This has to wait until the skills
        // are visited, and it compares values that Note has already rounded.
        if (_found.TryGetValue(GunDamage, out double share) && _found.GetValueOrDefault(RocketDamage) == share
            && _found.GetValueOrDefault(MissileDamage) == share)
        {
            _found.Add(Damage, share);
            foreach (long weapon in (long[])[GunDamage, RocketDamage, MissileDamage])
                _found.Remove(weapon);
        }

        // The star is below 1 for skills that don't belong to a pilot, so at least 1 is passed.
        ZUtility.GetMightAndSpeedFromUpgrade(new ZUtility.UpgradeParam(upgradeID, Math.Max(star, 1)), out double might, out double speed);
        _found[ZDefine.LOCALIZATION_FLEET_POWER] = ZUtility.Whole(might + user.Scale(might));
        _found[ZDefine.LOCALIZATION_FLEET_SPEED] = ZUtility.Whole(speed);
    }

    /// <summary>One line for each number that differs between the skill's levels, with its value at this level.</summary>
    /// <param name="upgradeID">Upgrade row of the level.</param>
    /// <param name="star">Stars of the pilot who has the skill; below 1 for other skills.</param>
    public static string Describe(long upgradeID, int star)
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        // The first track that contains the row wins, in the order battle items, special
        // equipment, player skills, wingmen.
        IList<long> track = sheets.BattleItems.Values.SelectMany(row => row.UpgradeSkill)
            .Concat(sheets.SpecialEquipments.Values.SelectMany(row => row.UpgradeSkill))
            .Concat(sheets.PlayerSkills.Values.SelectMany(row => row.UpgradeSkill))
            .Concat(sheets.Wingmen.Values.SelectMany(row => row.UpgradeSkill))
            .FirstOrDefault(skill => skill.UpgradeID.Contains(upgradeID))?.UpgradeID ?? [];
        if (track.Count == 0)
            return "";
        // 0 when no pilot has the skill: then it is the player who uses it.
        long pilot = sheets.Wingmen.FirstOrDefault(row => row.Value.UpgradeSkill.Any(skill => skill.UpgradeID.Contains(upgradeID))).Key;
        ZUtility.PilotAbility user = ZClient.Account == null ? default
            : pilot != 0 ? ZUtility.GetPilotDataInBar(pilot).Ability
            : ZUtility.GetPlayerAbility();
        SortedDictionary<long, double> now = Of(upgradeID), first = Of(track[0]), last = Of(track[^1]);
        // A number missing at one end counts as 0. Damage of 10 at the first level and 30 at the
        // last is printed with this level's value, while a cooldown of 20 at both ends is left
        // out. A track with a single level gives an empty text.
        return string.Join('\n', now.Where(figure => first.GetValueOrDefault(figure.Key) != last.GetValueOrDefault(figure.Key))
            .Select(figure => LocalizationManager.Format(figure.Key, figure.Value)));

        SortedDictionary<long, double> Of(long id) => new SkillFigures(id, star, user)._found;
    }

    private void Look(long id)
    {
        if (!_skills.Add(id) || !_sheets.Skills.TryGetValue(id, out Skill? skill))
            return;
        // Noted before the triggers, so the equipment's own cooldown wins over theirs.
        if (skill.SpecialEquipmentCD > 0)
            Note(Ready, skill.SpecialEquipmentCD);
        foreach (long trigger in skill.SkillTriggerID)
            if (_sheets.SkillTriggers.TryGetValue(trigger, out SkillTrigger? design) && design.CDT is { CD: > 0 } wait)
                Note(Ready, wait.CD);
        foreach (EffectGroup group in skill.EffectGroup)
        {
            // Prob is a fraction: 0.25 is shown as 25. One effect in the group that gives a
            // resource is enough to choose the other text.
            if (group.Prob > 0)
                Note(group.EID.Any(effect => _sheets.Effects.GetValueOrDefault(effect)?.GetResource != null) ? SecondCoin : Chance,
                    group.Prob * 100);
            foreach (long effect in group.EID)
                if (_sheets.Effects.TryGetValue(effect, out Effect? design))
                    Look(design);
        }
    }

    private void Look(Effect effect)
    {
        switch (effect.EffectTypeCase)
        {
            case Effect.EffectTypeOneofCase.GiveBuff:
                foreach (long buff in effect.GiveBuff.ID)
                    if (_sheets.Buffs.TryGetValue(buff, out Buff? design))
                        Look(design);
                break;
            case Effect.EffectTypeOneofCase.GiveSkill:
                // Goes back to the skill overload, where a skill that was already visited ends the
                // recursion.
                foreach (long skill in effect.GiveSkill.ID)
                    Look(skill);
                break;
            case Effect.EffectTypeOneofCase.Damage when effect.Damage.BNT is { } hit:
                Note(hit.NT1 == NumericalType.RocketDmg ? RocketHit : GunHit, Grow(hit.MinN, hit.Growing));
                break;
        }
    }

    private void Look(Buff buff)
    {
        // A fixed duration isn't noted, which leaves the text free for a later buff whose duration
        // grows.
        if (buff.GrowingDT != 0)
            Note(Lasts, Grow(buff.MinDT, buff.GrowingDT));
        switch (buff.BuffEffectCase)
        {
            case Buff.BuffEffectOneofCase.EnergyShield:
                Note(IsShare(buff.EnergyShield) ? ShieldShare : Shield, Value(buff.EnergyShield));
                break;
            case Buff.BuffEffectOneofCase.HOT:
                // At the last moment the buff ends instead of acting again.
                int times = buff.Interval > 0 ? (int)Math.Ceiling(buff.MinDT / buff.Interval) - 1 : 1;
                // The total of all repairs, not a single one: a duration of 10 with an interval of
                // 2 acts 4 times, so 50 each time is shown as 200.
                Note(Repairs, Value(buff.HOT) * times);
                break;
            case Buff.BuffEffectOneofCase.BDamage:
                Note(buff.BDamage.Weapon switch
                {
                    WeaponCategory.Rocket => RocketDamage,
                    WeaponCategory.Missile => MissileDamage,
                    _ => GunDamage,
                }, Value(buff.BDamage.Data));
                break;
            case Buff.BuffEffectOneofCase.BHS:
                Note(FiresFaster, Value(buff.BHS.Data));
                break;
            // The condition always matches and only names the value. The sign chooses the text and
            // is then dropped: -15 is shown as 15 with the text for weakening.
            case Buff.BuffEffectOneofCase.RD when Value(buff.RD) is var less:
                Note(less < 0 ? Weakens : LessDamage, Math.Abs(less));
                break;
        }
    }

    /// <summary>Adds a number, unless there is one with the same text: later ones belong to other aircraft of the fleet.</summary>
    private void Note(long text, double value) => _found.TryAdd(text, Math.Round(value, 1));

    /// <summary>
    /// Levels count from 1, so level 1 gives the least value: 10 with a growth of 2 is 18 at level
    /// 5.
    /// </summary>
    private double Grow(double least, double growing) => least + growing * (_level - 1);

    /// <summary>
    /// Has to name the same case that Value turns into percent, or the number would appear with the
    /// wrong text.
    /// </summary>
    private static bool IsShare(BuffData data) => data.ByLevel?.CatCase == ByLevel.CatOneofCase.LVP;

    /// <summary>The value at this level; shares are turned into percent.</summary>
    private double Value(BuffData data) => data.ByLevel switch
    {
        { LVP: { } share } => Grow(share.MinN, share.Growing) * 100,
        { LVValue: { } value } => Grow(value.MinN, value.Growing),
        _ => 0,
    };
}
