namespace Zentor.Battle;

/// <summary>
/// What the picture should show of the frames since it last looked. The battle appends; whoever runs the battle
/// empties the lists after each update in which frames ran.
/// </summary>
public sealed class ZBehaviourCommands
{
    public readonly List<ZEntity> BuffDirtyEvents = [];
    public readonly List<ZBuffEventArg> BuffEvents = [];
    public readonly List<ZEntityEventArg> EntityEvents = [];
    public readonly List<ZGotDamageArg> GotDamages = [];
    public readonly List<IEntityBehaviour> Disposed = [];
    public readonly List<ZTimeline> TimelinePlayed = [];
    public readonly List<ZTimeline> TimelineStopped = [];
    public readonly List<IEntityBehaviour> RemoveFromCarrier = [];
    public readonly List<ZEntity> AddToCarrier = [];

    public void Clear()
    {
        BuffDirtyEvents.Clear();
        BuffEvents.Clear();
        EntityEvents.Clear();
        GotDamages.Clear();
        Disposed.Clear();
        TimelinePlayed.Clear();
        TimelineStopped.Clear();
        RemoveFromCarrier.Clear();
        AddToCarrier.Clear();
    }
}
