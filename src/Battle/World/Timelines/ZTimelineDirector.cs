using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Moves all entities that follow a path, one step a frame.</summary>
public sealed class ZTimelineDirector(ZBehaviourCommands commands) : SharedObject<ZTimelineDirector>, IDisposable
{
    private static readonly Predicate<ZTimeline> _isExpired = timeline => timeline.Expired;

    /// <summary>In order of starting.</summary>
    public List<ZTimeline> Timelines = PoolFactory.RentList<ZTimeline>(16);

    /// <summary>Ended paths, which the picture may still read. They are reused in the next battle.</summary>
    private readonly List<ZTimeline> _ended = PoolFactory.RentList<ZTimeline>(16);

    public static ZTimeline.Offset RecordOffsets(ZEntity e) => new()
    {
        Position = e.Transform!._localPosition,
        Rotation = e.Transform._localRotation,
        Direction = e.Transform._localDirection,
    };

    public void Play(ZTimelineAsset asset, ZEntity bindTo, bool disposeOnFinished)
    {
        if (!bindTo.Phases.TrySet(ZEntityPhases.TimelinePlaying))
        {
            foreach (ZTimeline running in Timelines) // more than one when paths follow each other within a frame
                if (running.Bindings == bindTo)
                    running.Attributes = running.Attributes.Set(ZTimeline.Attribute.Expired | ZTimeline.Attribute.Discard);
        }

        ZTimeline timeline = Reused<ZTimeline>.Rent();
        timeline.timelineAsset = asset;
        timeline.Bindings = bindTo;
        timeline.RecordedOffsets = RecordOffsets(bindTo);
        timeline.Attributes = disposeOnFinished ? asset.Attributes.Set(ZTimeline.Attribute.DisposeOnFinished) : asset.Attributes;
        Timelines.Add(timeline);
        commands.TimelinePlayed.Add(timeline); // the entity itself may join later
    }

    public void NextFrame(ZWorld world)
    {
        if (Timelines.Count == 0)
            return;

        List<ZTimeline> expired = Timelines.PopAll(_isExpired);
        foreach (ZTimeline timeline in expired)
            End(world, timeline);
        _ended.AddRange(expired);
        PoolFactory.Return(expired);

        int count = Timelines.Count; // paths that a trigger adds begin in the next frame
        for (int i = 0; i < count; i++)
            Timelines[i].NextFrame(world);
    }

    public void Dispose()
    {
        _ended.AddRange(Timelines);
        foreach (ZTimeline timeline in _ended)
            Reused<ZTimeline>.Return(timeline);
        PoolFactory.Return(_ended);
        PoolFactory.Return(Timelines);
        Timelines = null!;
    }

    private static void End(ZWorld world, ZTimeline timeline)
    {
        ZEntity entity = timeline.Bindings;
        if (entity.WillDispose)
            return;
        if (!timeline.Attributes.Any(ZTimeline.Attribute.Discard))
        {
            entity.Phases = entity.Phases.Reset(ZEntityPhases.TimelinePlaying);
            entity.Info.LastTimelineStopped = world.Timer.Now;
            world.Commands.TimelineStopped.Add(timeline);
        }

        if (timeline.Attributes.Any(ZTimeline.Attribute.DisposeOnFinished))
            world.DisposeEntity(entity, true);
    }
}
