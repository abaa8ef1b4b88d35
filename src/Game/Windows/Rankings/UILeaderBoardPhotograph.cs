using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A player on the page of past winners, with the season or the place.</summary>
public sealed class UILeaderBoardPhotograph : UILeaderBoardRankingTesselItem
{
    [FromTemplate] private readonly UIText _textSeasonValue = null!;
    [FromTemplate] private readonly UIText _textScore = null!;
    [FromTemplate] private readonly UIImage _imageCommission = null!;

    /// <summary>Gold behind the name of a player with the pass. The name itself is dark, as it stands on paper.</summary>
    [FromTemplate] private readonly SceneObject _goGoldNameEffect = null!;

    protected override void Show(ZLeaderBoardRankingGridItemData item)
    {
        base.Show(item);
        _textSeasonValue.Text = item.SeasonStr.Length > 0 ? item.SeasonStr : ZUtility.GetCurrentRankName(item.Info.Commission);
        _textScore.Text = NumberTexts.Grouped[item.Info.score];
        _goGoldNameEffect.SetActive(item.Info.IsElitePassUser);
        Show(_imageCommission, ZContentManager.Assets.GetCommission(item.Info.Commission).ImageAddr);
    }

    protected override AssetReferenceSprite FaceOf(ZHelmetContent helmet) => helmet.CardImageAddr;
}
