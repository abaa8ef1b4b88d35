/*
 * Fills the question with the names of the skin and of its aircraft, and leaves the button's label
 * to the template, since it doesn't call SetAction.
 */
using Zentor.Game.App;

namespace Zentor.Game.Windows;

/// <summary>Asks before a skin is bought.</summary>
public sealed class UIHangarSkinPurchaseConfirmWindow : UIHangarQuestionWindow
{
    private const int BuyQuestion = 810210015;

    public void Assign(long costItemID, long costAmount, long ownedAmount, ZAircraftSkinGridItemData aData)
    {
        ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(aData.SkinID);
        Ask(content.FullImageAddr, BuyQuestion,
            [content.Name, ZContentManager.Assets.GetAircraft(aData.Data!.DesignID).Name], costItemID, costAmount, ownedAmount);
    }
}
