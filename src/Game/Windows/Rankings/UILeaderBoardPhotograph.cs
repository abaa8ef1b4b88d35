using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A player on the page of past winners, with the season or the place.</summary>
public sealed class UILeaderBoardPhotograph : UILeaderBoardRankingTesselItem
{
    [FromTemplate] private readonly UIText _textSeasonValue = null!;

    protected override void Show(ZLeaderBoardRankingGridItemData item)
    {
        base.Show(item);
        _textSeasonValue.Text = item.SeasonStr.Length > 0 ? item.SeasonStr : ZUtility.GetCurrentRankName(item.Info.Commission);
    }

    protected override AssetReferenceSprite FaceOf(ZHelmetContent helmet) => helmet.CardImageAddr;
}
