namespace Zentor.Battle;

/// <summary>A path of one step for each frame, made once from its design row.</summary>
public sealed class ZTimelineAsset : SharedObject<ZTimelineAsset>
{
    private static readonly Dictionary<Design.Timeline, ZTimelineAsset> _made = new(ReferenceEqualityComparer.Instance);

    /// <summary>The picture's timeline that goes with it.</summary>
    public string AssetName = "";

    public ZTimelineFrameData[] Frames = [];

    /// <summary>Bits of <see cref="ZTimeline.Attribute"/>.</summary>
    public Int32Flags Attributes;

    public static ZTimelineAsset FromDesign(long id) =>
        FromDesign(DesignRows.Document.Timelines.Row(id, "Timeline reference"));

    /// <summary>Parses a path once for all units that follow it, often a whole wave.</summary>
    public static ZTimelineAsset FromDesign(Design.Timeline dTimeline) =>
        _made.TryGetValue(dTimeline, out ZTimelineAsset? made) ? made : _made[dTimeline] = Read(dTimeline);

    /// <inheritdoc cref="SkillPlan.ForgetAll"/>
    internal static void ForgetAll() => _made.Clear();

    private static ZTimelineAsset Read(Design.Timeline dTimeline)
    {
        var frames = new ZTimelineFrameData[dTimeline.Frames.Count];
        for (int i = 0; i < frames.Length; i++)
        {
            frames[i].Position = ZUtil.FromDesign(dTimeline.Frames[i].Position);
            frames[i].Rotation = Fixed.FromRaw((int)dTimeline.Frames[i].Rotation);
        }

        foreach (Design.TimelineTrigger trigger in dTimeline.Triggers)
        {
            long at = trigger.Frame < 0 ? trigger.Frame + frames.Length : trigger.Frame; // negative: from the end
            if (at >= 0 && at < frames.Length)
                frames[at].Trigger = ZTimelineTrigger.FromDesign(trigger);
        }

        return new ZTimelineAsset
        {
            AssetName = dTimeline.Asset,
            Frames = frames,
            Attributes = dTimeline.Update == Design.TimelineUpdateMode.MoveRate ? ZTimeline.Attribute.AffectsByMoveRate : 0,
        };
    }
}
