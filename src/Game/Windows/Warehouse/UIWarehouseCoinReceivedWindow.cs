/*
 * Shows received coins and, if an item was sold, its icon with the amounts before and after. The
 * caller passes the amounts to Assign, which doesn't look them up itself.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows received coins, and the number of the sold item before and after.</summary>
public sealed class UIWarehouseCoinReceivedWindow : UIGenericWindow
{
    [FromTemplate] private readonly SceneObject _goEmptySpaceRoot = null!;
    [FromTemplate] private readonly SceneObject _goItemInfoRoot = null!;
    [FromTemplate] private readonly UIImage _imageItemIcon = null!;
    [FromTemplate] private readonly UIText _textItemOldAmount = null!;
    [FromTemplate] private readonly UIText _textItemNewAmount = null!;
    [FromTemplate] private readonly UIText _textCoinReceived = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    /// <param name="itemDesignID">Number of the sold item; 0 for none.</param>
    public async Task Assign(long receivedCoin, long itemDesignID, long oldAmount, long newAmount)
    {
        _textCoinReceived.Text = NumberTexts.Grouped[receivedCoin];
        // Exactly one of the two roots is made active, so a second Assign doesn't keep the other
        // layout.
        _goEmptySpaceRoot.SetActive(itemDesignID == 0);
        _goItemInfoRoot.SetActive(itemDesignID != 0);
        // Number 0 has no item to look up, so the amounts and the icon are left alone in the
        // hidden root.
        if (itemDesignID == 0)
            return;
        _textItemOldAmount.Text = NumberTexts.Grouped[oldAmount];
        _textItemNewAmount.Text = NumberTexts.Grouped[newAmount];
        await ZUtility.SetCachedSprite(_imageItemIcon, ZContentManager.Assets.GetItem(itemDesignID).ImageAddr, false);
    }

    protected override void OnWindowAwake() => _btnConfirm.Click.Add(Close);
}
