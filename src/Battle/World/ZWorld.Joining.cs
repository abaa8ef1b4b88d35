/*
 * Brings entities into the running battle and, apart from that, gives them their visuals.
 * JoinEntity does the battle's side: it lists the entity, and OnEntityAdded files its parts with
 * the handlers and its skills in the timing lists. JoinEntityBehaviour does the picture's side and
 * leaves the battle's lists alone. The combined methods make the visual first and then join, at
 * once or through a scheduled task. PlayStage uses JoinTeam, which only joins, because CreateTeam
 * has made the team's visuals before.
 */
namespace Zentor.Battle;

/// <summary>How entities come.</summary>
public sealed partial class ZWorld
{
    public void JoinEntity(ZEntity e)
    {
        // The list takes duplicates, so an entity must join only once; a second call would also
        // wake its skills and AIs again.
        Entities.Add(e);
        OnEntityAdded(e);
        Behaviour?.OnEntityAdded(e);
        // Who was shot down stays so, though the race goes on.
        if (Recorder != null && e.Tags.Any(ZTags.BOSS) && !Flags.Any(ZWorldFlags.TeamDefeated))
        {
            Recorder.SetValue(ZReplay.ValueKeys.Phase, ZReplay.ValueKeys.BossHP);
            // The value is a fraction, so 1 means full hit points; OnEntityGotDamage lowers it
            // later.
            Recorder.SetValue(ZReplay.ValueKeys.BossHP, ZReplay.PercentageToValue(1));
            Recorder.RecordThisFrame();
        }
    }

    /// <summary>Adds the entity to the handlers of its parts.</summary>
    public void OnEntityAdded(ZEntity e)
    {
        // Set before the Awake calls below, so that skills and AIs can reach the battle through
        // their owner.
        e.World = this;
        if (e.Move != null)
            MoveHandler.Add(e);
        if (e.Collider != null)
            CollideHandler.Add(e);
        if (e.MoveModifier != null)
            MoveModifierHandler.Add(e, e.MoveModifier.ForceLayers);
        if (e.Force != null)
            MoveModifierHandler.Forces.Add(e, e.Force.Layer);
        if (e.AI != null)
        {
            AIHandler.AIList.Add(e);
            foreach (ZUnitAI ai in e.AI)
            {
                ai.Owner = e;
                ai.Awake();
            }
        }

        if (e.Skills != null)
        {
            // Awake must not add a skill to this same list, since changing a list during foreach
            // throws.
            foreach (ZSkill skill in e.Skills)
            {
                skill.Owner = e;
                skill.Awake();
                OnSkillAdded(skill);
            }
        }

        if (e.Buffs != null)
            BuffHandler.JoinDefaults(e);
    }

    /// <summary>Gives the entity its visual, if there is one.</summary>
    public void JoinEntityBehaviour(ZEntity e, ZEntityEventKind kind)
    {
        if (Behaviour?.NewBehaviour(e.Asset, e.Phases) is not { } visual)
            return;
        Behaviour.OnEntityEvent(e, kind);
        e.Behaviour = visual;
        visual.Entity = e;
        // An inactive entity keeps its visual, but hidden and without the entrance event; so the
        // phase must be set before this method is called.
        if (e.IsInactive)
        {
            visual.SetVisible(false);
            return;
        }

        visual.UpdateTransform();
        if (kind != ZEntityEventKind.Nothing)
            visual.OnEvent(Behaviour, kind);
    }

    public void JoinEntityWithPerformance(ZEntity e, ZEntityEventKind kind)
    {
        JoinEntityBehaviour(e, kind);
        JoinEntity(e);
    }

    /// <summary>Makes the entity's visual now and lets it join the battle later.</summary>
    public void JoinEntityDelayedWithPerformance(ZEntity e, Fixed atTime, ZEntityEventKind kind)
    {
        JoinEntityBehaviour(e, kind);
        Scheduler.Add(new ZTaskJoinEntity { AtTime = atTime, Entity = e });
    }

    /// <summary>
    /// The entity must have a group. The delay is a length, not a clock time: at time 10 a delay of
    /// 2 joins all at 12, while zero or less joins them now.
    /// </summary>
    public void JoinEntityIncludeEquipments(ZEntity e, ZEntityEventKind kind, Fixed delayed)
    {
        Join(e);
        foreach (ZEntity equipment in e.Group!.Equipments ?? [])
            Join(equipment);

        void Join(ZEntity entity)
        {
            if (delayed > Fixed.Zero)
                JoinEntityDelayedWithPerformance(entity, Timer.Now + delayed, kind);
            else
                JoinEntityWithPerformance(entity, kind);
        }
    }

    /// <summary>Adds an aircraft and its weapon mounts to the battle, without making visuals.</summary>
    public void JoinAircraftGroup(ZEntity mainEntity)
    {
        // Without a group nothing joins, not even the entity itself.
        if (mainEntity.Group == null)
            return;
        JoinEntity(mainEntity.Group.Aircraft);
        foreach (ZEntity equipment in mainEntity.Group.Equipments ?? [])
            JoinEntity(equipment);
    }

    public void JoinTeam(ZEntityTeam team)
    {
        // The leader is in this list too, so it needs no call of its own.
        foreach (ZEntity member in team.Wingmans)
            JoinAircraftGroup(member);
        foreach (SupportPair support in team.Supports)
            JoinAircraftGroup(support.Entity);
    }

    /// <summary>How long the entity's entrance takes, if it has one.</summary>
    public static bool TryGetEventDelayed(Design.Entity? entity, ZEntityEventKind evtKind, out Fixed delayed)
    {
        long length = evtKind switch
        {
            ZEntityEventKind.Debut => entity?.Extensions?.DebutEventLength ?? 0,
            ZEntityEventKind.WillJoin => entity?.Extensions?.WillJoinEventLength ?? 0,
            _ => 0,
        };
        // The design's length is in raw units of Fixed, not in whole seconds.
        delayed = Fixed.FromRaw((int)length);
        if (delayed > Fixed.Zero)
            return true;
        // A negative length becomes zero, so callers may ignore the result and use the delay as it
        // is.
        delayed = Fixed.Zero;
        return false;
    }
}
