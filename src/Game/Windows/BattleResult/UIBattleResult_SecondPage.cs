using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The second page: the pilots' experience and the rewards; after a race first the place.</summary>
public sealed class UIBattleResult_SecondPage : UIBattleResult_Pagination
{
    private const long Home = 810005201, FishedOut = 810005231, Land = 810005032;

    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _textContinue = null!;
    [FromTemplate] private readonly UIBattleResult_PilotExp _PilotExp = null!;
    [FromTemplate] private readonly UIBattleResult_Items _Items = null!;
    [FromTemplate] private readonly UIBattleResult_PVPReward _PVPRewards = null!;

    public void Assign(UIBattleResult_Context context)
    {
        // An endless run is over only when the aircraft is shot down.
        bool isLost = context.IsShotDown || context.Stage.GameMode == Design.GameMode.Unlimited;
        _title.Text = Texts.Get(isLost ? FishedOut : Home);
        _textContinue.Text = Texts.Get(isLost ? ZDefine.LOCALIZATION_GO_ON : Land);
        bool race = context.Stage.SubType == Design.StageSubType.Pvp;
        _Items.Object.SetActive(!race);
        _PVPRewards.Object.SetActive(race);
        _PilotExp.Object.SetActive(true);
        _PilotExp.Assign(context);
        (race ? _PVPRewards : _Items).Assign(context);
    }
}
