namespace Zentor.Battle;

/// <summary>
/// What the picture should show of the frames since it last looked. The battle appends; whoever runs the battle
/// empties the lists after each update in which frames ran.
/// </summary>
public sealed class ZBehaviourCommands
{
    /// <summary>Enough for what usually happens in an update.</summary>
    private const int Room = 32;

    public readonly List<ZEntity> BuffDirtyEvents = new(Room);
    public readonly List<ZBuffEventArg> BuffEvents = new(Room);
    public readonly List<ZEntityEventArg> EntityEvents = new(Room);
    public readonly List<ZGotDamageArg> GotDamages = new(Room);
    public readonly List<IEntityBehaviour> Disposed = new(Room);
    public readonly List<ZTimeline> TimelinePlayed = new(Room);
    public readonly List<ZTimeline> TimelineStopped = new(Room);
    public readonly List<IEntityBehaviour> RemoveFromCarrier = new(Room);
    public readonly List<ZEntity> AddToCarrier = new(Room);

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
