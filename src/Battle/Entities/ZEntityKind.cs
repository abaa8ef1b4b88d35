/*
 * Sorts entities by the kind of design row behind them; ZEntityIdentifier.FromDesign itself yields
 * only None and Unit.
 */
namespace Zentor.Battle;

public enum ZEntityKind
{
    None = 0,
    Unit = 1,
    Aircraft = 2,
    Projectile = 3,
}
