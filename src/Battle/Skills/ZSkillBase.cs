namespace Zentor.Battle;

/// <summary>Base of skills and unit AIs: an owner, and triggers that must all pass.</summary>
public abstract class ZSkillBase : SharedObject<ZSkillBase>
{
    public SkillTrigger[]? Triggers;

    /// <summary>The skill that fires instead when the triggers don't pass; 0 for none.</summary>
    public int DefaultID;

    /// <summary>Set when the skill is made, at the latest when its owner joins the world.</summary>
    public ZEntity Owner = null!;

    /// <summary>Union of the triggers' <see cref="TriggerKind"/>; the world reads from it when to check.</summary>
    public Int32Flags TriggerKinds;

    public ZWorld World => Owner.World!;
    public FixedTime Timer => World.Timer;
    public ZCollisionHandler Collider => World.CollideHandler;
    public ZTransform Transform => Owner.Transform!;
    public ZBehaviourCommands Commands => World.Commands;
    public VarientValueSelector ValueSelector => World.ValueSelector;

    public virtual void Awake()
    {
        foreach (SkillTrigger trigger in Triggers ?? [])
            TriggerKinds = TriggerKinds.Set(trigger.Kind);
    }

    /// <summary>
    /// Checks the triggers in order and stops at the first that fails: later ones then neither start nor take random numbers.
    /// </summary>
    public bool CheckTrigger()
    {
        if (Triggers != null)
        {
            foreach (SkillTrigger trigger in Triggers)
            {
                if (!trigger.Check(this))
                    return false;
            }
        }

        return true;
    }

    public void ResetTrigger()
    {
        if (Triggers != null)
        {
            foreach (SkillTrigger trigger in Triggers)
                trigger.Reset(this);
        }
    }
}
