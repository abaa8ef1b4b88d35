using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// Runs the battle's buffs. When an entity's buffs change, its buffed values are
/// reset and all remaining buffs are applied again, oldest first.
/// </summary>
public sealed class ZBuffHandler : SharedObject<ZBuffHandler>, IDisposable
{
    /// <summary>Bits over the number of <see cref="Design.BuffType"/>: Nrb, Nrdb, Eb and Edb.</summary>
    private const int NotCancelable = 0x35;

    private readonly Predicate<ZBuff> _isExpired;
    private Fixed _now;

    /// <summary>In the order in which they were given.</summary>
    public List<ZBuff> Actives = null!;

    public List<ZBuff> GlobalActives = null!;

    /// <summary>The number given out last.</summary>
    public int InstanceID;

    /// <summary>Set when an entity with buffs was disposed.</summary>
    public bool HasDisposed;

    /// <summary>Entities whose buffs have changed since the last update. Each stands here once.</summary>
    public List<ZEntity> DirtyMarked = PoolFactory.RentList<ZEntity>();

    /// <summary>All buffs of this battle, to be reused in the next one.</summary>
    private readonly List<ZBuff> _given = PoolFactory.RentList<ZBuff>();

    public ZBuffHandler() => _isExpired = buff => IsBuffExpired(_now, buff);

    public static ZBuffHandler Create() => new()
    {
        Actives = PoolFactory.RentList<ZBuff>(),
        GlobalActives = PoolFactory.RentList<ZBuff>(),
    };

    public int NewInstanceID() => ++InstanceID;

    public void Add(ZEntity e, ZEntity caster, in ZEffectGiveBuff.BuffData buffData, int instanceId)
    {
        Design.Buff row = buffData.Buff;
        int classId = (int)row.BuffClass;
        int subClassId = (int)row.BuffSubClass;
        if (row.BuffRule == Design.BuffRuleType.Cccbr && Contains(e, classId, subClassId))
            return;
        if (row.BuffRule == Design.BuffRuleType.Ccr)
            RemoveAll(e, classId, subClassId);

        Fixed now = e.World!.Timer.Now;
        ZBuff buff = ZBuff.FromDesign(row, buffData.Level);
        buff.ID = buffData.ID;
        buff.InstanceID = instanceId;
        buff.Owner = e;
        buff.Caster = caster;
        _given.Add(buff);
        Start(buff, now);

        if (row.BuffRule == Design.BuffRuleType.Accumulate && Remove(e, classId, subClassId, buff.ID) is { } older)
            buff.Accumulate(older);

        (e.Buffs ??= PoolFactory.RentList<ZBuff>()).Add(buff);
        MarkDirty(e, ZEntityPhases.BuffIsDirty);
        (buff.Kinds.Any(ZBuffKinds.Global) ? GlobalActives : Actives).Add(buff);
        e.World.Commands.BuffEvents.Add(ZBuffEventArg.Added(buff));
    }

    /// <summary>Ends the buffs of a row before their time, so that their end fires no skill.</summary>
    public void Cancel(ZEntity e, in ZEffectBuffCancel.BuffData buffData, bool isForceRemove)
    {
        if (!isForceRemove && ((NotCancelable >> (int)buffData.Buff.BuffType) & 1) != 0)
            return;
        if (e.Buffs == null)
            return;
        foreach (ZBuff buff in e.Buffs)
        {
            if (buff.ID != buffData.ID)
                continue;
            buff.Flags = buff.Flags.Set(ZBuffFlags.Canceled);
            buff.Timestamp = Fixed.Zero;
        }
    }

    public static void RemoveAll(ZEntity e, int classId, int subClassId)
    {
        if (e.Buffs == null)
            return;
        foreach (ZBuff buff in e.Buffs)
        {
            if (buff.ClassID == classId && buff.SubClassID == subClassId)
                buff.Timestamp = Fixed.Zero;
        }
    }

    public static bool Contains(ZEntity e, int classId, int subClassId)
    {
        if (e.Buffs != null)
        {
            foreach (ZBuff buff in e.Buffs)
            {
                if (buff.ClassID == classId && buff.SubClassID == subClassId)
                    return true;
            }
        }

        return false;
    }

