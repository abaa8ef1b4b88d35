namespace Zentor.Game.BattleView;

/// <summary>The bars of the display that show hit points.</summary>
public enum ZBattleHPLinkType
{
    Player = 0,
    Boss = 1,
    Pilot1 = 2,
    Pilot2 = 3,
}
