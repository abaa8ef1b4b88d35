using Zentor.Battle;

namespace Zentor.Game.BattleView;

/// <summary>Keeps the visual for a while after the event.</summary>
public sealed class ZEntityBehaviourHold : ZEntityBehaviourEventHandler
{
    public float Time { get; set; }

    public override Fixed Length => Time;

    public override void OnEvent(ZWorldBehaviour world) { }
}
