using Zentor.Battle;

namespace Zentor.Game.BattleView;

/// <summary>Lets the visual stay for a while.</summary>
public sealed class ZEntityBehaviourHold : ZEntityBehaviourEventHandler
{
    public float Time { get; set; }

    public override Fixed Length => Time;

    public override void OnEvent(ZWorldBehaviour world) { }
}
