using Google.Protobuf.Collections;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Lets items fall where a unit dies. Not a row of its own: units that list drops get it.</summary>
public sealed class ZEffectDrop : ZEffect
{
    private static readonly VarientValue<Fixed> _speed = VarientValue<Fixed>.MinMax(2, 6);

    /// <summary>Upwards, up to a quarter turn to either side.</summary>
    private static readonly ZTransformData _placement = new()
    {
        Origin = TransformOrigin.RelativeWorldSpaceWithoutOrientation,
        Orientation = VarientValue<Fixed>.MinMax(-Fixed.HalfPI, Fixed.HalfPI),
        RndKind = ZTransformData.RandomKind.Position,
    };

    /// <summary>Tries of one table. A damaged row may ask for billions.</summary>
    private const int MaxCount = 1000;

    /// <summary>More than most bosses drop, so that the list needn't grow.</summary>
    private const int ManyItems = 64;

    public DropProb[] DropProbs = [];

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        List<ItemProb> items = Select(skill);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                Drop(target, items);
        }

        if (tar.Kind.Any(TargetKinds.Self))
            Drop(skill.Owner, items);
        PoolFactory.Return(items);
    }

    /// <summary>
    /// Draws the items that are dropped. Each try first draws the table's chance, then an item by weight; below a sum of 10000
    /// the rest of the weights drops nothing.
    /// </summary>
    public List<ItemProb> Select(ZSkill skill)
    {
        List<ItemProb> result = PoolFactory.RentList<ItemProb>(ManyItems);
        foreach (ref readonly DropProb table in DropProbs.AsSpan())
        {
            for (int i = 0; i < table.Count; i++)
            {
                if (!skill.ValueSelector.SelectProb(table.Prob) || table.SkillProbs.Length == 0)
                    continue;
                uint sum = 0;
                foreach (ref readonly ItemProb item in table.SkillProbs.AsSpan())
                    sum += item.Prob;
                uint pick = (uint)skill.ValueSelector.NextProb(Math.Max(10000, sum));
                uint running = 0;
                foreach (ref readonly ItemProb item in table.SkillProbs.AsSpan())
                {
                    running += item.Prob;
                    if (running > pick)
                    {
                        result.Add(item);
                        break;
                    }
                }
            }
        }

        return result;
    }

    public void Drop(ZEntity owner, List<ItemProb> items)
    {
        ZWorld world = owner.World!;
        foreach (ItemProb item in items)
        {
            if (world.IsCrowded)
                return;
            ZEntity e = ZEntity.CreateDrop(item);
            e.Move!.VectorArg = FVector2.up * world.ValueSelector.Select(_speed);
            world.SetTransform(e, owner, _placement);
            e.Group = owner.Group;
            world.JoinEntityWithPerformance(e, ZEntityEventKind.WillJoin);
        }
    }

    public static ZEffectDrop FromDesign(RepeatedField<Design.IDCount> dropProbList, ZBattleItemConfig cfg)
    {
        var tables = new DropProb[dropProbList.Count];
        for (int i = 0; i < tables.Length; i++)
        {
            long key = cfg.ResolveIdentifier(dropProbList[i].ID);
            if (!DesignRows.Document.BattleDropProbs.TryGetValue(key, out Design.BattleDropProb? row))
                throw new ArgumentException($"invalid BattleDropProb reference #{key}");
            tables[i] = DropProb.FromDesign(row, (int)Math.Min(dropProbList[i].Count, MaxCount), cfg);
        }

        return new ZEffectDrop { DropProbs = tables };
    }
}
