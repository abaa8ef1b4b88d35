/*
 * Holds the shared buff-removal path for this effect and ZEffectBuffRemove. Rows looks the buff
 * rows up once, when the effect is built, and Cancel later passes each row to the world's
 * BuffHandler for each target and for the owner.
 */
namespace Zentor.Battle;

/// <summary>Ends the buffs of some rows, if their type can be removed.</summary>
public sealed class ZEffectBuffCancel : ZEffect
{
    public required BuffData[] Data;

    public struct BuffData
    {
        public Design.Buff Buff;
        public int ID;
    }

    public override void Assign(ZSkill skill, in ZTargets tar) => Cancel(skill, tar, Data, false);

    /// <summary>
    /// The two target kinds are tested separately, so one firing can reach both the entities and
    /// the owner. isForceRemove is all that differs between the two effects: false here, true from
    /// ZEffectBuffRemove.
    /// </summary>
    internal static void Cancel(ZSkill skill, in ZTargets tar, BuffData[] buffs, bool isForceRemove)
    {
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
            {
                foreach (BuffData data in buffs)
                    skill.World.BuffHandler.Cancel(target, data, isForceRemove);
            }
        }

        if (tar.Kind.Any(TargetKinds.Self))
        {
            foreach (BuffData data in buffs)
                skill.World.BuffHandler.Cancel(skill.Owner, data, isForceRemove);
        }
    }

    internal static BuffData[] Rows(Design.IntArray ids)
    {
        var data = new BuffData[ids.ID.Count];
        for (int i = 0; i < data.Length; i++)
            data[i] = new BuffData { Buff = DesignRows.Document.Buffs.Row(ids.ID[i], "buff reference"), ID = (int)ids.ID[i] };
        return data;
    }

    public static ZEffectBuffCancel FromDesign(Design.IntArray ids) => new() { Data = Rows(ids) };
}
