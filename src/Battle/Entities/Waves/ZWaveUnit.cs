namespace Zentor.Battle;

/// <summary>One unit of a wave.</summary>
public struct ZWaveUnit
{
    public Design.Unit Data;

    /// <summary>When it appears, in the wave's own seconds.</summary>
    public Fixed FrameTime;

    public ZTransformData TransformArg;

    /// <summary>The path on which it comes in.</summary>
    public ZTimelineAsset? Timeline;

    public static ZWaveUnit FromDesign(Design.WaveUnit unit, long id) => new()
    {
        Data = DesignRows.Document.Units.Row(id, "Unit reference"),
        FrameTime = unit.FrameTime,
        TransformArg = ZTransformData.FromDesign(unit.Arg),
        Timeline = unit.Timeline == 0 ? null : ZTimelineAsset.FromDesign(unit.Timeline),
    };
}
