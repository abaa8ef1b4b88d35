/*
 * Fills the promotion show from one account: the name, then the rank's name and picture, both
 * looked up by its commission. The picture loads without being waited for, so Prepare may run
 * before it has arrived.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The new shoulder board is buttoned on.</summary>
public sealed class UICommissionPromotionWindow : UIShowWindow
{
    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate] private readonly UIText _textPositionName = null!;
    [FromTemplate] private readonly UIImage _imageRank = null!;

    public void Assign(Account promoted)
    {
        _textPlayerName.Text = promoted.PlayerName;
        _textPositionName.Text = ZUtility.GetCurrentRankName(promoted.Commission);
        ZUtility.SetCachedSprite(_imageRank, ZContentManager.Assets.GetCommission(promoted.Commission).ImageAddr, false).Forget();
        Prepare();
    }
}
