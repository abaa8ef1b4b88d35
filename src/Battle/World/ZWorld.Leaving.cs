/*
 * Collects hits and deaths during a frame and takes entities out of the battle in two stages.
 * Marking methods put an entity in a world list and set a phase bit, which keeps it from being
 * listed twice. DisposeEntity marks the entity, tells the handlers concerned that they have
 * something to sweep, and passes the removal on to mounts and carried units. The entity stays in
 * the lists until CleanupDisposed sweeps them.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Hits, deaths, and how entities go.</summary>
public sealed partial class ZWorld
{
    private static readonly Predicate<ZEntity> _isEscapable = carried => carried.Phases.Any(ZEntityPhases.Escapable);

    /// <summary>Marks an entity that was hit, so that skills which react to hits are checked in this frame.</summary>
    public void MarkDetermineEntity(ZEntity e)
    {
        // The flag tells that some entity is marked; the phase bit below keeps each entity in the
        // list once, however often it is hit.
        Flags = Flags.Set(ZWorldFlags.DetermineIsDirty);
        if (e.Phases.TrySet(ZEntityPhases.DetermineIsDirty))
            DetermineEntities.Add(e);
    }

    /// <summary>Lets the entity die at the next death step.</summary>
    public void DeferDeath(ZEntity e)
    {
        // Several deadly hits in one frame still queue one death.
        if (!e.IsDead && e.Phases.TrySet(ZEntityPhases.DeferDeath))
            DeferDeathEntities.Add(e);
    }

    public void OnEntityGotDamage(ZEntity receiver, ZDamage dmg, ZEntity caster)
    {
        // A projectile's hit is shown where the projectile is, any other at the receiver.
        ZEntity at = caster.Tags.Any(ZTags.PROJ_ALL) ? caster : receiver;
        Commands.GotDamages.Add(new ZGotDamageArg(receiver, dmg, at.Transform?.worldPosition ?? FVector2.zero));
        if (Recorder == null || !receiver.Tags.Any(ZTags.BOSS))
            return;
        ClampedFixed64 hp = receiver.Attributes!.HP;
        // With 250 of 1000 hit points left, 0.25 is passed on.
        Recorder.SetValue(ZReplay.ValueKeys.BossHP, ZReplay.PercentageToValue((double)hp.Value / (double)hp.Max));
        // Other hits only change the value; a kill records the frame at once.
        if (dmg.Modifier.Any(DamageModifiers.Kill))
            Recorder.RecordThisFrame();
    }

    /// <summary>Removes the entity at the end of the frame, with its weapon mounts and the units that it carries.</summary>
    /// <param name="ignoreEvent">Without an explosion or other effect in the picture.</param>
    public void DisposeEntity(ZEntity e, bool ignoreEvent)
    {
        // Ends repeated calls, such as for a mount that was disposed before its aircraft;
        // otherwise it would be listed twice.
        if (e.WillDispose)
            return;

        if (e.Collider != null)
            CollideHandler.MarkDisposed(e.Collider);
        if (e.MoveModifier != null)
            MoveModifierHandler.MarkDisposed(e.MoveModifier.ForceLayers);
        if (e.Force != null)
            MoveModifierHandler.Forces.MarkDisposed(e.Force.Layer);
        if (e.AI != null)
            AIHandler.HasDisposed = true;
        if (e.Buffs is { Count: > 0 })
            BuffHandler.HasDisposed = true;

        DisposeEntities.Add(e);
        // Set before the group is handled, so that a call that leads back to this entity stops at
        // the check above.
        e.Phases = e.Phases.Set(ignoreEvent ? ZEntityPhases.WillDispose | ZEntityPhases.IgnoreDisposeEvent : ZEntityPhases.WillDispose);
        // Losing a mount that lacks this tag leaves the rest of its group in the battle.
        if (e.Group != null && e.Tags.Any(ZTags.AIRCRAFT))
            DisposeGroup(e.Group, ignoreEvent);
        if (e.Tags.Any(ZTags.LEAD | ZTags.WINGMAN))
            ForwardControl();
    }

    public void CleanupDisposed()
    {
        ZUtil.CleanupDisposed(Entities);
        MoveHandler.CleanupDisposed();
        MoveModifierHandler.CleanupDisposed();
        CollideHandler.CleanupDisposed();
        BuffHandler.CleanupDisposed();
        AIHandler.CleanupIfDisposed();
        ZUtil.CleanupDisposed(FrameTimingSkills);
        ZUtil.CleanupDisposed(DetermineTimingSkills);
        ZUtil.CleanupDisposed(DeadTimingSkills);
        ZUtil.CleanupDisposed(DisposeTimingSkills);
    }

    private void DisposeGroup(ZEntityGroup group, bool ignoreEvent)
    {
        if (group.Equipments != null)
        {
            foreach (ZEntity equipment in group.Equipments)
                DisposeEntity(equipment, ignoreEvent);
        }

        if (group.Carries == null)
            return;

        // Escapable units leave the carrier's list here, so the last loop disposes only those that
        // must go down with it.
        List<ZEntity> free = group.Carries.PopAll(_isEscapable);
        foreach (ZEntity carried in free)
        {
            if (carried.IsDeadOrWillDispose)
                continue;
            // Both links to the carrier are cut, in the transform and in the group; the visual
            // follows through a command that the picture carries out.
            carried.Transform!.RemoveFromParent(true);
            carried.Group!.Carrier = null;
            if (carried.Behaviour != null)
                Commands.RemoveFromCarrier.Add(carried.Behaviour);
        }

        // The list came from the pool and must not be used after this.
        PoolFactory.Return(free);
        foreach (ZEntity carried in group.Carries)
            DisposeEntity(carried, ignoreEvent);
    }
}
