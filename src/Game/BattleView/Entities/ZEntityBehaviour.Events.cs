using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Effects that the visual plays at the entity's events.
public sealed partial class ZEntityBehaviour
{
    /// <summary>All event handlers in the visual's template.</summary>
    public List<ZEntityBehaviourEventHandler> EventHandlers { get; private set; } = [];

    public Fixed DeadEventLength { get; private set; }

    public Fixed DisposeEventLength { get; private set; }

    void IEntityBehaviour.OnEvent(IWorldBehaviour world, ZEntityEventKind kind)
    {
        var scene = (ZWorldBehaviour)world;
        if (!scene.IsSwept(this)) // the victory's sweep has hidden the entity: its guns mustn't flash
            OnEvent(scene, kind);
    }

    /// <summary>Plays the event's effects. One that fails is left out.</summary>
    public void OnEvent(ZWorldBehaviour world, ZEntityEventKind kind)
    {
        foreach (ZEntityBehaviourEventHandler handler in EventHandlers)
        {
            if (handler.Kind != kind)
                continue;
            try
            {
                handler.OnEvent(world);
            }
            catch (Exception error)
            {
                Log.Error(error, $"{handler}, {kind}");
            }
        }
    }

    /// <summary>Seconds until the last effect of this event is over.</summary>
    public Fixed CalculateEventLength(ZEntityEventKind kind)
    {
        Fixed longest = Fixed.Zero;
        foreach (ZEntityBehaviourEventHandler handler in EventHandlers)
            if (handler.Kind == kind)
                longest = Fixed.Max(longest, handler.Length);
        return longest;
    }

    /// <summary>Plays the exit of an entity that is gone, then puts the visual back into its pool.</summary>
    public void OnDispose(ZWorldBehaviour world)
    {
        if (HUD.Exists())
            world.ReturnHUD(HUD);
        HUD = null;
        foreach (BuffBehaviour buff in Buffs)
            buff.Leave(0);
        Buffs.Clear();
        // A hint that is playing stays until its end.
        if (BuffHints is [{ IsPlaying: true } hint, ..])
        {
            BuffHints.RemoveAt(0);
            world.Assets.RecycleAfterSeconds(hint, hint.SecondsLeft);
        }

        DropBuffHints();

        Fixed length = Fixed.Zero;
        if (!LowQualityMode && Entity != null)
        {
            if (Entity.IsDead)
            {
                OnEvent(world, ZEntityEventKind.Dead);
                length = DeadEventLength;
            }
            else if (!Entity.Phases.Any(ZEntityPhases.IgnoreDisposeEvent))
            {
                OnEvent(world, ZEntityEventKind.Dispose);
                length = DisposeEventLength;
            }
        }

        world.Assets.RecycleEntity(this, length);
    }

    private void CollectHandlers()
    {
        EventHandlers = PoolFactory.RentList<ZEntityBehaviourEventHandler>();
        Object.CollectBelow(EventHandlers);
        if (LowQualityMode)
            EventHandlers.RemoveAll(static handler => handler.IsIgnoredOnLowQualityMode);
        DeadEventLength = CalculateEventLength(ZEntityEventKind.Dead);
        DisposeEventLength = CalculateEventLength(ZEntityEventKind.Dispose);
    }
}
