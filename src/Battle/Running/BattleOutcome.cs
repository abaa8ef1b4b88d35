/*
 * BattleLog.OutcomeOf chooses the value; the stage's own end outranks defeat.
 */
namespace Zentor.Battle;

public enum BattleOutcome
{
    Playing = 0,
    Completed = 1,
    TimesUp = 2,
    Defeated = 3,
}
