using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The first page: stage and grades, score, and the player's experience.</summary>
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

    internal override void Hurry()
    {
        base.Hurry();
        _Exp.Hurry();
    }

    /// <summary>Closes the congratulation for a new level, if one is open. False when there is none.</summary>
    internal bool DismissCongratulation() => _Exp.DismissCongratulation();
}
