/*
 * Hands the entity to JoinEntityIncludeEquipments when due, unless it was disposed or marked to
 * leave while the task waited.
 */
namespace Zentor.Battle;

public sealed class ZTaskJoinEntityIncludeEquipments : ZTask
{
    public required ZEntity Entity;
    public ZEntityEventKind Kind;
    public Fixed Delayed;

    public override void Execute(ZWorld world)
    {
        if (!Entity.Phases.Any(ZEntityPhases.WillDispose | ZEntityPhases.Disposed))
            world.JoinEntityIncludeEquipments(Entity, Kind, Delayed);
    }
}
