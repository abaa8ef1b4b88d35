using Zentor.Battle;
using Zentor.Core;

namespace Zentor.Game.BattleView;

/// <summary>What the battle interrupts itself for.</summary>
public sealed partial class ZWorldBehaviour
{
    void IWorldBehaviour.StartQTE(Design.QTEType data, IEntityBehaviour? receiver, IEntityBehaviour? caster) =>
        Log.Warning($"[ZWorldBehaviour] no QTE '{data.Operation}'");

    void IWorldBehaviour.StartDialogue(string assetName) => Log.Warning($"[ZWorldBehaviour] no dialogue '{assetName}'");
}
