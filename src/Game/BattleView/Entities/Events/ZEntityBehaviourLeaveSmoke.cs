using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Only the missile is gone at once: the smoke behind it stays where it is and thins out.</summary>
public sealed class ZEntityBehaviourLeaveSmoke : ZEntityBehaviourEventHandler
{
    [FromTemplate]
    public ModelVisual Target { get; set; } = null!;

    public override Fixed Length => Target.Get<Trail>()!.Lifetime;

    public override void OnEvent(ZWorldBehaviour world)
    {
        Target.Opacity = 0;
        Target.Get<Trail>()!.BurnOut();
    }

    protected override void OnEnabled() => Target.Opacity = 1;
}
