/*
 * Carries a buff's change from ZBuffHandler or ZBuff to the world's Commands.BuffEvents. It refers
 * to the buff itself, which returns to its pool when the handler is disposed.
 */
namespace Zentor.Battle;

/// <param name="HintValue">The number to show with a hint, 0 for none.</param>
public readonly record struct ZBuffEventArg(ZBuffBehaviourEvents EventKind, ZBuff Instance, Fixed64 HintValue)
{
    public static ZBuffEventArg Added(ZBuff buff) => new(ZBuffBehaviourEvents.Added, buff, Fixed64.Zero);

    public static ZBuffEventArg Expired(ZBuff buff) => new(ZBuffBehaviourEvents.Expired, buff, Fixed64.Zero);

    public static ZBuffEventArg Hint(ZBuff buff) => Hint(buff, Fixed64.Zero);

    /// <summary>
    /// ZBuff.RaiseValueHint passes the absolute value, so -5 arrives as 5.
    /// </summary>
    public static ZBuffEventArg Hint(ZBuff buff, Fixed64 value) => new(ZBuffBehaviourEvents.Hint, buff, value);
}
