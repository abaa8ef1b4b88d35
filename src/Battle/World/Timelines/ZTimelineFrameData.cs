namespace Zentor.Battle;

/// <summary>One step of a path, relative to where the entity started.</summary>
public struct ZTimelineFrameData
{
    public FVector2 Position;
    public Fixed Rotation;
    public ZTimelineTrigger? Trigger;
}
