/*
 * Selects a carousel's axis; the numeric value serves as axis index.
 */
namespace Zentor.Game.Ui;

public enum ScrollDir
{
    Horizontal,
    Vertical,
}
