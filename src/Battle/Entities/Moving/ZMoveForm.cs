/*
 * Names two forms of movement; a renewed ZMove starts as Line.
 */
namespace Zentor.Battle;

public enum ZMoveForm
{
    Line = 0,
    Arc = 1,
}
