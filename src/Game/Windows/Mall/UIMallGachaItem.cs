using System.Globalization;
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The counter for one kind of parcel: its name, the slips in hand, and what opening one or ten costs. Some are free today.</summary>
public sealed class UIMallGachaItem : Component
{
    private const int FreeID = 800800105, FreeInID = 800800106, FreeTodayID = 800800115, FreeApartID = 810006042, BargainID = 800800150;
    private const float SlideSeconds = 0.22f, SlideLength = 70;

    [FromTemplate] private readonly CanvasGroup _group = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly SceneObject _goPeriod = null!;
    [FromTemplate] private readonly Countdown _textPeriod = null!;
    [FromTemplate] private readonly UIImage _imageOwned = null!;
    [FromTemplate] private readonly UIText _textOwnedName = null!;
    [FromTemplate] private readonly UIText _textOwned = null!;
    [FromTemplate] private readonly UIButton _btnInfo = null!;
    [FromTemplate] private readonly SceneObject _goTip = null!;
    [FromTemplate] private readonly UIText _textTipTitle = null!;
    [FromTemplate] private readonly UIText _textTipContent = null!;
    [FromTemplate] private readonly UIButton _btnSingleFree = null!;
    [FromTemplate] private readonly UIText _textSingleFreeCount = null!;
    [FromTemplate] private readonly UIButton _btnSingle = null!;
    [FromTemplate] private readonly UIText _textSingleCost = null!;
    [FromTemplate] private readonly UIImage _imageSingleCostIcon = null!;
    [FromTemplate] private readonly Countdown _textSingleFreeCD = null!;
    [FromTemplate] private readonly UIButton _btnAD = null!;
    [FromTemplate] private readonly UIText _textADFreeCount = null!;
    [FromTemplate] private readonly UIButton _btnMulti = null!;
    [FromTemplate] private readonly UIText _textMultiCost = null!;
    [FromTemplate] private readonly UIImage _imageMultiCostIcon = null!;

    private Colour _singleColour, _multiColour;
    private Vector2? _rest;
    private UIMallWindow.GachaData? _gData;
    private Action<long, EGachaType>? _onClickAction;

    public void SetOnClickAction(Action<long, EGachaType> action) => _onClickAction = action;

    public void Assign(UIMallWindow.ShopData sData, UIMallWindow.GachaData gData)
    {
        _gData = gData;
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(gData.DesignID);
        (_textTitle.Text, _textDesc.Text) = (content.Name, content.Description);
        long left = sData.GetRemainedSecond();
        _goPeriod.SetActive(left > 0);
        if (left > 0)
            _textPeriod.Begin(left);
        Refresh();
    }

    /// <summary>From below for the next kind, from above for the one before.</summary>
    public void ComeIn(int direction)
    {
        _rest ??= Rect.AnchoredPosition;
        Tween.KillAll(this);
        Rect.AnchoredPosition = _rest.Value - new Vector2(0, SlideLength * direction);
        _group.Alpha = 0;
        Rect.MoveTo(_rest.Value, SlideSeconds).Unscaled();
        _group.FadeTo(1, SlideSeconds).Unscaled();
    }

    protected override void OnCreated()
    {
        (_singleColour, _multiColour) = (_textSingleCost.Colour, _textMultiCost.Colour);
        _btnInfo.Click.Add(() => ZUtility.Open<UIMallGachaProbabilityWindow>(window => window.Assign(_gData!.DesignID, _textTitle.Text)));
        _btnSingleFree.Click.Add(() => _onClickAction?.Invoke(_gData!.DesignID, EGachaType.EGachaType_Free));
        _btnAD.Click.Add(() => _onClickAction?.Invoke(_gData!.DesignID, EGachaType.EGachaType_AD));
        _btnSingle.Click.Add(() => Ask(PriceOf(_gData!.Design.GeneralSetting, _gData.Entity?.GeneralCount), 1, EGachaType.EGachaType_General));
        _btnMulti.Click.Add(() => Ask(PriceOf(_gData!.Design.NGeneralSetting, _gData.Entity?.NGeneralCount), 10, EGachaType.EGachaType_NGeneral));
        this.Listen(EGameEvent.RESOURCE_CHANGED, Refresh);
        this.Listen(EGameEvent.ITEM_ENTITY_CHANGED, Refresh);
    }

