using Zentor.Battle;

namespace Zentor.Game.BattleView;

public static class BehaviourCommandsExtensions
{
    /// <summary>
    /// Shows the events that the battle has noted in its last frames, kind by kind, and empties the lists. They are emptied also after a
    /// failure, which would come again in each picture.
    /// </summary>
    public static void Flush(this ZBehaviourCommands commands, ZWorld world)
    {
        try
        {
            Show(commands, (ZWorldBehaviour)world.Behaviour!);
        }
        finally
        {
            commands.Clear();
        }
    }

    private static void Show(ZBehaviourCommands commands, ZWorldBehaviour scene)
    {
        foreach (ZGotDamageArg hit in commands.GotDamages)
            scene.OnEntityGotDamage(hit);
        foreach (ZEntity entity in commands.BuffDirtyEvents)
            scene.OnBuffDirtyEvent(entity);
        foreach (ZBuffEventArg buff in commands.BuffEvents)
            scene.OnBuffEvent(buff);
        foreach (ZEntityEventArg entity in commands.EntityEvents) // the hits above may have added some
            scene.OnEntityEvent(entity);
        FlushTimeline(commands);
        FlushCarrier(commands, scene);
        foreach (IEntityBehaviour visual in commands.Disposed)
            if (visual.IsAlive)
                scene.OnEntityDisposed(visual);
    }

    /// <summary>Stops timelines before it starts others: an entity's path may have ended and the next begun.</summary>
    private static void FlushTimeline(ZBehaviourCommands commands)
    {
        foreach (ZTimeline timeline in commands.TimelineStopped)
            if (timeline.Bindings is { Disposed: false, Behaviour: ZEntityBehaviour visual })
                visual.StopTimeline();
        foreach (ZTimeline timeline in commands.TimelinePlayed)
            if (timeline.Bindings is { WillDispose: false, Behaviour: ZEntityBehaviour visual })
                visual.PlayTimeline(timeline);
    }

    private static void FlushCarrier(ZBehaviourCommands commands, ZWorldBehaviour scene)
    {
        foreach (IEntityBehaviour visual in commands.RemoveFromCarrier)
            if (visual is ZEntityBehaviour { IsAlive: true } freed)
                freed.MoveBelow(scene.Object, keepWorldPlace: true);
        foreach (ZEntity entity in commands.AddToCarrier)
            if (entity.Behaviour is ZEntityBehaviour { IsAlive: true } carried
                && entity.Group?.Carrier?.Behaviour is ZEntityBehaviour { IsAlive: true } carrier)
            {
                carrier.Carry(carried);
            }
    }
}
