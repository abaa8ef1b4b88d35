/*
 * Adds buffs to the targets and the owner through the world's BuffHandler, with the skill's owner
 * as the giver. FromDesign resolves the rows in advance and stamps them all with one level, so
 * firing needs no lookup.
 */
namespace Zentor.Battle;

/// <summary>Gives buffs. All targets of one firing share a buff's instance number.</summary>
public sealed class ZEffectGiveBuff : ZEffect
{
    public required BuffData[] Data;

    public struct BuffData
    {
        public Design.Buff Buff;
        public int ID;
        public ZLevel Level;
    }

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        ZBuffHandler handler = skill.World.BuffHandler;
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            // Buffs form the outer loop so that a number is drawn once per buff: 2 buffs on 3
            // targets take 2 numbers and make 6 calls to Add.
            foreach (BuffData data in Data)
            {
                int id = handler.NewInstanceID();
                foreach (ZEntity target in tar.Entities!)
                    handler.Add(target, skill.Owner, data, id);
            }
        }

        if (tar.Kind.Any(TargetKinds.Self))
        {
            // The owner's buffs get fresh numbers, not the ones that the entities shared above.
            foreach (BuffData data in Data)
                handler.Add(skill.Owner, skill.Owner, data, handler.NewInstanceID());
        }
    }

    public static ZEffectGiveBuff FromDesign(Design.IntArray ids, ZLevel level)
    {
        var data = new BuffData[ids.ID.Count];
        for (int i = 0; i < data.Length; i++)
        {
            data[i] = new BuffData
            {
                Buff = DesignRows.Document.Buffs.Row(ids.ID[i], "buff reference"),
                ID = (int)ids.ID[i],
                Level = level,
            };
        }

        return new ZEffectGiveBuff { Data = data };
    }
}
