/*
 * Shows an aircraft's parts, a grid of level cards for the selected part, and bars comparing
 * current with previewed abilities. Its state is the aircraft in _given plus the selected part and
 * level; Assign sets all three and must come first, because _aircraftData throws without an
 * aircraft. Taps and swipes go through ViewPart or ViewLevel, which change the selection and then
 * call the Refresh methods that read it. After a successful request, EquipLevelUpgraded or
 * EquipSlotInfoChanged redraws what that change affects. The grid is filled asynchronously once it
 * is initialized.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

/// <summary>Upgrades the six parts of an aircraft and fills their slots. It shows one level of one part at a time.</summary>
public sealed partial class UIHangarAircraftUpgradeWindow : UIGenericWindow
{
    public const int EQUIP_MIN_LEVEL = 1;
    /// <summary>
    /// ReloadEquipment also passes this to Enumerable.Range as a count, which yields levels 1 to 6
    /// only because EQUIP_MIN_LEVEL is 1.
    /// </summary>
    public const int EQUIP_MAX_LEVEL = 6;

    /// <summary>
    /// Shared by the scrolling of the grid and the move of the selection arrow.
    /// </summary>
    private const float ScrollSeconds = 0.3f;

    private static readonly Colour _grey = new(0.5f, 0.5f, 0.5f);

    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIText _textAircraftName = null!;
    [FromTemplate] private readonly UIText _textSeries = null!;
    [FromTemplate] private readonly UIRarity _uiAircraftRarity = null!;
    [FromTemplate] private readonly UIAbilityItem[] _abilities = null!;
    [FromTemplate] private readonly UIText _textAircraftUpgradedCount = null!;
    [FromTemplate] private readonly UIText _textAircraftUpgradableCount = null!;
    [FromTemplate] private readonly UIEquipTesselGridAdapter _uiEquipAdapter = null!;
    /// <summary>
    /// The position in this array is the numeric value of the part's Kind, so the order in the
    /// template has to match the enum.
    /// </summary>
    [FromTemplate] private readonly UIEquipmentItem[] _equipmentList = null!;
    [FromTemplate] private readonly UIImage _imageEquipSelectedArrow = null!;
    [FromTemplate] private readonly SceneObject _goPreEquipLevelArrow = null!;
    [FromTemplate] private readonly SceneObject _goNextEquipLevelArrow = null!;
    [FromTemplate] private readonly UIButton _btnPreEquipLevelArrow = null!;
    [FromTemplate] private readonly UIButton _btnNextEquipLevelArrow = null!;
    [FromTemplate] private readonly UIImage _imagePreEquipLevelArrow = null!;
    [FromTemplate] private readonly UIImage _imageNextEquipLevelArrow = null!;
    [FromTemplate] private readonly UIText _textPreEquipLevelTitle = null!;
    [FromTemplate] private readonly UIText _textPreEquipLevelValue = null!;
    [FromTemplate] private readonly UIText _textNextEquipLevelTitle = null!;
    [FromTemplate] private readonly UIText _textNextEquipLevelValue = null!;
    [FromTemplate] private readonly SceneObject _fitsBelow = null!;
    [FromTemplate] private readonly SceneObject _fitsAbove = null!;

    /// <summary>Its colour is used for levels that can't be reached yet.</summary>
    [FromTemplate] private readonly UIText _textEquipLevelTemplate = null!;

    [FromTemplate] private readonly UIPulsing _uiPulsingLeftArrow = null!;
    [FromTemplate] private readonly UIPulsing _uiPulsingRightArrow = null!;

    /// <summary>The scene with the aircraft.</summary>
    [FromTemplate] private readonly Outlook _bay = null!;

    /// <summary>
    /// Null until Assign. After an upgrade it is replaced by a newly fetched object, so don't keep
    /// references to the old one.
    /// </summary>
    private ZAircraftData? _given;
    private Kind _curViewingEquipType;
    /// <summary>
    /// Stays between EQUIP_MIN_LEVEL and EQUIP_MAX_LEVEL because ViewLevel rejects other values. It
    /// may differ from the level that the part has.
    /// </summary>
    private int _curViewingEquipLv = EQUIP_MIN_LEVEL;
    /// <summary>
    /// Kept so that a new move can stop one that is still running.
    /// </summary>
    private Tween? _tweenEquipSelectedArrow;

    private ZAircraftData _aircraftData => _given ?? throw new InvalidOperationException("the window shows no aircraft yet");

    /// <summary>Begins with a part that waits to be fitted, or with the engine.</summary>
    /// <param name="data">An aircraft of the player.</param>
    public void Assign(ZAircraftData data)
    {
        _given = data;
        _curViewingEquipType = ZAircraftData.Parts.FirstOrDefault(data.IsEquipmentReady, Kind.EAirplaneEquipmentType_Engine);
        // Depends on the part chosen in the line above.
        _curViewingEquipLv = GetDefaultPreviewLevel();
        RefreshAircraftView();
        RefreshAircraftBasicInfo();
        // Removes previews left from an aircraft shown earlier before the bars are filled again.
        foreach (UIAbilityItem bar in _abilities)
            bar.ClearPreviewValue();
        RefreshAbility(skipTween: false);
        RefreshPreviewAbility(skipTween: false);
        // Not awaited, because the grid may not be initialized yet and the rest of the window
        // needn't wait for it.
        ReloadEquipment().Forget();
        RefreshEquipLevelArrow();
        RefreshEquipSelectStatus(skipTween: false);
        new ZentorEventHangarAircraftSelectedArgs(data.Entity!.SerialNumber).SendEvent(); // the fleet leads here, too
        TellViewing();
    }

    /// <summary>
    /// On level 6 this asks for 7, which ViewLevel ignores.
    /// </summary>
    public void ButtonNextEquipLevelArrowOnClick() => ViewLevel(_curViewingEquipLv + 1);

    public void ButtonPreEquipLevelArrowOnClick() => ViewLevel(_curViewingEquipLv - 1);

    /// <summary>The selected level for the selected part, and the current level for the others.</summary>
    public int GetViewingEquipmentLevel(Kind kind) =>
        kind == _curViewingEquipType ? _curViewingEquipLv : _aircraftData.GetEquipmentLevel(kind);

    /// <summary>Called when a part was upgraded or its upgrade has started.</summary>
    public void EquipLevelUpgraded()
    {
        // The selection stays as it is: after an upgrade to level 3, the window still shows level
        // 3. The level arrows are refreshed too, because their colours depend on the level
        // reached.
        RefreshAircraftView();
        RefreshAircraftBasicInfo();
        RefreshAbility(skipTween: true);
        RefreshPreviewAbility(skipTween: true);
        RefreshEquipTessel();
        RefreshEquipLevelArrow();
        RefreshEquipSelectStatus(skipTween: false);
    }

    /// <summary>Called when a component was installed or removed.</summary>
    public void EquipSlotInfoChanged()
    {
        // A component changes neither the part's level nor the selection, so the aircraft view,
        // the basic info and the level arrows are left alone.
        RefreshAbility(skipTween: true);
        RefreshPreviewAbility(skipTween: true);
        RefreshEquipTessel();
        RefreshEquipSelectStatus(skipTween: false);
    }

    protected override void OnWindowAwake()
    {
        _uiEquipAdapter.SetPageChangedAction(OnPageChanged);
        _btnClose.Click.Add(ButtonCloseOnClick);
        _btnPreEquipLevelArrow.Click.Add(ButtonPreEquipLevelArrowOnClick);
        _btnNextEquipLevelArrow.Click.Add(ButtonNextEquipLevelArrowOnClick);
        for (int i = 0; i < _equipmentList.Length; i++)
        {
            // Declared inside the loop so that each handler captures its own part; capturing i
            // would give them all its final value.
            var kind = (Kind)i;
            _equipmentList[i].Btn!.Click.Add(() => ViewPart(kind));
        }

        _uiPulsingLeftArrow.Play();
        _uiPulsingRightArrow.Play();
    }

    public override Task GoBack() => ButtonCloseOnClick();

    private Task ButtonCloseOnClick() => ZLobbyModule.Instance!.InTheDark(Close);

    /// <summary>Changes the level after a swipe, or returns to the old one.</summary>
    private void OnPageChanged(int changedPage)
    {
        // 0 means that the swipe ended on the same page, so the grid is scrolled back to the
        // selected level. Otherwise just the direction counts: from level 3, a change of 2 pages
        // leads to level 4.
        if (changedPage == 0)
            ViewingEquipLevelChanged();
        else
            ViewLevel(_curViewingEquipLv + Math.Sign(changedPage));
    }

    /// <summary>The next level when it can be upgraded to, otherwise the current one.</summary>
    private int GetDefaultPreviewLevel()
    {
        int now = _aircraftData.GetEquipmentLevel(_curViewingEquipType);
        // A part on level 2 opens on 3 if 3 is unlocked, otherwise on 2. The maximum is tested
        // first, so level 7 is never looked up.
        return now < EQUIP_MAX_LEVEL && _aircraftData.IsEquipmentUnlocked(_curViewingEquipType, now + 1, out _) ? now + 1 : now;
    }

    private void ViewPart(Kind kind)
    {
        // The buttons are connected when the window awakes, which doesn't depend on an aircraft
        // having been assigned.
        if (_given == null)
            return;
        // Part and level must both be set before the refreshes below, which read them. The level
        // is derived from the new part.
        _curViewingEquipType = kind;
        _curViewingEquipLv = GetDefaultPreviewLevel();
        TurnAircraft();
        RefreshAircraftBasicInfo();
        RefreshAbility(skipTween: true);
        RefreshPreviewAbility(skipTween: true);
        RefreshEquipTessel();
        RefreshEquipAdapterScrollbar(skipTween: false).Forget();
        RefreshEquipLevelArrow();
        RefreshEquipSelectStatus(skipTween: false);
        TellViewing();
    }

    private void ViewLevel(int level)
    {
        if (_given == null || level is < EQUIP_MIN_LEVEL or > EQUIP_MAX_LEVEL)
            return;
        _curViewingEquipLv = level;
        ViewingEquipLevelChanged();
    }

    private void ViewingEquipLevelChanged()
    {
        // The current abilities and the cards stay untouched: selecting a level changes the
        // preview alone, and the grid already holds a card for each level.
        RefreshPreviewAbility(skipTween: false);
        RefreshEquipAdapterScrollbar(skipTween: false).Forget();
        RefreshEquipSelectStatus(skipTween: false);
        RefreshEquipLevelArrow();
        TellViewing();
    }

    private void TellViewing() => new ZentorEventHangarUpgradeViewingChangedArgs((int)_curViewingEquipType, _curViewingEquipLv).SendEvent();

    private void RefreshEquipLevelArrow()
    {
        // On level 1 this passes 0 and below, on level 6, 7 is passed; ShowArrow hides the arrow
        // for both.
        ShowArrow(_curViewingEquipLv - 1, _goPreEquipLevelArrow,
            _imagePreEquipLevelArrow, _textPreEquipLevelTitle, _textPreEquipLevelValue);
        ShowArrow(_curViewingEquipLv + 1, _goNextEquipLevelArrow,
            _imageNextEquipLevelArrow, _textNextEquipLevelTitle, _textNextEquipLevelValue);
    }

    private void ShowArrow(int level, SceneObject arrow, UIImage image, UIText title, UIText value)
    {
        arrow.SetActive(level is >= EQUIP_MIN_LEVEL and <= EQUIP_MAX_LEVEL);
        // Only the level directly above the part's own is within reach: for a part on level 2, an
        // arrow to 3 is white and one to 4 is grey.
        bool isFar = level > _aircraftData.GetEquipmentLevel(_curViewingEquipType) + 1;
        image.Colour = isFar ? _grey : Colour.White;
        title.Colour = value.Colour = isFar ? _textEquipLevelTemplate.Colour : Colour.White;
        value.Text = $"{level}";
    }

    private void RefreshAircraftBasicInfo()
    {
        _textAircraftName.Text = ZContentManager.Assets.GetAircraft(_aircraftData.DesignID).Name;
        _textSeries.Text = ZUtility.GetSeriesAndRole(_aircraftData.Design);
        _uiAircraftRarity.Rarity = (int)_aircraftData.Design.Star;
        _textAircraftUpgradedCount.Text = $"{_aircraftData.UpgradedCount}";
        _textAircraftUpgradableCount.Text = $"/ {_aircraftData.UpgradableCount}";
    }

    private void RefreshAbility(bool skipTween)
    {
        foreach (UIAbilityItem bar in _abilities)
            bar.ClearCurrentValue();
        // Uses the real level of each part, whereas RefreshPreviewAbility takes the selected level
        // for the selected part. The difference between the two is what the player sees as the
        // preview.
        _abilities.ShowCurrent(_aircraftData, _aircraftData.GetEquipmentLevel, skipTween);
        _abilities.ShowAbilityEffects(this).Forget();
    }

    private void RefreshPreviewAbility(bool skipTween) => _abilities.ShowPreview(_aircraftData, GetViewingEquipmentLevel, skipTween);

    private async Task ReloadEquipment()
    {
        // The selection is read after these waits, so the cards get the part that is selected by
        // then.
        await Wait.Until(() => _uiEquipAdapter.IsInitialized, Disabled);
        await Wait.NextFrame(Disabled);
        _uiEquipAdapter.SetNewData([.. Enumerable.Range(EQUIP_MIN_LEVEL, EQUIP_MAX_LEVEL).Select(level => new ZEquipGridItemData
        {
            Index = level - 1,
            Level = level,
            EquipType = _curViewingEquipType,
            AircraftData = _aircraftData,
            BtnUpgradeCoinOnClickAction = ButtonUpgradeCoinOnClick,
            BtnUpgradeStoneOnClickAction = ButtonUpgradeStoneOnClick,
            BtnUpgradeItemOnClickAction = ButtonUpgradeItemOnClick,
            BtnSpeedUpOnClickAction = ButtonSpeedUpOnClick,
            BtnCompleteOnClickAction = ButtonUpgradeCompleteOnClick,
            BtnNextLevelOnClickAction = ButtonNextEquipLevelArrowOnClick,
            BtnComponentOnClickAction = ButtonCompontentsOnClick,
            BtnAutoInstallCompontentsOnClickAction = list => ButtonAutoInstallCompontentsOnClick(list).Forget(),
            BtnAutoInstallCompontentsFullyOnClickAction = list => ButtonAutoInstallCompontentsFullyOnClick(list).Forget(),
        })]);
        _uiEquipAdapter.ResetItems();
        // Jumps instead of scrolling, because the cards have just been created and there is no
        // earlier position to move from.
        await RefreshEquipAdapterScrollbar(skipTween: true);
    }

    private void RefreshEquipTessel()
    {
        // Reuses the existing card data and exchanges the part; Dirty marks each entry before
        // RefreshItems redraws them.
        foreach (ZEquipGridItemData level in _uiEquipAdapter.Data)
        {
            level.EquipType = _curViewingEquipType;
            level.Dirty();
        }

        _uiEquipAdapter.RefreshItems();
    }

    private async Task RefreshEquipAdapterScrollbar(bool skipTween)
    {
        await Wait.Until(() => _uiEquipAdapter.IsInitialized, Disabled);
        // Ends a scroll in progress, which would otherwise compete with the new target.
        _uiEquipAdapter.StopScrolling();
        // Cards are indexed from 0, so level 3 is item 2. The smooth scroll is skipped while the
        // grid has too few items; ReloadEquipment jumps to the selected level itself after filling
        // it.
        if (skipTween)
            _uiEquipAdapter.ScrollTo(_curViewingEquipLv - 1, _uiEquipAdapter.MovingToCenterOffset);
        else if (_curViewingEquipLv <= _uiEquipAdapter.ItemsCount)
            _uiEquipAdapter.SmoothScroll(_curViewingEquipLv - 1, ScrollSeconds);
    }

    private void RefreshEquipSelectStatus(bool skipTween)
    {
        for (int i = 0; i < _equipmentList.Length; i++)
        {
            UIEquipmentItem part = _equipmentList[i];
            // Compares the array position with the numeric value of the selected part.
            bool isChosen = i == (int)_curViewingEquipType;
            part.Assign(_aircraftData);
            part.GoSelectedCheckRoot?.SetActive(isChosen);
            if (isChosen)
                part.StartSelectedEffectTween(_curViewingEquipLv);
            else
                part.StopSelectedEffectTween();
        }

        // Not awaited, so the marks for free slots appear without waiting for the arrow's frame.
        PlayEquipSelectedArrow(skipTween).Forget();
        MarkFreeSlots();
    }

    /// <summary>Marks the parts and levels with free slots that the player's components can fill.</summary>
    private void MarkFreeSlots()
    {
        // A lookup returns an empty sequence for a part without free slots, so the queries below
        // need no check for a missing key.
        ILookup<Kind, int> free = new AircraftSlots(_aircraftData).AllFreeAndFillable().ToLookup(slot => slot.Part, slot => slot.Level);
        foreach (UIEquipmentItem part in _equipmentList)
            part.Fits?.SetActive(free.Contains(part.Type));
        // Free slots on the selected level itself mark neither side. With level 3 selected and
        // free slots on 2 and 5, both marks appear; with free slots on 3 alone, none does.
        _fitsBelow.SetActive(free[_curViewingEquipType].Any(level => level < _curViewingEquipLv));
        _fitsAbove.SetActive(free[_curViewingEquipType].Any(level => level > _curViewingEquipLv));
    }

    private async Task PlayEquipSelectedArrow(bool skipTween)
    {
        await Wait.NextFrame(Disabled); // after one frame the row's elements have their positions
        // The selection is read after the frame, so quick taps on two parts lead the arrow to the
        // later one.
        if (_equipmentList[(int)_curViewingEquipType].GoSelectedArrowRoot is not { } goal)
            return;
        RectTransform arrow = _imageEquipSelectedArrow.Rect;
        // Goal and arrow may have different parents, so both centres are converted through the
        // screen into the space of the arrow's parent before they are subtracted.
        Vector2 way = arrow.Object.Parent!.Rect.ScreenToLocal(ScreenPoint(goal.Rect))
            - arrow.Object.Parent!.Rect.ScreenToLocal(ScreenPoint(arrow));
        // Two tweens on the same arrow would pull it to different places. The distance was
        // measured from the arrow's present position, so stopping halfway is fine.
        _tweenEquipSelectedArrow?.Kill();
        _tweenEquipSelectedArrow = null;
        // The with expression binds tighter than the plus, so just the way loses its Y and the
        // arrow keeps its height: from (100, 20), a way of (50, -8) leads to (150, 20).
        Vector2 place = arrow.AnchoredPosition + way with { Y = 0 };
        if (skipTween)
            arrow.AnchoredPosition = place;
        else
            _tweenEquipSelectedArrow = arrow.MoveTo(place, ScrollSeconds).Unscaled();
    }

    /// <summary>
    /// The var pattern matches any value and merely names the result, so the default branch is
    /// never taken. Z is dropped.
    /// </summary>
    private static Vector2 ScreenPoint(RectTransform rect) =>
        rect.ToWorld(new Vector3(rect.Area.Centre, 0)) is var at ? new Vector2(at.X, at.Y) : default;

    private void RefreshAircraftView()
    {
        // Without a stand in the bay, neither this call nor TurnAircraft does anything. Loading
        // isn't awaited, so the turn is requested right after Show returns its task.
        _bay.Find<AircraftStand>()?.Show(_aircraftData).Forget();
        TurnAircraft();
    }

    private void TurnAircraft() => _bay.Find<AircraftStand>()?.Turn(_curViewingEquipType);
}
