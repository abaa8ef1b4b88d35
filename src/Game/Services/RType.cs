namespace Zentor.Game.Services;

/// <summary>What a reward is.</summary>
public enum RType
{
    Coin,
    Item,
    Wingman,
    Airplane,
}
