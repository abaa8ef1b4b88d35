/*
 * Names the kinds of event that a ZEntityEventArg can carry; RefreshHUD is also what a default one
 * holds.
 */
namespace Zentor.Battle;

public enum ZEntityEvents
{
    RefreshHUD = 0,
    Reactive = 1,
}