    /// <summary>The give row of the next paid draw: the first ones may cost less.</summary>
    private static long PriceOf(Design.GachaSetting? setting, int? drawn) =>
        setting?.FirstDraw.FirstOrDefault(first => first.N == (drawn ?? 0) + 1)?.GID is > 0 and var special ? special : setting?.GeneralDraw ?? 0;

    private static string Number(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Whoever is short of it also reads how much is there: "2 / 9".</summary>
    private static void ShowPrice(long give, UIText text, UIImage icon, Colour colour)
    {
        long amount = ZUtility.GetGiveRequiredItemAmount(give, out long item);
        bool canPay = ShopGoods.CanPay(item, amount);
        text.Text = canPay ? Number(amount) : $"{Number(ZItemManager.Instance!.GetOwnedItemCount(item))} / {Number(amount)}";
        text.Colour = canPay ? colour : ShopGoods.Short;
        ZUtility.SetImageAsync(icon, item).Forget();
    }

    private void Refresh()
    {
        if (_gData is not { Design: { GeneralSetting: { } single } row } gacha)
            return;
        long next = PriceOf(single, gacha.Entity?.GeneralCount);
        ShowPrice(next, _textSingleCost, _imageSingleCostIcon, _singleColour);
        _btnMulti.Object.SetActive(row.NGeneralSetting != null);
        if (row.NGeneralSetting != null)
            ShowPrice(PriceOf(row.NGeneralSetting, gacha.Entity?.NGeneralCount), _textMultiCost, _imageMultiCostIcon, _multiColour);

        ZUtility.GetGiveRequiredItemAmount(single.GeneralDraw, out long slip);
        ZUtility.SetImageAsync(_imageOwned, slip).Forget();
        _textOwnedName.Text = ShopGoods.NameOf(slip);
        _textOwned.Text = Number(ZItemManager.Instance!.GetOwnedItemCount(slip));
        ShowFree(row.FreeCycle, gacha.Entity);
        long films = (row.ADFreeCycle?.Number ?? 0) - (gacha.Entity?.ADFreeCount ?? 0);
        _btnAD.Object.SetActive(films > 0 && (gacha.Entity?.ADFreeCD ?? 0) <= UIMallWindow.ShopData.Now);
        _textADFreeCount.Text = string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(FreeTodayID), films);

        bool isFirst = next != single.GeneralDraw;
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(gacha.DesignID);
        _goTip.SetActive(isFirst || row.NGeneralSetting?.GEG != null);
        _textTipTitle.Text = isFirst ? content.GachaFirstDrawTitle
            : string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(BargainID), row.NGeneralSetting?.GEG?.N, row.NGeneralSetting?.GEG?.M);
        _textTipContent.Text = isFirst ? content.GachaFirstDrawContent : "";
    }

    private void ShowFree(Design.FreeGacha? cycle, GachaEntity? entity)
    {
        long left = cycle == null ? 0 : cycle.Number - (entity?.FreeCount ?? 0), wait = (entity?.FreeCD ?? 0) - UIMallWindow.ShopData.Now;
        bool isFree = left > 0 && wait <= 0;
        _btnSingleFree.Object.SetActive(isFree);
        _btnSingle.Object.SetActive(!isFree);
        bool isSpread = left > 1 && cycle is { Interval: > 0 };
        _textSingleFreeCount.Text = string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(isSpread ? FreeApartID : FreeTodayID), left, Math.Round((cycle?.Interval ?? 0) / 3600.0, 1));
        _textSingleFreeCD.Object.SetActive(cycle != null && !isFree);
        if (cycle != null && !isFree)
            _textSingleFreeCD.Begin(left > 0 ? wait : ZUtility.GetRemainedSecondToNextDay(), LocalizationManager.Get(FreeInID), Refresh);
    }

    private void Ask(long give, int parcels, EGachaType type)
    {
        long gacha = _gData!.DesignID, amount = ZUtility.GetGiveRequiredItemAmount(give, out long item);
        if (!ShopGoods.CanPay(item, amount))
            ZUtility.ShowMallGeneralContentWindow(item, false, amount);
        else
            ZUtility.Open<UIMallGachaConfirmWindow>(window =>
            {
                window.Assign(gacha, item, amount, parcels);
                window.SetConfirmAction(() => _onClickAction?.Invoke(gacha, type));
            });
    }
}
