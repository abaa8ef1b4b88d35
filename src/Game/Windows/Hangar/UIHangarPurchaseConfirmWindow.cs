using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks once more before an aircraft is bought or built.</summary>
public sealed class UIHangarPurchaseConfirmWindow : UIGenericWindow
{
    private const int BuyQuestion = 810210010, BuildQuestion = 810210011;

    [FromTemplate] private readonly UIImage _imageAircraft = null!;
    [FromTemplate] private readonly UIText _question = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIText _textRequiredItem = null!;
    [FromTemplate] private readonly UIText _textOwnedItem = null!;

    private Action? _confirmOnClickAction;

    public void Assign(long costItemID, long costAmount, long ownedAmount, ZAircraftData aircraft)
    {
        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraft.DesignID);
        ZUtility.SetCachedSprite(_imageAircraft, content.FullImageAddr, false).Forget();
        bool isBought = costItemID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE;
        _question.Text = string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(isBought ? BuyQuestion : BuildQuestion), content.Name);
        ZUtility.SetImageAsync(_imageRequiredItem, costItemID).Forget();
        _textRequiredItem.Text = costAmount.ToString("N0", CultureInfo.InvariantCulture);
        _textOwnedItem.Text = ownedAmount.ToString("N0", CultureInfo.InvariantCulture);
    }

    public void SetConfirmAction(Action? action) => _confirmOnClickAction = action;

    [BoundInTemplate]
    public Task ButtonConfirmOnClick()
    {
        Action? action = _confirmOnClickAction;
        _confirmOnClickAction = null;
        action?.Invoke();
        return Close();
    }
}
