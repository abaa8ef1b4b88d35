/*
 * Gates the battle scene: StartGame turns Preparing into ReadyToStart, StartPlayGame then sets
 * Playing, which the pause menu requires.
 */
namespace Zentor.Game.BattleView;

public enum ZWorldBehaviourState
{
    Unknown = 0,
    Preparing = 1,
    ReadyToStart = 2,
    Starting = 3,
    Playing = 4,
    Pause = 5,
}
