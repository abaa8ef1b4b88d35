namespace Zentor.Battle;

/// <summary>
/// Events that the picture shows. The battle adds them; the code that steps the
/// battle clears the lists after each update with frames.
/// </summary>
public sealed class ZBehaviourCommands
{
    /// <summary>Enough for the events of a usual update.</summary>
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
