/*
 * Tells the selector whether to draw; Constant is zero, so a default VarientValue is a constant.
 */
namespace Zentor.Battle;

public enum VarientValueTypes
{
    Constant = 0,
    Range = 1,
}
