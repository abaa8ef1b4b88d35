using System.Numerics;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Finds entities: candidates by layer, or by their relation to the skill's owner, then a list of conditions.</summary>
public sealed class SelectConditionExpression
{
    private bool _onlyTouching;

    public SelectConditionPair[] CondSeq
    {
        get;
        set
        {
            field = value;
            _onlyTouching = AsksForContact(value);
        }
    } = [];

    /// <summary>Bits of <see cref="ZLayers"/>.</summary>
    public int Layers;

    public int TriggerKinds
    {
        get
        {
            int kinds = TriggerKind.Passive;
            foreach (SelectConditionPair pair in CondSeq)
                kinds |= pair.Kind;
            return kinds;
        }
    }

    public static SelectConditionExpression FromDesign(Design.SelectConditionID scid)
    {
        var pairs = new SelectConditionPair[scid.ID.Count];
        for (int i = 0; i < pairs.Length; i++)
            pairs[i] = SelectConditionPair.FromDesign(DesignRows.Document.SelectConditions.Row(scid.ID[i], "SelectCondition reference"));
        return new SelectConditionExpression { CondSeq = pairs, Layers = ZLayers.FromDesign(scid.Layer) };
    }

    /// <summary>A rented list, which the caller gives back. An entity on several of the layers is in it several times.</summary>
    public List<ZEntity> Match(ZSkillBase skill)
    {
        List<ZEntity> list = PoolFactory.RentList<ZEntity>(16);
        Match(skill, list);
        return list;
    }

    /// <summary>Fills an empty list.</summary>
    public void Match(ZSkillBase skill, List<ZEntity> list)
    {
        AddCandidates(skill, list);
        foreach (ref readonly SelectConditionPair pair in CondSeq.AsSpan())
        {
            if (list.Count == 0)
                break;
            pair.Select(skill, list);
        }
    }

    public static void AddByGroup(List<ZEntity> list, ZEntityGroup? grp)
    {
        if (grp == null)
            return;
        if (!grp.Aircraft.Disposed) // its last shots may outlive it
            list.Add(grp.Aircraft);
        if (grp.Equipments != null)
            list.AddRange(grp.Equipments);
    }

    private void AddCandidates(ZSkillBase skill, List<ZEntity> list)
    {
        int layers = Layers;
        if ((layers & ZLayers.VAR) != 0)
        {
            switch (ZLayers.VARCase(layers))
            {
                case ZLayers.VARSELF:
                    list.Add(skill.Owner);
                    return;
                case ZLayers.VARSELFGRP:
                    AddByGroup(list, skill.Owner.Group);
                    return;
                case ZLayers.VARSELFLAYER:
                    layers = skill.Owner.Collider?.Layer ?? ZLayers.NONE;
                    break;
                case ZLayers.VARSELFATKLAYER:
                    layers = skill.Owner.Collider?.AtkLayer ?? ZLayers.NONE;
                    break;
            }
        }

        // From the lowest bit up: the order decides which target a trim keeps.
        ZCollisionHandler collisions = skill.Collider;
        bool onlyNear = _onlyTouching && skill.Owner.Collider != null;
        for (; layers != 0; layers &= layers - 1)
        {
            int layer = BitOperations.TrailingZeroCount(layers);
            if (onlyNear)
                collisions.AddNear(skill.Owner, layer, list);
            else if (collisions.EntityList.Layers[layer] is { } entities)
                list.AddRange(entities);
        }
    }

    /// <summary>
    /// Whether only entities that touch the owner can be selected. Then the others needn't be collected, unless an earlier
    /// condition needs the whole list.
    /// </summary>
    private static bool AsksForContact(SelectConditionPair[] pairs)
    {
        foreach (SelectConditionPair pair in pairs)
        {
            if (pair.Include is SelectCollideCondition)
                return true;
            if (pair.Include is { IsFilter: false } || pair.Exclude is { IsFilter: false })
                return false;
        }

        return false;
    }
}
