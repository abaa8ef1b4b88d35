/*
 * Steps of a CoolDown, which leaves Construct at its first IsTimesUp or Reset.
 */
namespace Zentor.Battle;

public enum CoolDownState
{
    Construct = 0,
    Initial = 1,
    CoolDown = 2,
    Expired = 3,
}
