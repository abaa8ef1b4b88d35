using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Replaces an object that the timeline names by one of the entity's visual.</summary>
public sealed class BuffTimelinePlayableBinding
{
    /// <summary>Number of the link to the visual's object.</summary>
    public int ID;

    /// <summary>Number of the timeline's object that is replaced.</summary>
    public int TrackIndex;
}

/// <summary>Plays a timeline and repeats its middle part while the buff lasts.</summary>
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
            if (binding.TrackIndex < Director.Asset?.Targets.Count)
                Director.Bind(binding.TrackIndex, buff.ResolveBinding(binding.ID)); // null takes the last aircraft's out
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