    /// <summary>Ends and returns the first buff of the class or, for a buff without a class, of the row.</summary>
    public static ZBuff? Remove(ZEntity e, int classId, int subClassId, int buffID)
    {
        if (e.Buffs != null)
        {
            foreach (ZBuff buff in e.Buffs)
            {
                if (classId != 0 ? buff.ClassID == classId && buff.SubClassID == subClassId : buff.ID == buffID)
                {
                    Remove(buff);
                    return buff;
                }
            }
        }

        return null;
    }

    public static void Remove(ZBuff buff) => buff.Timestamp = Fixed.Zero;

    public static bool IsBuffExpired(Fixed now, ZBuff buff) => buff.Owner.WillDispose || buff.Timestamp <= now;

    /// <summary>Makes the buffs that an entity is born with. They start when it joins the world.</summary>
    public static void CreateDefaults(ZEntity e, Design.Entity dEntity, ZLevel lv)
    {
        if (dEntity.DefaultBuff.Count == 0)
            return;
        e.Buffs = PoolFactory.RentList<ZBuff>(dEntity.DefaultBuff.Count);
        for (int i = 0; i < dEntity.DefaultBuff.Count; i++)
            AddDefault(e, dEntity.DefaultBuff[i], lv);
    }

    public static void AddDefault(ZEntity e, long buffId, ZLevel lv)
    {
        ZBuff buff = ZBuff.FromDesign(DesignRows.Document.Buffs.Row(buffId, "Buff reference"), lv);
        if (buff.Kinds.Any(ZBuffKinds.Global))
            throw new ArgumentException("global buff is not supported for join defaults");
        buff.ID = (int)buffId;
        buff.Owner = buff.Caster = e;
        (e.Buffs ??= PoolFactory.RentList<ZBuff>()).Add(buff);
    }

    /// <summary>Starts the buffs that a joining entity was born with. They follow no class rule and act at once.</summary>
    public void JoinDefaults(ZEntity e)
    {
        if (e.Buffs == null)
            return;
        e.ResetBuffs();
        ZWorld world = e.World!;
        Fixed now = world.Timer.Now;
        Int32Flags flags = 0;
        for (int i = 0; i < e.Buffs.Count; i++)
        {
            ZBuff buff = e.Buffs[i];
            buff.InstanceID = NewInstanceID();
            _given.Add(buff);
            Start(buff, now);
            Actives.Add(buff);
            world.Commands.BuffEvents.Add(ZBuffEventArg.Added(buff));
            Assign(buff);
            flags = flags.Set(buff.Flags.Value);
        }

        if (flags.Any(ZBuffFlags.VisibilityControl))
            world.Commands.BuffDirtyEvents.Add(e);
    }

    /// <summary>Once for each logical frame.</summary>
    public void Update(ZWorld world)
    {
        _now = world.Timer.Now;
        ExpireActives(world);
        UpdateGlobals(world);
        AssignDirty(world);
        UpdateActivate();
    }

    public void CleanupDisposed()
    {
        if (!HasDisposed)
            return;
        ZUtil.CleanupDisposed(DirtyMarked);
        ZUtil.CleanupDisposed(Actives);
        ZUtil.CleanupDisposed(GlobalActives);
        HasDisposed = false;
    }

    public void Dispose()
    {
        foreach (ZBuff buff in _given)
            buff.GiveBack();
        PoolFactory.Return(_given);
        ZUtil.ReturnAndSetDefault(ref Actives!);
        ZUtil.ReturnAndSetDefault(ref GlobalActives!);
        ZUtil.ReturnAndSetDefault(ref DirtyMarked!);
    }

    private static void Start(ZBuff buff, Fixed now)
    {
        buff.Timestamp = Later(now, buff.Duration);
        buff.NextActive = Later(now, buff.Interval);
    }

    /// <summary>A buff that lasts for the whole battle may reach beyond the clock's range; wrapped, it would end at once.</summary>
    private static Fixed Later(Fixed now, Fixed seconds) => Fixed.FromRaw(fixmath.fix16_sadd(now.RawValue, seconds.RawValue));

