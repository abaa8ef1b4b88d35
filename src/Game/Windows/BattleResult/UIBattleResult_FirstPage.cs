using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The flight and its grades, the reputation, the player's experience.</summary>
public sealed class UIBattleResult_FirstPage : UIBattleResult_Pagination
{
    [FromTemplate] private readonly UIBattleResult_Summary _Summary = null!;
    [FromTemplate] private readonly UIBattleResult_Reputation _Reputation = null!;
    [FromTemplate] private readonly UIBattleResult_UserExp _Exp = null!;

    public void Assign(UIBattleResult_Context context)
    {
        _Summary.Assign(context);
        _Reputation.Assign(context);
        _Exp.Assign(context);
    }

    /// <summary>Escape goes on where a tap would. False when nothing covers the page.</summary>
    internal bool DismissCongratulation() => _Exp.DismissCongratulation();
}
