/*
 * Joins a skill's design row with the player's learnt entity, if there is one, and with the rank
 * that unlocks it. Name, description and upgrade rows come from the base class by level; Override
 * copies the skills of the learnt level into an aircraft's data.
 */
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>A skill of the leader, learnt or not.</summary>
public sealed class ZSkillData(SkillEntity? entity, PlayerSkill? design, long designID, bool unlocked)
    : ZUpgradeData(designID, design?.UpgradeSkill)
{
    /// <summary>
    /// Shared by all skills and built once, at the latest when the first one is constructed, so the
    /// design data must be loaded by then.
    /// </summary>
    private static Dictionary<long, int>? _unlockTable;

    /// <summary>Null while it isn't learnt.</summary>
    public readonly SkillEntity? Entity = entity;

    public readonly PlayerSkill? Design = design;

    /// <summary>Rank that unlocks it; 0 for none.</summary>
    public readonly int UnlockCommissionLevel = GetUnlockCommissionLevel(designID);

    /// <summary>Unlocking ranks by skill.</summary>
    public static IReadOnlyDictionary<long, int> UnlockTable
    {
        get
        {
            if (_unlockTable != null)
                return _unlockTable;
            _unlockTable = [];
            // When several ranks list the same skill, the last one visited wins.
            foreach (Commission rank in ZentorDocument.Instance!.Commissions.Values)
                foreach (long skill in rank.SkillID)
                    _unlockTable[skill] = (int)rank.Index;
            return _unlockTable;
        }
    }

    public override int? Level => Entity?.Lv;

    public override bool HasDesign => Design != null;

    public override bool Unlocked => unlocked;

    /// <summary>
    /// Only changes the wording of the base class's error message.
    /// </summary>
    protected override string IdWord => "ID";

    public override string GetLockHint() => ZContentManager.Assets.GetCommission(UnlockCommissionLevel).Name;

    public static int GetUnlockCommissionLevel(long skillDesignID) => UnlockTable.GetValueOrDefault(skillDesignID);

    public int GetMight(int level) =>
        GetUpgradeDesign(level) is { } upgrade ? (int)(ZUtility.GetUpgradePowerValueType(upgrade.PowerValue, 1)?.V ?? 0) : 0;

    /// <summary>Adds the skill to an aircraft for a battle.</summary>
    public void Override(AircraftInfo target)
    {
        if (Entity == null)
            return;
        // Existing override data is kept and added to, so a second call would add the same skills
        // twice.
        target.PilotOverrideInfo ??= new PilotOverrideInfo();
        int level = Entity.Lv;
        // A level outside the track gives row 0 without the error that GetUpgradeDesignID would
        // log.
        long row = Tracks.Count > 0 && level >= 1 && level <= Tracks[0].UpgradeID.Count ? Tracks[0].UpgradeID[level - 1] : 0;
        if (!ZentorDocument.Instance!.Upgrades.TryGetValue(row, out Upgrade? upgrade))
            return;
        IEnumerable<long> skills = upgrade.SIDTypeCase switch
        {
            Upgrade.SIDTypeOneofCase.SIDList => upgrade.SIDList.ID,
            Upgrade.SIDTypeOneofCase.SID => [upgrade.SID],
            _ => [],
        };
        // Each skill of the row gets the learnt level: at level 3, two ids become two entries with
        // LV 3.
        target.PilotOverrideInfo.Skills.AddRange(skills.Select(id => new LevelID { ID = id, LV = level }));
    }
}
