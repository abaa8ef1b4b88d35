using Zentor.Engine;

namespace Zentor.Game.BattleView;

public enum DisplayMode
{
    /// <summary>One visual for each buff.</summary>
    Default = 0,

    /// <summary>All buffs of one class on one entity share theirs.</summary>
    Unique = 1,
}

/// <summary>What a buff shows for as long as it lasts.</summary>
public sealed class BuffBehaviour : Component
{
    /// <summary>The place on the entity's visual where it hangs; 0 for its middle.</summary>
    public int LinkToID { get; set; }

    public DisplayMode Display { get; set; }

    /// <summary>Whoever flies with it can't use the leader's skill.</summary>
    public bool LocksSkill { get; set; }

    public ZEntityBehaviour? Entity { get; private set; }

    public List<BuffPlayable> Playables { get; } = [];

    /// <summary>Whose copy it is.</summary>
    public Prefab<BuffBehaviour> Source { get; set; } = null!;

    public void Assign(ZEntityBehaviour entity)
    {
        Entity = entity;
        Playables.Clear();
        Object.CollectBelow(Playables);
        foreach (BuffPlayable playable in Playables)
            playable.Assign(this);
    }

    /// <summary>Plays its ending and goes.</summary>
    public void Complete()
    {
        Entity.OrNone()?.Buffs.Remove(this);
        float longest = 0;
        foreach (BuffPlayable playable in Playables)
            longest = MathF.Max(longest, playable.Complete(this));
        Leave(longest);
    }

    /// <summary>From now on it belongs to no entity.</summary>
    /// <param name="span">Seconds until it may be used again.</param>
    public void Leave(float span)
    {
        Entity.OrNone()?.WorldBehaviour.Assets.RecycleAfterSeconds(this, span);
        Entity = null;
    }

    public SceneObject? ResolveBinding(int id) => Entity.OrNone()?.FindLink(id);
}
