using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Actions that an AI runs together.</summary>
public struct ZAIActionProb
{
    /// <summary>Of an entity's AIs the highest priority acts; 0 never does.</summary>
    public int Prior;

    /// <summary>The weights up to and including this set's.</summary>
    public int Prob;

    /// <summary>Null entries are actions that threw an exception; they aren't run again.</summary>
    public ZAIAction?[] Actions;

    public readonly void Invoke(ZSkillBase skill)
    {
        for (int i = 0; i < Actions.Length; i++)
        {
            try
            {
                Actions[i]?.Invoke(skill);
            }
            catch (Exception error)
            {
                Log.Error(error, $"An action of the AI of '{skill.Owner.Asset}' failed and is left out");
                Actions[i] = null;
            }
        }
    }

    public static ZAIActionProb FromDesign(Design.AIActionProb dProb, int probSum, AIActionKind kind)
    {
        var sheet = kind switch
        {
            AIActionKind.UnitAction => DesignRows.Document.AIActions,
            AIActionKind.StageAction => DesignRows.Document.StageAIActions,
            _ => throw new ArgumentException("unknown kind of AIAction"),
        };
        var actions = new ZAIAction?[dProb.ID.Count];
        for (int i = 0; i < actions.Length; i++)
            actions[i] = ZAIAction.FromDesign(sheet.Row(dProb.ID[i], "AIAction reference"));
        return new ZAIActionProb { Prior = (int)dProb.Prio, Prob = (int)dProb.Prob + probSum, Actions = actions };
    }
}
