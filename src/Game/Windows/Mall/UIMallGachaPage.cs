/*
 * Shows one kind of draw at a time, chosen by _curGachaItemIndex, an index into
 * _viewedGachaIDList. Fill rebuilds that list and makes one dot for each kind, then calls
 * ShowCurrent, which paints the item, arrows, dots, free button and room from the index. Buttons,
 * the wheel and swipes end in Turn, which moves the index only to a place inside the list and
 * paints again. PurchaseGachaItem lets one purchase run at a time through _isPurchasingGacha and
 * repaints when it ends.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Highlights;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The shop's page of draws, one kind at a time. An arrow, the wheel or a swipe changes to the next kind.</summary>
public sealed class UIMallGachaPage : IUIMallPageBase, IScroll, IDrag, IEndDrag
{
    /// <summary>
    /// Distance along Y, summed over a whole drag, that a swipe has to exceed: 81 changes the kind,
    /// 80 doesn't.
    /// </summary>
    private const float SwipeLength = 80;

    [FromTemplate] private readonly UIMallGachaItem _uiGachaItem = null!;
    [FromTemplate] private readonly UIButton _btnNextGacha = null!;
    [FromTemplate] private readonly UIButton _btnPreviousGacha = null!;
    [FromTemplate] private readonly UIButton _btnBanner = null!;

    /// <summary>Changes to another kind that has a free draw.</summary>
    [FromTemplate] private readonly UIButton _btnFree = null!;

    [FromTemplate] private readonly Outlook _room = null!;
    [FromTemplate] private readonly UIImage _dot = null!;
    [FromTemplate] private readonly Sprite _dotNow = null!;
    [FromTemplate] private readonly Sprite _dotOther = null!;

    private readonly WheelSteps _wheel = new();
    private readonly List<UIImage> _dots = [];
    private List<long> _viewedGachaIDList = [];
    private int _curGachaItemIndex;
    /// <summary>
    /// Index of the first kind with a free draw now, or -1 for none, in which case _btnFree is
    /// hidden.
    /// </summary>
    private int _freeIndex;
    private float _swiped;
    private bool _isPurchasingGacha;

    public void OnScroll(PointerEvent pointer) => Turn(_wheel.Take(pointer));

    public void OnDrag(PointerEvent pointer) => _swiped += pointer.Delta.Y;

    public void OnEndDrag(PointerEvent pointer)
    {
        // Only the sign of the sum is used, so a swipe of 300 moves one kind, just as one of 81
        // does.
        if (MathF.Abs(_swiped) > SwipeLength)
            Turn(MathF.Sign(_swiped));
        // Without this reset, short drags would add up to a swipe.
        _swiped = 0;
    }

    protected override void OnCreated()
    {
        _btnNextGacha.Click.Add(() => Turn(1));
        _btnPreviousGacha.Click.Add(() => Turn(-1));
        // Turn takes a step, not an index: from kind 1 to a free kind 4 the step is 3.
        _btnFree.Click.Add(() => Turn(_freeIndex - _curGachaItemIndex));
        _btnBanner.Click.Add(UIElitePassWindow.OpenFresh);
        _uiGachaItem.SetOnClickAction((gacha, type) => PurchaseGachaItem(gacha, type).Forget());
        this.Listen(EGameEvent.WINDOW_OPENED, () =>
        {
            if (_isPurchasingGacha)
                ShowCurrent(); // behind the parcel that is being opened: "1 free now" would outlast it
        });
        this.Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, closed =>
        {
            if (closed.WindowName != Mall.WindowName)
                return;
            _curGachaItemIndex = 0; // each visit to the shop begins with the first kind, also when the last one ended on another page
            _room.Find<ParcelStand>()?.Show(0, drops: false);
        });
    }

    protected override Task Fill()
    {
        // Shops without a row in GachaTable are left out, because ShowCurrent and FreeOf look up
        // the listed IDs there without a check.
        _viewedGachaIDList = [.. Mall.ShopSettingList.Select(shop => shop.Gacha).Where(Mall.GachaTable.ContainsKey)];
        long wanted = GameData.GetData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID, -1L);
        // The shortcut counts once; if it stayed, each later Fill would jump back to that kind.
        GameData.RemoveData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID);
        if (_viewedGachaIDList.IndexOf(wanted) is >= 0 and var index)
            _curGachaItemIndex = index;
        // Keeps the index valid when the list has become shorter: index 4 with three kinds left
        // becomes 2. The inner Max is for an empty list, where an upper bound of -1 would make
        // Clamp throw.
        _curGachaItemIndex = Math.Clamp(_curGachaItemIndex, 0, Math.Max(_viewedGachaIDList.Count - 1, 0));

        foreach (UIImage dot in _dots)
            dot.Object.Destroy();
        _dots.Clear();
        foreach (long gacha in _viewedGachaIDList)
        {
            SceneObject copy = _dot.Object.Copy();
            copy.SetActive(true);
            _dots.Add(copy.Get<UIImage>()!);
            // The badges for a free draw and for a new one, at the same place.
            List<UIHighlight> marks = copy.AllBelow<UIHighlight>(includeInactive: true);
            // The badges are told apart only by their order in the template: the free one first,
            // then the new one.
            marks[0].Assign(ZHighlight.Key(ZHighlight_Shop_Gacha_Free.NODE_KEY_SHOP_GACHAPON_ID_FREE, gacha));
            marks[1].Assign(ZHighlight.Key(ZHighlight_Shop_Gacha_New.NODE_KEY_SHOP_GACHAPON_ID_NEW, gacha));
        }

        ShowCurrent();
        return Task.CompletedTask;
    }

    protected override void OnEntered()
    {
        new ZentorEventUIMallGachaEnteredArgs().SendEvent();
        new ZentorEventMallGachaViewedArgs(_viewedGachaIDList, true).SendEvent();
    }

    protected override void OnDisabled()
    {
        if (_viewedGachaIDList.Count > 0 && GameEventManager.HasInstance())
            new ZentorEventMallGachaViewedArgs(_viewedGachaIDList, false).SendEvent();
    }

    /// <summary>
    /// The list doesn't wrap around: a step past either end is ignored, and so is a step of 0.
    /// ComeIn gets the step after the new kind has been assigned.
    /// </summary>
    private void Turn(int step)
    {
        int next = _curGachaItemIndex + step;
        if (step == 0 || next < 0 || next >= _viewedGachaIDList.Count)
            return;
        _curGachaItemIndex = next;
        ShowCurrent();
        _uiGachaItem.ComeIn(step);
    }

    private void ShowCurrent()
    {
        // An empty list hides the item, and the lookups at the end of this method are skipped.
        _uiGachaItem.Object.SetActive(_viewedGachaIDList.Count > 0);
        Arrows.Show(_btnPreviousGacha, _btnNextGacha, _curGachaItemIndex, _viewedGachaIDList.Count);
        foreach ((int i, UIImage dot) in _dots.Index())
            dot.Sprite = i == _curGachaItemIndex ? _dotNow : _dotOther;
        ShowWayToFree();
        _room.Find<ParcelStand>()?.Show(_curGachaItemIndex);
        if (_viewedGachaIDList.Count > 0)
            _uiGachaItem.Assign(Mall.ShopSettingList.First(shop => shop.Gacha == _viewedGachaIDList[_curGachaItemIndex]),
                Mall.GachaTable[_viewedGachaIDList[_curGachaItemIndex]]);
    }

    private void ShowWayToFree()
    {
        _freeIndex = _viewedGachaIDList.FindIndex(gacha => FreeOf(gacha).IsNow);
        // The button appears only when another kind is free and the current one isn't. The first
        // test also protects the second: in an empty list FindIndex gives -1, so nothing is
        // indexed.
        _btnFree.Object.SetActive(_freeIndex >= 0 && !FreeOf(_viewedGachaIDList[_curGachaItemIndex]).IsNow);
    }

    /// <summary>
    /// An entry without an Entity counts with zeros for FreeCount and FreeCD; one without a Design
    /// gives the default value.
    /// </summary>
    private FreeParcels FreeOf(long gacha) =>
        Mall.GachaTable[gacha] is { Entity: var drawn, Design: { } row }
            ? new FreeParcels(row.FreeCycle, drawn?.FreeCount ?? 0, drawn?.FreeCD ?? 0) : default;

    private async Task PurchaseGachaItem(long gacha, EGachaType type)
    {
        if (_isPurchasingGacha)
            return;
        // Set before the first await, so a second tap during an advertisement or a purchase
        // returns at once.
        _isPurchasingGacha = true;
        try
        {
            // The return still passes through the finally block, so an advertisement that wasn't
            // completed doesn't block later purchases.
            if (type == EGachaType.EGachaType_AD && !await OrreryAdsHelper.Watch(QVAnalytics.ADPlacementType.PersonnelItems))
                return;
            await Mall.PurchaseGachaItem(gacha, type);
            if (type == EGachaType.EGachaType_Free
                && Mall.GachaTable[gacha] is { Design.FreeCycle: { } free, Entity: { } drawn } && drawn.FreeCount < free.Number)
            {
                // Reached only while free draws remain under the cycle's number. The earlier of
                // two moments counts: with 7200 seconds left today and an interval of 3600, the
                // notification is set for 3600.
                UIOptionNoticeWindow.RegisterSupplyDropNotification(Math.Min(ZUtility.GetRemainedSecondToNextDay(), free.Interval));
            }
        }
        finally
        {
            _isPurchasingGacha = false;
            if (Object.ActiveInHierarchy) // the lobby may have ended while the rewards were shown
                ShowCurrent();
        }
    }
}
