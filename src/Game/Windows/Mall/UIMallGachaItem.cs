/*
 * Shows one gacha and starts its draws: free, paid or for a film, single or ten at once. Assign
 * stores the data and sets what stays the same; Refresh draws the rest and runs again when
 * resources or item entities change and when a countdown ends. Free and film draws go straight to
 * _onClickAction, while paid ones pass through Ask, which checks the balance and opens the
 * confirmation. PriceOf is used for both display and payment, so the two agree on the price row.
 */
using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>One kind of draw: its name, the player's tickets, and the prices for one and ten. Some draws are free each day.</summary>
public sealed class UIMallGachaItem : Component
{
    private const int BargainID = ZDefine.LOCALIZATION_MALL_PURCHASE_FOR_FREE, FilmPays = 810006048;
    private const float SlideSeconds = 0.22f, SlideLength = 70;

    [FromTemplate] private readonly CanvasGroup _group = null!;
    [FromTemplate] private readonly UIArtwork _artwork = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly SceneObject _goPeriod = null!;
    [FromTemplate] private readonly Countdown _textPeriod = null!;
    [FromTemplate] private readonly SceneObject _goOwned = null!;
    [FromTemplate] private readonly UIImage _imageOwned = null!;
    [FromTemplate] private readonly UIText _textOwnedName = null!;
    [FromTemplate] private readonly UIText _textOwned = null!;
    [FromTemplate] private readonly UIButton _btnInfo = null!;
    [FromTemplate] private readonly SceneObject _goTip = null!;
    [FromTemplate] private readonly UIText _textTipTitle = null!;
    [FromTemplate] private readonly UIText _textTipContent = null!;
    /// <summary>Buttons for one draw, and for ten.</summary>
    [FromTemplate] private readonly ParcelButton _single = null!;
    [FromTemplate] private readonly ParcelButton _multi = null!;

    /// <summary>Button for a draw that costs a short film.</summary>
    [FromTemplate] private readonly UIButton _btnAD = null!;
    [FromTemplate] private readonly Countdown _textADFree = null!;

    [FromTemplate] private readonly UIHighlight _uiHighLightSingleFree = null!;
    [FromTemplate] private readonly UIHighlight _uiHighLightMultiFree = null!;
    [FromTemplate] private readonly UIHighlight _uiHighLightADFree = null!;

    /// <summary>
    /// Position of the item at rest, noted at the first ComeIn. It is kept because a later call can
    /// come in the middle of a slide, when the current position would be wrong.
    /// </summary>
    private Vector2? _rest;
    private UIMallWindow.GachaData? _gData;
    private Action<long, EGachaType>? _onClickAction;

