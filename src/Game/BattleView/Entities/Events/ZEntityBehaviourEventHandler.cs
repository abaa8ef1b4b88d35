using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Plays an effect when a certain event happens to the entity. Stands in the template of the entity's visual.</summary>
public abstract class ZEntityBehaviourEventHandler : Component
{
    public ZEntityEventKind Kind { get; set; }

    /// <summary>Seconds that the effect takes. The visual stays that long after its entity is gone.</summary>
    public virtual Fixed Length => Fixed.Zero;

    public bool IsIgnoredOnLowQualityMode => Kind is ZEntityEventKind.Joined or ZEntityEventKind.Dead or ZEntityEventKind.Dispose;

    public abstract void OnEvent(ZWorldBehaviour world);
}
