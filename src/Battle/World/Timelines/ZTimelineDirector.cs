using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Moves all entities that follow a path, one step a frame.</summary>
public sealed class ZTimelineDirector(ZBehaviourCommands commands) : SharedObject<ZTimelineDirector>, IDisposable
{
    private static readonly Predicate<ZTimeline> _isExpired = timeline => timeline.Expired;

    /// <summary>In order of starting.</summary>
    public List<ZTimeline> Timelines = PoolFactory.RentList<ZTimeline>(16);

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
            foreach (ZTimeline running in Timelines)
            {
                if (running.Bindings != bindTo)
                    continue;
                running.Attributes = running.Attributes.Set(ZTimeline.Attribute.Expired | ZTimeline.Attribute.Discard);
                break;
            }
        }
        var timeline = new ZTimeline
        {
            timelineAsset = asset,
            Bindings = bindTo,
            RecordedOffsets = RecordOffsets(bindTo),
            Attributes = disposeOnFinished ? asset.Attributes.Set(ZTimeline.Attribute.DisposeOnFinished) : asset.Attributes,
        };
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
        PoolFactory.Return(expired);

        int count = Timelines.Count; // what a trigger starts moves from the next frame on
        for (int i = 0; i < count; i++)
            Timelines[i].NextFrame(world);
    }

    public void Dispose()
    {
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
