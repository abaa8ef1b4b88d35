using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>How far the pilots were before a battle, so that its result can show what they learnt.</summary>
public sealed class ZBattlePreResultData
{
    public readonly record struct Wingman(int Lv, int Exp);

    /// <summary>By the pilot's serial number.</summary>
    public readonly Dictionary<long, Wingman> Wingmans = [];

    public void Add(WingmanEntity pilot) => Wingmans[pilot.SerialNumber] = new Wingman(pilot.Lv, pilot.Exp);
}
