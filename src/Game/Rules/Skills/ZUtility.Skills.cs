/*
 * Joins the leader's skills in the design sheet with the SkillEntity objects that the account
 * holds, and wraps each pair in a ZSkillData. The full list starts from the sheet, a single lookup
 * starts from the entity, and a dummy has only the design. ByTemplate builds the index by design
 * id for the full list, and also serves the special equipment.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public static PlayerSkill? GetPlayerSkillDesign(long skillDesignID)
    {
        // An unknown id is logged and gives null, which the callers here pass on as the design in
        // ZSkillData.
        if (Sheets.PlayerSkills.TryGetValue(skillDesignID, out PlayerSkill? design))
            return design;
        Log.Error($"Invalid skill design ID {skillDesignID}");
        return null;
    }

    /// <summary>All skills of the leader, learnt or not.</summary>
    public static List<ZSkillData> GetAllSkillData()
    {
        Dictionary<long, SkillEntity> learnt = ByTemplate(Account.SkillBackpack, SkillEntity.Resolve, skill => skill.Template);
        // The sheet decides what is listed: a skill that isn't learnt gets a null entity, and an
        // entity whose template has no row is left out.
        return [.. Sheets.PlayerSkills.Select(row =>
            new ZSkillData(learnt.GetValueOrDefault(row.Key), row.Value, row.Key, learnt.ContainsKey(row.Key)))];
    }

    /// <summary>Null for one that isn't learnt.</summary>
    public static ZSkillData? GetSkillData(long skillEntityID) =>
        skillEntityID != 0 && SkillEntity.Resolve(skillEntityID) is { Template: not 0 } entity
            ? new ZSkillData(entity, GetPlayerSkillDesign(entity.Template), entity.Template, true) : null;

    public static ZSkillData GetDummySkillData(long skillDesignID) => new(null, GetPlayerSkillDesign(skillDesignID), skillDesignID, false);

    /// <summary>The player's entities by their design id. There is at most one of each.</summary>
    private static Dictionary<long, T> ByTemplate<T>(
        IReadOnlyList<CoreID>? backpack, Func<long, T?> resolve, Func<T, long> template) where T : CoreObject
    {
        var found = new Dictionary<long, T>();
        // A null backpack counts as empty, and ids that resolve to nothing are skipped. Should two
        // entities share a template, the later one replaces the earlier.
        foreach (CoreID id in backpack ?? [])
            if (resolve(id.ID) is { } entity)
                found[template(entity)] = entity;
        return found;
    }
}
