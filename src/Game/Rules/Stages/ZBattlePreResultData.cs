using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>The fleet's pilots before their battle, so that its result can show what they learned.</summary>
public sealed class ZBattlePreResultData
{
    public readonly record struct Wingman(int Lv, int Exp);

    /// <summary>By the pilot's object number.</summary>
    public Dictionary<long, Wingman> Wingmans { get; } = [];

    public void Add(WingmanEntity wingman) => Wingmans[wingman.SerialNumber] = new Wingman((int)wingman.Lv, (int)wingman.Exp);
}
