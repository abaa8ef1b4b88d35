namespace Zentor.Battle;

/// <summary>An AI of a unit or of the stage. When its triggers pass, it draws one of its sets of actions by weight.</summary>
public sealed class ZUnitAI : ZSkillBase
{
    /// <summary>The highest priority of its sets. An entity lists its AIs by falling priority, so a scan can stop early.</summary>
    public int MaxPrior;

    public int TotalProb;
    public ZAIActionProb[] Actions = [];

    public static ZUnitAI FromDesign(Design.UnitAI dAI, AIActionKind kind)
    {
        var triggers = new SkillTrigger[dAI.AIConditionID.Count];
        for (int i = 0; i < triggers.Length; i++)
            triggers[i] = SkillTrigger.FromDesign(DesignRows.Document.SkillTriggers.Row(dAI.AIConditionID[i], "trigger reference"));

        int sum = 0;
        var actions = new ZAIActionProb[dAI.AIActionID.Count];
        for (int i = 0; i < actions.Length; i++)
        {
            actions[i] = ZAIActionProb.FromDesign(dAI.AIActionID[i], sum, kind);
            sum = actions[i].Prob;
        }

        return new ZUnitAI { MaxPrior = (int)dAI.MaxPriority, Triggers = triggers, Actions = actions, TotalProb = sum };
    }

    /// <summary>Draws a set of actions. Always takes one random number, also with a single set.</summary>
    public ZAIActionProb SelectAction()
    {
        int pick = ValueSelector.NextProb((uint)TotalProb);
        for (int i = 0; i < Actions.Length - 1; i++)
        {
            if (Actions[i].Prob > pick)
                return Actions[i];
        }

        return Actions[^1];
    }
}
