using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Puts an object of the entity's visual in the place of one that the timeline names.</summary>
public sealed class BuffTimelinePlayableBinding
{
    /// <summary>Of the link that leads to the object.</summary>
    public int ID;

    /// <summary>Which of the timeline's objects.</summary>
    public int TrackIndex;
}

/// <summary>Plays a timeline whose middle repeats while the buff lasts.</summary>
public sealed class BuffTimelinePlayable : BuffPlayable
{
    public BuffTimelinePlayableBinding[] Bindings { get; set; } = [];

    [FromTemplate]
    public TimelineDirector Director { get; set; } = null!;

    public ZWorldTimeManager.WrapMode Wrap { get; set; }

    /// <summary>Seconds: where play starts, where the repeated part starts, how long that is.</summary>
    public System.Numerics.Vector3 Segment { get; set; }

    private float End => Segment.Y + Segment.Z;

    public override void Assign(BuffBehaviour buff)
    {
        if (!buff.Entity.Exists())
            return;
        foreach (BuffTimelinePlayableBinding binding in Bindings)
            if (buff.ResolveBinding(binding.ID) is { } target && binding.TrackIndex < Director.Asset?.Targets.Count)
                Director.Bind(binding.TrackIndex, target);
        buff.Entity.WorldBehaviour.GameTimer.PlaySegment(Director, Wrap, new SegmentF(Segment.X, Segment.Y, Segment.Z));
    }

    public override float Complete(BuffBehaviour buff)
    {
        if (Wrap != ZWorldTimeManager.WrapMode.SegmentLoop || !buff.Entity.Exists())
            return 0;
        float left = MathF.Max(0, (float)Director.Duration - End);
        if (left > 0)
            buff.Entity.WorldBehaviour.GameTimer.PlaySegment(Director, ZWorldTimeManager.WrapMode.Default, new SegmentF(End, 0, 0));
        return left;
    }
}