    /// <summary>Applies a buff. A faulty one is logged and left out, and the battle goes on.</summary>
    private static void Assign(ZBuff buff)
    {
        try
        {
            buff.Assign();
        }
        catch (Exception error)
        {
            Log.Error(error, $"Buff #{buff.ID} of '{buff.Owner.Asset}' failed and ends");
            Remove(buff);
        }
    }

    private void MarkDirty(ZEntity e, int phases)
    {
        if (!e.Phases.AnyAndSet(ZEntityPhases.BuffIsDirty | ZEntityPhases.BuffHasExpired, phases))
            DirtyMarked.Add(e);
    }

    private void ExpireActives(ZWorld world)
    {
        List<ZBuff> expired = Actives.PopAll(_isExpired);
        foreach (ZBuff buff in expired)
        {
            buff.Flags = buff.Flags.Set(ZBuffFlags.Removed);
            if (buff.Owner.WillDispose)
                continue;
            world.Commands.BuffEvents.Add(ZBuffEventArg.Expired(buff));
            MarkDirty(buff.Owner, ZEntityPhases.BuffIsDirty | ZEntityPhases.BuffHasExpired);
            if (buff.EndTriggeredSkill != 0 && !buff.Flags.Any(ZBuffFlags.Canceled))
                TriggerEnd(world, buff);
        }

        PoolFactory.Return(expired);
    }

    private static void TriggerEnd(ZWorld world, ZBuff buff)
    {
        try
        {
            world.TriggerEntitySkill(buff.Owner, buff.EndTriggeredSkill);
        }
        catch (Exception error)
        {
            Log.Error(error, $"The end of buff #{buff.ID} of '{buff.Owner.Asset}' failed");
        }
    }

    /// <summary>
    /// Global buffs only set bits of the world. They are set again at every update, so that a new one acts from the
    /// update after it was given.
    /// </summary>
    private void UpdateGlobals(ZWorld world)
    {
        if (GlobalActives.Count == 0)
            return;
        List<ZBuff> expired = GlobalActives.PopAll(_isExpired);
        foreach (ZBuff buff in expired)
        {
            buff.Flags = buff.Flags.Set(ZBuffFlags.Removed);
            if (buff.Owner.WillDispose)
                continue;
            world.Commands.BuffEvents.Add(ZBuffEventArg.Expired(buff));
            MarkDirty(buff.Owner, ZEntityPhases.BuffHasExpired);
        }

        if (expired.Count > 0)
            world.ResetGlobalBuff();
        PoolFactory.Return(expired);
        foreach (ZBuff buff in GlobalActives)
            Assign(buff);
    }

    private void AssignDirty(ZWorld world)
    {
        for (int i = 0; i < DirtyMarked.Count; i++)
        {
            ZEntity e = DirtyMarked[i];
            if (e.Buffs == null)
                continue;
            foreach (ZBuff buff in e.Buffs)
            {
                if (buff.Flags.Any(ZBuffFlags.VisibilityControl))
                {
                    world.Commands.BuffDirtyEvents.Add(e);
                    break;
                }
            }

            if (e.Phases.TryReset(ZEntityPhases.BuffHasExpired))
                RemoveEnded(e.Buffs);
            if (e.Phases.TryReset(ZEntityPhases.BuffIsDirty))
            {
                e.ResetBuffs();
                foreach (ZBuff buff in e.Buffs)
                {
                    if (!buff.Kinds.Any(ZBuffKinds.Global))
                        Assign(buff);
                }
            }
        }

        DirtyMarked.Clear();
    }

    private void RemoveEnded(List<ZBuff> buffs)
    {
        int kept = 0;
        for (int i = 0; i < buffs.Count; i++)
        {
            if (buffs[i].Timestamp > _now)
                buffs[kept++] = buffs[i];
        }

        buffs.RemoveRange(kept, buffs.Count - kept);
    }

    private void UpdateActivate()
    {
        for (int i = 0; i < Actives.Count; i++)
        {
            ZBuff buff = Actives[i];
            if (buff.Interval == Fixed.Zero)
                continue;
            while (buff.NextActive <= _now && buff.NextActive < buff.Timestamp)
            {
                buff.Activate();
                buff.NextActive += buff.Interval;
            }
        }
    }
}
