using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Keeps the visual for as long as an animation that another component plays.</summary>
public sealed class ZEntityBehaviourPlayAnimation : ZEntityBehaviourEventHandler
{
    [FromTemplate(Optional = true)]
    public Timeline? Clip { get; set; }

    public override Fixed Length => (float)(Clip?.Duration ?? 0);

    public override void OnEvent(ZWorldBehaviour world) { }
}
