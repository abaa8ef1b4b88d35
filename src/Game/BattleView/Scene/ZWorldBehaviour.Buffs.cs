using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Visuals and hints of buffs.
public sealed partial class ZWorldBehaviour
{
    public void OnBuffEvent(in ZBuffEventArg arg)
    {
        switch (arg.EventKind)
        {
            case ZBuffBehaviourEvents.Added:
                OnBuffAdded(arg.Instance);
                break;
            case ZBuffBehaviourEvents.Expired:
                OnBuffExpired(arg.Instance);
                break;
            case ZBuffBehaviourEvents.Hint:
                OnBuffHint(arg.Instance, arg.HintValue);
                break;
        }
    }

    private void OnBuffAdded(ZBuff buff)
    {
        ZEntity owner = buff.Owner;
        if (buff.ClassID == 0 || owner.IsDeadOrWillDispose
            || !Assets.BuffAssets.TryGetValue(WholeNumbers.Text(buff.ClassID), out Prefab<BuffBehaviour>? prefab))
        {
            return;
        }

        // No warning: nobody sees its shots any more.
        if (owner.Behaviour is not ZEntityBehaviour visual || _isWon && owner.Group?.GroupID == ZWorld.EnemyGroupID)
            return;
        if (prefab.Sample.Display == DisplayMode.Unique && Shown(visual, prefab) is { } shared)
        {
            buff.Behaviour = shared;
            return;
        }

        SceneObject? parent = visual.Object;
        if (prefab.Sample.LinkToID != 0)
            parent = visual.FindLink(prefab.Sample.LinkToID);
        if (parent == null)
            return;
        BuffBehaviour shown = prefab.Take(parent);
        shown.Source = prefab;
        buff.Behaviour = shown;
        visual.Buffs.Add(shown);
        shown.Assign(visual);
        if (IsUnseen(owner))
            shown.Object.SetActive(false);
    }

    /// <summary>True for buffs that aren't shown: those of wingmen who wait for their turn, and of the winner on the last flight.</summary>
    private bool IsUnseen(ZEntity entity) =>
        IsInvisible(entity) || entity.IsInactive && World?.MainTeam is { Wingmans: { } members } && members.Contains(entity);

    private static void OnBuffExpired(ZBuff buff)
    {
        // Ends the visual only if it still belongs to this buff: it may have been reused for another one.
        if (buff.Behaviour is BuffBehaviour { Entity: not null } shown && shown.Entity == buff.Owner.Behaviour
            && !(shown.Display == DisplayMode.Unique && AnotherOfClass(buff) != null))
        {
            shown.Complete();
        }
    }

    private void OnBuffHint(ZBuff buff, Fixed64 value)
    {
        if (string.IsNullOrEmpty(buff.Data.Hint))
            return;
        ZEntity target = buff.Owner.Group?.Aircraft ?? buff.Owner;
        if (!target.IsDeadOrWillDispose && !IsUnseen(target) && target.Behaviour is ZEntityBehaviour visual && !IsSwept(visual))
            visual.HintBuff(buff, value);
    }

    /// <summary>
    /// The visual of this buff class that the entity already has. It is looked for on the visual, because the buff that brought it may have
    /// left the entity's list in the same frame.
    /// </summary>
    private static BuffBehaviour? Shown(ZEntityBehaviour visual, Prefab<BuffBehaviour> prefab)
    {
        foreach (BuffBehaviour shown in visual.Buffs)
            if (shown.Source == prefab)
                return shown;
        return null;
    }

    private static ZBuff? AnotherOfClass(ZBuff buff)
    {
        if (buff.Owner.Buffs is { } buffs)
            foreach (ZBuff other in buffs)
                if (other != buff && other.ClassID == buff.ClassID)
                    return other;
        return null;
    }
}
