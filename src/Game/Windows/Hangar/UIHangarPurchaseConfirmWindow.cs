/*
 * Chooses the texts of a purchase question by what is paid: coins or stones mean buying, any other
 * item means building. Assign hands the picture, price and balance to the base window, which draws
 * them and later runs the confirm action.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before an aircraft is bought or built.</summary>
public sealed class UIHangarPurchaseConfirmWindow : UIHangarQuestionWindow
{
    private const int BuyQuestion = 810210010, BuildQuestion = 810210011, Buy = 810001011, Build = 810210007, Waits = 810210027;

    /// <summary>Hint that the chapter for this aircraft is still locked.</summary>
    [FromTemplate] private readonly UIText _wait = null!;

    public void Assign(long costItemID, long costAmount, long ownedAmount, ZAircraftData aircraft)
    {
        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraft.DesignID);
        bool isBought = costItemID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE;
        SetAction(isBought ? Buy : Build);
        Ask(content.FullImageAddr, isBought ? BuyQuestion : BuildQuestion, [content.Name], costItemID, costAmount, ownedAmount);
        int chapter = ZUtility.GetFirstChapter(aircraft.Design.Tier);
        // The hint only informs: a closed chapter doesn't disable the confirm button here.
        _wait.Object.SetActive(!ZUtility.IsChapterOpen(chapter));
        _wait.Text = LocalizationManager.Format(Waits, chapter);
    }
}
