/*
 * Completed wins over TimesUp, since GetState checks the victory condition first.
 */
namespace Zentor.Battle;

public enum ZStageState
{
    Playing = 0,
    TimesUp = 1,
    Completed = 2,
}
