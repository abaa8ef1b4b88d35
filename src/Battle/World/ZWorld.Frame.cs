using Zentor.Battle.Debugging;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// The steps of a frame. Their order decides the battle's outcome: a change here breaks every recorded battle in the tests.
/// </summary>
public sealed partial class ZWorld
{
    private const int ViewerMinute = 60 * FixedTime.FramesPerSecond;

    private readonly List<ZSkill> _goneSkills = PoolFactory.RentList<ZSkill>();
    private ZEntity? _lastGone;

    /// <summary>Those who left a viewer before the last minute began.</summary>
    private ZEntity? _longGone;

    /// <summary>Runs the frames owed up to a time.</summary>
    /// <param name="time">The whole battle time so far, in seconds.</param>
    /// <returns>Has a frame run?</returns>
    public bool Update(float time)
    {
        int owed = Timer.SyncTime(time);
        if (owed <= 0)
            return false;
        do
        {
            NextFrame();
        }
        while (!Flags.TryReset(ZWorldFlags.DiscardFrames) && --owed > 0); // discarded frames are never made up for
        return true;
    }

    public void NextFrame()
    {
        bool viewer = Flags.Any(ZWorldFlags.Viewer);

        Timer.IncFrame();
        Observer?.OnFrameBegins(this);
        HearAnswer();
        HearCalls();
        if (!viewer)
            Mileage.RefreshMapRate();
        Scheduler.Update(this);
        if (!viewer)
        {
            TileMap!.NextFrame(this);
            Mileage.NextFrame(this);
            CalcuateScore!.NextFrame(this);
        }

        TimelineDirector.NextFrame(this);
        Waver.NextFrame(this);
        AISequenceHandler.NextFrame(this);
        AIHandler.NextFrame(this);
        MoveHandler.NextFrame(this);
        MoveModifierHandler.NextFrame();
        ZCollisionHandler.NewCacheVersion();

        RunDeferredDeaths();
        TriggerSkillsParallelWithDisposeCheck(FrameTimingSkills);
        if (Flags.TryReset(ZWorldFlags.DetermineIsDirty))
            RunDetermineStep();
        ClearDetermines();
        RunDeaths();
        ResetShots();
        BuffHandler.Update(this);
        if (!viewer && Stage!.PVP)
            RecordReplay();
        RunDisposals();
        DropRemovedSkills();
        if (viewer && Timer.CurLogicalFrame % ViewerMinute == 0)
            ReuseLongGone();
        Observer?.OnFrameEnds(this);
    }

    private void RunDeferredDeaths()
    {
        int count = DeferDeathEntities.Count;
        for (int i = 0; i < count; i++)
        {
            ZEntity entity = DeferDeathEntities[i];
            if (!entity.Phases.TryReset(ZEntityPhases.DeferDeath) || entity.Disposed)
                continue;
            entity.Death();
            entity.Determines?.Add(new ZDetermineInfo { Caster = entity, Receiver = entity, Damage = ZDamage.Kill });
            MarkDetermineEntity(entity);
            OnEntityGotDamage(entity, ZDamage.Kill, entity);
        }

        DeferDeathEntities.Clear();
    }

    /// <summary>
    /// Fires the skills that react to hits and deaths. Those that don't fire are
    /// checked again as long as other skills cause new hits or deaths.
    /// </summary>
    private void RunDetermineStep()
    {
        int deaths = DeadEntities.Count;
        bool deathsAsked = deaths > 0;
        List<ZSkill>? notDetermined = null, notDead = null;
        if (DetermineTimingSkills.Count > 0)
            TriggerSkillsParallelWithDisposeCheck(DetermineTimingSkills, out notDetermined);
        if (deathsAsked && DeadTimingSkills.Count > 0)
            TriggerSkillsWithDisposeCheck(DeadTimingSkills, out notDead);

        while (Flags.TryReset(ZWorldFlags.DetermineIsDirty))
        {
            AskAgain(ref notDetermined, parallel: true);
            if (DeadEntities.Count <= deaths)
                continue;
            deaths = DeadEntities.Count;
            if (deathsAsked)
                AskAgain(ref notDead, parallel: false);
            else if (DeadTimingSkills.Count > 0)
                TriggerSkillsWithDisposeCheck(DeadTimingSkills, out notDead);
            deathsAsked = true;
        }

        PoolFactory.Return(notDetermined);
        PoolFactory.Return(notDead);
    }

