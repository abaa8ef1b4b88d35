using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Stands in a visual's template and plays something when its moment has come.</summary>
public abstract class ZEntityBehaviourEventHandler : Component
{
    public ZEntityEventKind Kind { get; set; }

    /// <summary>Seconds that it takes: so long a visual stays after its entity is gone.</summary>
    public virtual Fixed Length => Fixed.Zero;

    public bool IsIgnoredOnLowQualityMode => Kind is ZEntityEventKind.Joined or ZEntityEventKind.Dead or ZEntityEventKind.Dispose;

    public abstract void OnEvent(ZWorldBehaviour world);
}