    /// <summary>Shows the details of an aircraft that a draw can give.</summary>
    public static void ShowAircraftInfo(ZAircraftData aircraftData) =>
        ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(aircraftData, 0));

    public void SetOnClickAction(Action<long, EGachaType> action) => _onClickAction = action;

    public void Assign(UIMallWindow.ShopData sData, UIMallWindow.GachaData gData)
    {
        _gData = gData;
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(gData.DesignID);
        _textTitle.Text = content.Name;
        _textDesc.Text = content.Description;
        // The artwork for first draws needs two things: no entity for this gacha yet, and an asset
        // that is set. Otherwise the normal one is shown.
        _artwork.Show(gData.Entity == null && content.GachaFirstDrawPrefabAddr.AssetGUID.Length > 0
            ? content.GachaFirstDrawPrefabAddr
            : content.GachaPrefabAddr);
        _uiHighLightSingleFree.Assign(ZHighlight.Key(ZHighlight_Shop_Gacha_Free.NODE_KEY_SHOP_GACHAPON_SINGLE_FREE, gData.DesignID));
        _uiHighLightMultiFree.Assign(ZHighlight.Key(ZHighlight_Shop_Gacha_Free.NODE_KEY_SHOP_GACHAPON_MULTI_FREE, gData.DesignID));
        _uiHighLightADFree.Assign(ZHighlight.Key(ZHighlight_Shop_Gacha_Free.NODE_KEY_SHOP_GACHAPON_AD, gData.DesignID));
        long left = sData.GetRemainedSecond();
        _goPeriod.SetActive(left > 0);
        if (left > 0)
            _textPeriod.Begin(left);
        Refresh();
    }

    /// <summary>Lets the parcel appear from below for the next kind, and from above for the previous one.</summary>
    public void ComeIn(int direction)
    {
        // Must be read before the item is moved below. With a SlideLength of 70, direction 1
        // starts 70 under the resting place and -1 starts 70 above it.
        _rest ??= Rect.AnchoredPosition;
        // Stops an earlier slide first, or it would go on writing position and alpha against the
        // new one.
        Tween.KillAll(this);
        Rect.AnchoredPosition = _rest.Value - new Vector2(0, SlideLength * direction);
        _group.Alpha = 0;
        Rect.MoveTo(_rest.Value, SlideSeconds).Unscaled();
        _group.FadeTo(1, SlideSeconds).Unscaled();
    }

    protected override void OnCreated()
    {
        _btnInfo.Click.Add(() => ZUtility.Open<UIMallGachaProbabilityWindow>(window => window.Assign(_gData!.DesignID, _textTitle.Text)));
        _btnAD.Click.Add(() => _onClickAction?.Invoke(_gData!.DesignID, EGachaType.EGachaType_AD));
        // The first action is for a free draw, the second for a paid one. Both read _gData at the
        // tap, so the price belongs to the gacha and the draw count of that moment and this setup
        // needn't be repeated in Assign.
        _single.SetOnClickAction(
            () => _onClickAction?.Invoke(_gData!.DesignID, EGachaType.EGachaType_Free),
            () => Ask(PriceOf(_gData!.Design.GeneralSetting, _gData.Entity?.GeneralCount), EGachaType.EGachaType_General));
        _multi.SetOnClickAction(
            () => _onClickAction?.Invoke(_gData!.DesignID, EGachaType.EGachaType_NFree),
            () => Ask(PriceOf(_gData!.Design.NGeneralSetting, _gData.Entity?.NGeneralCount), EGachaType.EGachaType_NGeneral));
        this.Listen(EGameEvent.RESOURCE_CHANGED, Refresh);
        this.Listen(EGameEvent.ITEM_ENTITY_CHANGED, Refresh);
    }

    /// <summary>Row of the price for the next paid draw. The first ones may cost less.</summary>
    private static long PriceOf(Design.GachaSetting? setting, int? drawn) =>
        setting?.FirstDraw.FirstOrDefault(first => first.N == (drawn ?? 0) + 1)?.GID is > 0 and var special ? special
            : setting?.GeneralDraw ?? 0;

    /// <summary>True when the next paid draw has a price of its own.</summary>
    private static bool IsFirst(Design.GachaSetting? setting, int? drawn) =>
        setting != null && PriceOf(setting, drawn) != setting.GeneralDraw;

    /// <summary>Number of draws for one payment.</summary>
    private static int ParcelsIn(long give) =>
        (int)Math.Max(1, ZentorDocument.Instance!.Give.GetValueOrDefault(give)?.GiveType.Sum(type => type.KT?.NM?.Value ?? 1) ?? 1);

    /// <summary>Text for a discount: "Open 9, get 1 free", or "80% of price". Empty for none.</summary>
    private static string OfferOf(double discount, Design.NTimeM? more) =>
        more is { N: > 0 } ? LocalizationManager.Format(BargainID, more.N, more.M)
        : discount > 0 ? ShopGoods.DiscountText(discount) : "";

    private void Refresh()
    {
        // The events are subscribed in OnCreated, so one can arrive before Assign has set the
        // data.
        if (_gData is not { Design: { } row } gacha)
            return;
        GachaEntity? drawn = gacha.Entity;
        // Without an entity the counts are 0, as for a player who has not drawn. PriceOf then
        // looks for a first-draw row with N = 1; after 2 paid draws it looks for N = 3. If there
        // is none, or its GID isn't above 0, the general price applies, and a missing setting
        // gives 0.
        _single.Show(new FreeParcels(row.FreeCycle, drawn?.FreeCount ?? 0, drawn?.FreeCD ?? 0),
            PriceOf(row.GeneralSetting, drawn?.GeneralCount), Refresh);
        _multi.Show(new FreeParcels(row.NFreeCycle, drawn?.NFreeCount ?? 0, drawn?.NFreeCD ?? 0),
            PriceOf(row.NGeneralSetting, drawn?.NGeneralCount), Refresh);
        ShowFilm(new FreeParcels(row.ADFreeCycle, drawn?.ADFreeCount ?? 0, drawn?.ADFreeCD ?? 0));
        ShowOwned(row);
        ShowTip(row, drawn);
    }

    /// <summary>
    /// Has three states. Without free film draws the button is hidden; with one ready it can be
    /// tapped if a film is available; in between it is shown but locked, and the countdown calls
    /// Refresh when the next one is due.
    /// </summary>
    private void ShowFilm(FreeParcels free)
    {
        _btnAD.Object.SetActive(free.AreThere);
        _btnAD.Interactable = free.IsNow && OrreryAdsHelper.IsRewardedVideoAdAvailable();
        // Stopped before the text is written, because a countdown still running would write over
        // it.
        _textADFree.Stop();
        if (free.IsNow)
            _textADFree.Get<UIText>()!.Text = free.Left > 1
                ? LocalizationManager.Format(FreeParcels.TodayID, free.Left)
                : LocalizationManager.Get(FilmPays);
        else if (free.AreThere)
            free.CountDown(_textADFree, Refresh);
    }

    /// <summary>Shows how many of the tickets for these draws the player has. Money stands at the top of the screen.</summary>
    private void ShowOwned(Design.Gacha row)
    {
        // Candidates are the first-draw prices of the single setting, then its general price, then
        // the same for ten. Settings that are missing fall out through OfType.
        IEnumerable<long> prices = new[] { row.GeneralSetting, row.NGeneralSetting }.OfType<Design.GachaSetting>()
            .SelectMany(setting => setting.FirstDraw.Select(first => first.GID).Append(setting.GeneralDraw));
        // The first item that isn't money wins, so a ticket is found even if some prices are in
        // coins or stones. Item 0 means that a price names no item; if nothing is left, the whole
        // display is hidden.
        long slip = prices.Select(ItemOf).FirstOrDefault(item => item != 0 && !ShopGoods.IsMoney(item));
        _goOwned.SetActive(slip != 0);
        if (slip == 0)
            return;
        ZUtility.SetImageAsync(_imageOwned, slip).Forget();
        _textOwnedName.Text = ShopGoods.NameOf(slip);
        _textOwned.Text = NumberTexts.Grouped[ZItemManager.Instance!.GetOwnedItemCount(slip)];
    }

    private static long ItemOf(long give)
    {
        // Only the out parameter is wanted here; the amount is dropped.
        ZUtility.GetGiveRequiredItemAmount(give, out long item);
        return item;
    }

    private void ShowTip(Design.Gacha row, GachaEntity? drawn)
    {
        Design.GachaSetting? one = row.GeneralSetting, ten = row.NGeneralSetting;
        // True only if the special price row differs from the general one. It also implies that
        // the setting exists, which the branch below relies on with one!.
        bool isFirst = IsFirst(one, drawn?.GeneralCount);
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(_gData!.DesignID);
        // Ordered by rank, since the first text that isn't empty is shown. A special single draw
        // tries its title and then its offer; otherwise the special ten draw comes before the
        // general offers for ten and for one. Within OfferOf an N of 9 with an M of 1 beats a
        // discount, and a discount of 0.2 passes 80 to pay and 20 saved.
        string[] offers = isFirst
            ? [content.GachaFirstDrawTitle, OfferOf(one!.FDD, one.FEG)]
            : [IsFirst(ten, drawn?.NGeneralCount) ? OfferOf(ten!.FDD, ten.FEG) : "",
                OfferOf(ten?.GDD ?? 0, ten?.GEG), OfferOf(one?.GDD ?? 0, one?.GEG)];
        // Find returns null when no text is left; the empty title then hides the tip at the end.
        _textTipTitle.Text = Array.Find(offers, offer => offer.Length > 0) ?? "";
        _textTipContent.Text = isFirst ? content.GachaFirstDrawContent : "";
        _textTipContent.Object.SetActive(_textTipContent.Text.Length > 0);
        _goTip.SetActive(_textTipTitle.Text.Length > 0);
    }

    private void Ask(long give, EGachaType type)
    {
        // Kept in a local, so that the confirmation still draws from this gacha if the item is
        // given another one while the window is open.
        long gacha = _gData!.DesignID, amount = ZUtility.GetGiveRequiredItemAmount(give, out long item);
        // With too little of the item, a window for getting it opens instead of the confirmation.
        // This check keeps the balance shown there from being negative.
        if (!ShopGoods.CanPay(item, amount))
            ZUtility.ShowMallGeneralContentWindow(item, false, amount);
        else
            ZUtility.Open<UIMallGachaConfirmWindow>(window =>
            {
                ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(gacha);
                window.Assign(item, amount, content.GachaConfirmCostTitle, content.GachaConfirmCostContent);
                // ParcelsIn adds up the amounts in the price row: a single entry of 10 gives 10
                // parcels, and an entry without an amount counts as 1. A missing row or a sum
                // below 1 also gives 1.
                window.ShowParcels(gacha, ParcelsIn(give));
                // Reaches the page's action only after the player confirms. The type tells it
                // whether one or ten are drawn.
                window.SetConfirmAction(() => _onClickAction?.Invoke(gacha, type));
            });
    }
}
