namespace Zentor.Battle;

/// <summary>A facing in quarter turns, counter-clockwise. Facings add modulo 4.</summary>
public enum ZDirection
{
    Top = 0,
    Left = 1,
    Bottom = 2,
    Right = 3,
}
