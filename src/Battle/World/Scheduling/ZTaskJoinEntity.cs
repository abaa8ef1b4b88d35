namespace Zentor.Battle;

public sealed class ZTaskJoinEntity : ZTask
{
    public required ZEntity Entity;

    public override void Execute(ZWorld world)
    {
        // Its carrier or its tile may have gone before it arrived.
        if (!Entity.Phases.Any(ZEntityPhases.WillDispose | ZEntityPhases.Disposed))
            world.JoinEntity(Entity);
    }
}
