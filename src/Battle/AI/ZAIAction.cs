/*
 * Turns a design row into an object that carries it out. FromDesign picks the subclass by the
 * row's case, and Invoke later applies the effect through the world or owner of the AI it is
 * given. ZAIActionProb and ZAIActionSequence build their entries here; a sequence calls back into
 * FromDesign for its own rows, which is why it limits its depth.
 */
using ActionCase = Zentor.Design.AIAction.ActionTypeOneofCase;

namespace Zentor.Battle;

/// <summary>One action of an AI.</summary>
public abstract class ZAIAction : SharedObject<ZAIAction>
{
    /// <param name="skill">The AI that acts; its owner is the acting entity.</param>
    public abstract void Invoke(ZSkillBase skill);

    /// <summary>
    /// An unset or unlisted case throws, so the set or sequence being built fails as a whole.
    /// MapRateResume needs no data from the row and shares one instance.
    /// </summary>
    public static ZAIAction FromDesign(Design.AIAction dAction) => dAction.ActionTypeCase switch
    {
        ActionCase.Move => ZAIMoveAction.FromDesign(dAction.Move),
        ActionCase.CW => ZAICallWaveAction.FromDesign(dAction.CW),
        ActionCase.TransitTile => ZAITransitTileAction.Create(dAction.TransitTile),
        ActionCase.DialogueID => ZAIDialogueAction.Create(dAction.DialogueID),
        ActionCase.TriggerSkill => ZAITriggerSkillAction.Create((int)dAction.TriggerSkill),
        ActionCase.MileagePause => ZAIMieagePauseAction.Create(dAction.MileagePause),
        ActionCase.UnitLV => ZAIUnitLevelIncreaseAction.FromDesign(dAction.UnitLV),
        ActionCase.Sequence => ZAIActionSequence.FromDesign(dAction.Sequence),
        ActionCase.MapRate => ZAIActionMapRate.Create(dAction.MapRate),
        ActionCase.MapRateResume => ZAIActionMapResume.Default,
        ActionCase.MapRatePos => ZAIActionMapPos.Create(dAction.MapRatePos),
        ActionCase.MapSpawnGroup => ZAIActionMapSpawnGroup.Create(dAction.MapSpawnGroup),
        _ => throw new NotImplementedException($"unknwon AIAction type {dAction.ActionTypeCase}"),
    };
}
