namespace Zentor.Battle;

/// <summary>
/// Anything in a battle: aircraft, their weapon mounts, enemy units, shots and drops. What it can do follows from the
/// parts it has; parts that are absent are null.
/// </summary>
public sealed partial class ZEntity : SharedObject<ZEntity>, IDisposable, IReusable
{
    public ZEntityIdentifier Identifier;

    /// <summary>Names the visual.</summary>
    public string Asset = "";

    /// <summary>Null once disposed, and for the entity that carries the stage's AI.</summary>
    public ZTransform? Transform;

    public ZMove? Move;
    public ZMoveModifier? MoveModifier;
    public ZForce? Force;
    public ZCollider? Collider;
    public ZEntityAttr? Attributes;
    public ZEntityInfo Info;
    public List<ZSkill>? Skills;
    public ZUnitAI[]? AI;
    public List<ZBuff>? Buffs;

    /// <summary>Shared by an aircraft, its weapon mounts and the units that it carries.</summary>
    public ZEntityGroup? Group;

    /// <summary>The hits taken in this frame.</summary>
    public List<ZDetermineInfo>? Determines;

    /// <summary>Set from joining to disposal.</summary>
    public ZWorld? World;

    public IEntityBehaviour? Behaviour;

    /// <summary>Bits of <see cref="ZEntityPhases"/>.</summary>
    public Int32Flags Phases;

    /// <summary>Bits of <see cref="ZTags"/>.</summary>
    public Int32Flags Tags;

    public Design.EntityExtensions? Extensions;

    public bool Disposed => Phases.Any(ZEntityPhases.Disposed);
    public bool WillDispose => Phases.Any(ZEntityPhases.WillDispose);
    public bool IsDead => Phases.Any(ZEntityPhases.Dead);
    public bool IsDeadOrWillDispose => Phases.Any(ZEntityPhases.Dead | ZEntityPhases.WillDispose);
    public bool IsDetermined => Phases.Any(ZEntityPhases.DetermineIsDirty);

    /// <summary>A weapon mount is as active as its aircraft.</summary>
    public bool IsInactive => (Tags.Any(ZTags.EQUIP_ALL) ? Group!.Aircraft : this).Phases.Any(ZEntityPhases.Inactive);

    /// <summary>Only the first call counts.</summary>
    public void Death()
    {
        if (Phases.AnyAndSet(ZEntityPhases.Dead))
            return;
        World!.DeadEntities.Add(this);
        if (Tags.Any(ZTags.BOSS))
            World.Flags = World.Flags.Set(ZWorldFlags.BossDefeated);
    }

    /// <summary>Resets all values that buffs have changed, so that the active buffs can be applied again.</summary>
    public void ResetBuffs()
    {
        Attributes?.ResetBuff();
        Force?.ResetBuff();
        Move?.ResetBuff();
        if (Tags.Any(ZTags.AIRCRAFT))
            Group?.ResetBuff();
    }

    /// <summary>Returns the pooled parts. Identity, tags, phases, attributes, move and group can still be read.</summary>
    public void Dispose()
    {
        if (Phases.AnyAndSet(ZEntityPhases.Disposed))
            return;

        if (Behaviour is { IsAlive: true })
            World?.Commands.Disposed.Add(Behaviour);
        Behaviour = null;
        Transform = null;
        Attributes?.Dispose();
        Reused<ZCollider>.Return(Collider);
        Collider = null;
        World = null;
        ZUtil.ReturnAndSetDefault(ref Skills);
        if (Tags.Any(ZTags.AIRCRAFT))
            Group?.Dispose();
        ZUtil.ReturnAndSetDefault(ref Determines);
        ZUtil.ReturnAndSetDefault(ref Buffs);
    }
}
