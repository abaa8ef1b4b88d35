namespace Zentor.Game.Services;

/// <summary>Kind of a reward.</summary>
public enum RType
{
    Coin,
    Item,
    Wingman,
    Airplane,
}