    private void AskAgain(ref List<ZSkill>? skills, bool parallel)
    {
        List<ZSkill>? again = skills;
        skills = null;
        if (again is { Count: > 0 })
        {
            if (parallel)
                TriggerSkillsParallelWithDisposeCheck(again, out skills);
            else
                TriggerSkillsWithDisposeCheck(again, out skills);
        }

        PoolFactory.Return(again);
    }

    private void ClearDetermines()
    {
        int count = DetermineEntities.Count;
        for (int i = 0; i < count; i++)
        {
            if (DetermineEntities[i].Phases.TryReset(ZEntityPhases.DetermineIsDirty))
                DetermineEntities[i].Determines?.Clear();
        }

        DetermineEntities.Clear();
    }

    private void RunDeaths()
    {
        int count = DeadEntities.Count;
        for (int i = 0; i < count; i++)
        {
            ZEntity entity = DeadEntities[i];
            if (entity.Group?.GroupID == EnemyGroupID)
                CalcuateScore?.IncreaseHitEnemyCount(entity);
            DisposeEntity(entity, false);
        }

        DeadEntities.Clear();
    }

    private void ResetShots()
    {
        foreach (ZSkillShotTiming timing in ResetShotTimings)
        {
            if (timing.Flags.TryReset(ZSkillShotTiming.FLAG_RESET))
                timing.Reset();
        }

        ResetShotTimings.Clear();
    }

    private void RecordReplay()
    {
        Fixed64 mileage = Stage!.MileageMode == ZMileageMode.Limited ? Stage.TotalMileage - Mileage.CurrentMileage : Mileage.CurrentMileage;
        Recorder!.SetValue(ZReplay.ValueKeys.Mileage, (int)(long)mileage);
        foreach (IReplayAccessor rival in Replays!)
            rival.NextFrame();
        Recorder.NextFrame();
    }

    /// <summary>Removes the entities that are to leave. Those that are added during this step leave in the next frame.</summary>
    private void RunDisposals()
    {
        int count = DisposeEntities.Count;
        if (count == 0)
            return;
        TriggerSkills(DisposeTimingSkills);
        for (int i = 0; i < count; i++)
        {
            if (DisposeEntities[i].Skills is { } skills)
                _goneSkills.AddRange(skills);
            DisposeEntities[i].World ??= this; // one that leaves during its entrance hasn't joined, but has a visual that must go, too
            DisposeEntities[i].Dispose();
        }

        CleanupDisposed();

        // No list refers to these skills any more, so they can be reused, unless the debugger still shows them.
        if (ZWorldDebug.Mode == ZWorldDebug.CaptureMode.None)
        {
            foreach (ZSkill skill in _goneSkills)
                Reused<ZSkill>.Return(skill);
        }

        _goneSkills.Clear();
        for (int i = 0; i < count; i++)
            DisposeEntities[i].Leave(ref _lastGone);
        DisposeEntities.RemoveRange(0, count);
    }

    /// <summary>
    /// A viewer has no end after which its shots could be reused, and may stay open all night. After a minute nothing refers to them.
    /// </summary>
    private void ReuseLongGone()
    {
        ZEntity.ReturnAll(_longGone);
        _longGone = _lastGone;
        _lastGone = null;
    }

    private void DropRemovedSkills()
    {
        if (TimingSkillsHasRemoved != 0)
        {
            if (TimingSkillsHasRemoved.Any(ZSkillTimings.Frame))
                ZUtil.CleanupRemoved(FrameTimingSkills);
            if (TimingSkillsHasRemoved.Any(ZSkillTimings.Determine))
                ZUtil.CleanupRemoved(DetermineTimingSkills);
            if (TimingSkillsHasRemoved.Any(ZSkillTimings.Dead))
                ZUtil.CleanupRemoved(DeadTimingSkills);
            if (TimingSkillsHasRemoved.Any(ZSkillTimings.Dispose))
                ZUtil.CleanupRemoved(DisposeTimingSkills);
            TimingSkillsHasRemoved = 0;
        }

        foreach (ZEntity entity in SkillRemovedEntities)
        {
            if (!entity.Disposed && entity.Phases.TryReset(ZEntityPhases.SkillsHasRemoved))
                ZUtil.CleanupRemoved(entity.Skills);
        }

        SkillRemovedEntities.Clear();
    }
}
