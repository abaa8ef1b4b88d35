/*
 * Tells kinds of package apart; None is 0, so an unset field holds it.
 */
namespace Zentor.Game.App;

public enum UIPackageType
{
    None,
    Normal,
    Level,
    Commission,
    Bar,
}
