using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Asks once more before an aircraft is bought or built.</summary>
public sealed class UIHangarPurchaseConfirmWindow : UIHangarQuestionWindow
{
    private const int BuyQuestion = 810210010, BuildQuestion = 810210011, Buy = 810001011, Build = 810210007;

    public void Assign(long costItemID, long costAmount, long ownedAmount, ZAircraftData aircraft)
    {
        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraft.DesignID);
        bool isBought = costItemID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE;
        SetAction(isBought ? Buy : Build);
        Ask(content.FullImageAddr, isBought ? BuyQuestion : BuildQuestion, [content.Name], costItemID, costAmount, ownedAmount);
    }
}
