using Zentor.Engine;

namespace Zentor.Game.BattleView;

public enum DisplayMode
{
    /// <summary>One visual for each buff.</summary>
    Default = 0,

    /// <summary>All buffs of one class on one entity share a visual.</summary>
    Unique = 1,
}

/// <summary>The visual of a buff.</summary>
public sealed class BuffBehaviour : Component
{
    /// <summary>Number of the link on the entity's visual where it hangs; 0 for the entity's middle.</summary>
    public int LinkToID { get; set; }

    public DisplayMode Display { get; set; }

    /// <summary>While the steered aircraft wears this buff, the leader's skill can't be used.</summary>
    public bool LocksSkill { get; set; }

    public ZEntityBehaviour? Entity { get; private set; }

    public List<BuffPlayable> Playables { get; } = [];

    /// <summary>The template and pool that it comes from.</summary>
    public Prefab<BuffBehaviour> Source { get; set; } = null!;

    public void Assign(ZEntityBehaviour entity)
    {
        Entity = entity;
        Playables.Clear();
        Object.CollectBelow(Playables);
        foreach (BuffPlayable playable in Playables)
            playable.Assign(this);
    }

    /// <summary>Plays the buff's ending, then goes back to the pool.</summary>
    public void Complete()
    {
        Entity.OrNone()?.Buffs.Remove(this);
        float longest = 0;
        foreach (BuffPlayable playable in Playables)
            longest = MathF.Max(longest, playable.Complete(this));
        Leave(longest);
    }

    /// <summary>Takes it off its entity and puts it back into the pool.</summary>
    /// <param name="span">Seconds until it may be used again.</param>
    public void Leave(float span)
    {
        Entity.OrNone()?.WorldBehaviour.Assets.RecycleAfterSeconds(this, span);
        Entity = null;
    }

    public SceneObject? ResolveBinding(int id) => Entity.OrNone()?.FindLink(id);
}
