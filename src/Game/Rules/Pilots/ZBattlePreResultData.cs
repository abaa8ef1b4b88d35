using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>The pilots' levels before a battle, so that the result can show the difference.</summary>
public sealed class ZBattlePreResultData
{
    public readonly record struct Wingman(int Lv, int Exp);

    /// <summary>By the pilot's entity number.</summary>
    public readonly Dictionary<long, Wingman> Wingmans = [];

    public void Add(WingmanEntity pilot) => Wingmans[pilot.SerialNumber] = new Wingman(pilot.Lv, pilot.Exp);
}
