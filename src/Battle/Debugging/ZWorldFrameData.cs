namespace Zentor.Battle.Debugging;

/// <summary>The events since the frame began.</summary>
public sealed class ZWorldFrameData
{
    /// <summary>The skills that fired, in their order.</summary>
    public List<ZSkill> TriggerSkill { get; } = [];
}
