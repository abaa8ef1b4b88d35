/*
 * Fills a purchase dialog from a shop item and the pass's track, then buys that item when the
 * player confirms. Assign stores the shop, the item, its cost and the season's number, and the
 * later steps rely on them, so it has to run first. ShowPrice redraws the price whenever resources
 * change. Confirm compares the stored season with the present one, checks the balance, and only
 * then asks the server. The callback from SetOnClickAction runs after a successful purchase, once
 * the window has closed.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before the pass is bought, and shows the rewards that it unlocks at once.</summary>
public sealed class UIElitePassBuyConfirmWindow : UIGenericWindow
{
    /// <summary>Number of icons that fit into the row in full size.</summary>
    private const int Fitting = 5;

    private const long
        AtOnce = 810021010,
        First = 810021011,
        More = 810021012,
        TooLate = 810021013,
        Great = 810021081,
        BuyPass = ZDefine.LOCALIZATION_BUY_PASS,
        BuyPackage = 810021005;

    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _great = null!;
    [FromTemplate] private readonly UIText _description = null!;
    [FromTemplate] private readonly UIImage _picture = null!;
    [FromTemplate] private readonly SceneObject _time = null!;
    [FromTemplate] private readonly Countdown _timeLeft = null!;
    [FromTemplate] private readonly UIText _atOnce = null!;
    [FromTemplate] private readonly RectTransform _row = null!;
    [FromTemplate] private readonly UIRewardItem[] _rewards = null!;
    [FromTemplate] private readonly UIText _more = null!;

    /// <summary>Warning when the season ends soon.</summary>
    [FromTemplate] private readonly UIText _tooLate = null!;

    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;
    [FromTemplate] private readonly UIText _buy = null!;
    [FromTemplate] private readonly UIText _price = null!;

    /// <summary>
    /// Set together in Assign. The cost is 0 when the shop item isn't in the design data.
    /// </summary>
    private long _shop, _item, _cost;
    private long? _term; // the season for which the rewards are shown; null for a pass without seasons
    private Action? _onClickAction;

    /// <summary>
    /// Compares season numbers, not times. Without a season then and now, null equals null and
    /// nothing is over; a season that ended without a successor gives null against a number, which
    /// counts as over.
    /// </summary>
    private bool IsOver => ZUtility.GetPassTerm(_shop)?.Number != _term;

    public void Assign(long shopID, long shopItemID, PassTrack track)
    {
        _shop = shopID;
        _item = shopItemID;
        _cost = ZentorDocument.Instance!.ShopItem.GetValueOrDefault(shopItemID) is { } offer
            ? ZUtility.GetGiveRequiredItemAmount(offer.GiveID, out _) : 0;
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(shopID);
        long[] gives = ZContentManager.Assets.GetElitePassSetting(track.Pass.PassID).ItemDescList;
        // The pattern looks only at the last row and doesn't match an empty track. The length
        // check comes first because cutting off the first entry of an empty array would throw.
        if (gives.Length > 0 && track.Rows is [.., { Pay.IsSecond: true }])
            gives = gives[1..]; // the first one names the last level's reward
        _title.Text = content.Name;
        _description.Text = gives.Length == 0 ? content.Description : string.Join(" · ", gives.Select(LocalizationManager.Get));
        if (track.Rows.LastOrDefault(row => row.IsFocusReward) is { } great)
        {
            _great.Text = LocalizationManager.Format(Great, great.UnlockLevel, ShopGoods.Tell(great.Pay.ItemID, great.Pay.Count));
            ZUtility.SetImageAsync(_picture, great.Pay.ItemID).Forget();
        }

        Design.Terms.Term? season = ZUtility.GetPassTerm(shopID);
        _term = season?.Number;
        _time.SetActive(season != null);
        // The countdown takes the time left, so the server's present time is subtracted from the
        // season's end.
        if (season is { } term)
            _timeLeft.Begin(term.Ends - ZDayChangedNotifier.GetCurrentServerTimeStamp(),
                LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_END));

        // The pass's rewards up to the current level, added up by item. If there are none, the first one to come.
        UIElitePassItem[] paid = [.. track.Rows.Where(row => row.Pay.ItemID > 0)],
            ready = [.. paid.TakeWhile(row => row.Index <= track.Pass.TopIndex)],
            shown = ready.Length > 0 ? ready : [.. paid.Take(1)];
        (long ID, int Count)[] things = [.. shown.GroupBy(row => row.Pay.ItemID)
            .Select(same => (same.Key, same.Sum(row => row.Pay.Count)))];
        // TopIndex counts from 0 like the rows, so it picks the row of the current level directly,
        // and that row's UnlockLevel is the number to show.
        _atOnce.Text = ready.Length > 0
            ? LocalizationManager.Format(AtOnce, track.Rows.ElementAtOrDefault(track.Pass.TopIndex)?.UnlockLevel ?? 0)
            : LocalizationManager.Format(First, shown.FirstOrDefault()?.UnlockLevel ?? 0);
        // Cells beyond the items get ID 0 and an empty text, so that they don't keep rewards from
        // an earlier Assign.
        for (int i = 0; i < _rewards.Length; i++)
            _rewards[i].Assign(i < things.Length ? things[i].ID : 0, i < things.Length ? $"{things[i].Count}" : "");
        // Shrinks the row evenly once it has more than five items: 4 items stay at 1, 10 items
        // give 0.5. The cast keeps the division from dropping the fraction.
        _row.LocalScale = new Vector3(Math.Min(1, (float)Fitting / Math.Max(things.Length, 1)));
        // Counts rows, not merged items. With paid rewards at indexes 0, 2 and 5 and a TopIndex of
        // 2, two are shown and one is ahead, even if both shown are the same item in one cell.
        int ahead = paid.Length - shown.Length;
        _more.Text = LocalizationManager.Format(More, ahead);
        _more.Object.SetActive(ahead > 0);
        // Without a season every level counts as reachable, which keeps the warning hidden.
        int reach = season is { } running ? ZUtility.GetReachableSeasonLevel(running.Ends) : track.Rows.Count;
        _tooLate.Object.SetActive(reach < track.Rows.Count);
        _tooLate.Text = LocalizationManager.Format(TooLate, reach, track.Rows.Count);
        _buy.Text = LocalizationManager.Get(season != null ? BuyPass : BuyPackage);
        ShowPrice();
    }

    /// <param name="bought">Called when the pass was bought and the window has closed.</param>
    public void SetOnClickAction(Action bought) => _onClickAction = bought;

    protected override void OnWindowAwake()
    {
        _ButtonConfirm.Click.AddOnce(Confirm);
        this.Listen(EGameEvent.RESOURCE_CHANGED, ShowPrice);
        this.Listen(EGameEvent.DAY_CHANGED, () =>
        {
            // A new day alone doesn't matter; the window closes only if the season's number
            // changed with it.
            if (IsRunning && IsOver)
                Close().Forget();
        });
    }

    protected override void OnClosed() => _onClickAction = null;

    private void ShowPrice() => ZUtility.ShowCost(_price, _cost, ShopGoods.CanPay(ZDefine.ITEM_STONE, _cost));

    private async Task Confirm()
    {
        if (IsOver)
        {
            await Close(); // the new season's pass has none of the rewards yet that are promised at once
            return;
        }

        // Too few stones lead to the mall window, and this dialog stays open, so the player can
        // confirm again afterwards.
        if (!ShopGoods.CanPay(ZDefine.ITEM_STONE, _cost))
        {
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false, _cost);
            return;
        }

        // A failed purchase leaves the window open and the callback uncalled.
        if (!await ZUtility.ServerBuyShopItem(_shop, _item, null, null))
            return;
        // Copied before closing, because OnClosed sets the field to null.
        Action? bought = _onClickAction;
        await Close();
        bought?.Invoke();
    }
}
