/*
 * Shows one legendary pilot at a time and raises that pilot's star for badges. InitBarLegendary
 * fills the grid and selects the first pilot. Select draws the pictures and texts, lets ShowBond
 * draw stars, badges and buttons, and starts LookForBadges, which finds the matching event.
 * Upgrade sends the request, rolls the bar and draws the bond again. They share
 * _selectedPilotTesselItem, which can change during an await, so LookForBadges and Upgrade check
 * the window and the selection before they draw their results.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The legendary pilots. Each joins when the player has enough of the pilot's badges.</summary>
public sealed class UIBarLegendaryWindow : UIGenericWindow
{
    private const long HowToGetBadges = 810070032, BadgesComeAgain = 810070034, EventsBringBadges = 810070035, NotEnoughBadges = 810004023;
    private const float RollSeconds = 0.5f, ScrollSeconds = 0.3f;

    [FromTemplate] private readonly UIButton _closeBtn = null!;
    [FromTemplate] private readonly UIPilotTesselGridAdapter _pilotAdapter = null!;
    [FromTemplate] private readonly UIButton _btnSelectPreviousArrow = null!;
    [FromTemplate] private readonly UIButton _btnSelectNextArrow = null!;
    [FromTemplate] private readonly UIButton _btnPilotInfo = null!;
    [FromTemplate] private readonly UIButton _btnPilotStarPreview = null!;
    [FromTemplate] private readonly UIImage _imagePilotPortrait = null!;
    [FromTemplate] private readonly UIImage _imagePilotShape = null!;
    [FromTemplate] private readonly UIImage[] _backgrounds = null!;
    [FromTemplate] private readonly UIText _textPilotName = null!;
    [FromTemplate] private readonly UIText _textPilotCallSign = null!;
    [FromTemplate] private readonly UIText _textPilotLevel = null!;
    [FromTemplate] private readonly UIImage _imagePilotType = null!;
    [FromTemplate] private readonly TooltipShower _tooltipShowerType = null!;
    [FromTemplate] private readonly UIRarity _uiPilotRarity = null!;
    [FromTemplate] private readonly UIText _textHowToGetBadges = null!;
    [FromTemplate] private readonly UIImage _imageBondExpBar = null!;

    /// <summary>Runs along the bar while it fills.</summary>
    [FromTemplate] private readonly SceneObject _goLevelBarEffect = null!;

    [FromTemplate] private readonly UIImage _ImageBadge = null!;
    [FromTemplate] private readonly TooltipShower _TooltipShowerBadge = null!;
    [FromTemplate] private readonly UIText _TextCurrentBadge = null!;
    [FromTemplate] private readonly UIText _TextRequiredBadge = null!;
    [FromTemplate] private readonly UIButton _ButtonUnlock = null!;
    [FromTemplate] private readonly UIText _TextButtonUnlock = null!;
    [FromTemplate] private readonly UIButton _ButtonMedalCollection = null!;
    [FromTemplate] private readonly UIEffectPlayer _UIEffectPlayer = null!;
    [FromTemplate] private readonly UIBarShopPackageShortcut _uiBarShopPackageShortcut = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;
    [FromTemplate] private readonly Colour _enough = Colour.White;

    /// <summary>
    /// Null until a pilot is selected, and still null after loading when the list is empty.
    /// </summary>
    private ZPilotGridItemData? _selectedPilotTesselItem;

    /// <summary>The event in which the selected pilot's badges can be won; null when it isn't open.</summary>
    private ZActivityData? _activity;

    private ZPilotData? _selectedPilot => _selectedPilotTesselItem?.Data;

    /// <summary>Loads the data. Await it before the window is shown.</summary>
    public async Task InitBarLegendary()
    {
        await Wait.Until(() => _pilotAdapter.IsInitialized, Destroyed);
        // Index is the position in the list; SelectNeighbour, the arrows and the scrolling rely on
        // that.
        _pilotAdapter.SetNewData([.. ZUtility.GetPilotListInLegendaryBar()
            .Select((id, index) => new ZPilotGridItemData { Index = index, Data = ZUtility.GetPilotDataInBar(id), OnClick = Select })]);
        _pilotAdapter.ResetItems();
        if (_pilotAdapter.Data.Count > 0)
            Select(_pilotAdapter.Data[0]);
    }

    public override Task GoBack() => ZLobbyModule.CloseInTheDark(this);

    protected override void OnWindowAwake()
    {
        _closeBtn.Click.Add(GoBack);
        _btnSelectPreviousArrow.Click.Add(() => SelectNeighbour(-1));
        _btnSelectNextArrow.Click.Add(() => SelectNeighbour(1));
        _btnPilotInfo.Click.Add(() =>
            ZUtility.Open<UIPilotTrainItem>(ZDefine.WINDOW_PILOT_TRAIN_ITEM_WINDOW, window => window.Assign(_selectedPilot!, true, true)));
        _btnPilotStarPreview.Click.Add(() => ZUtility.Open<UIPilotStarPreviewWindow>(window => window.Assign(_selectedPilot!)));
        _ButtonUnlock.Click.AddOnce(Upgrade);
        _ButtonMedalCollection.Click.Add(GoWhereBadgesAre);
        this.Listen(EGameEvent.DAY_CHANGED, () =>
        {
            if (IsRunning && _selectedPilotTesselItem is { } item)
                LookForBadges(item).Forget(); // other events are open
        });
    }

    /// <summary>Updates the badges, which may have been bought in the shop.</summary>
    protected override void OnFocus()
    {
        if (_selectedPilotTesselItem is not { } item)
            return;
        // ShowBond reads the pilot from the item, so the data must be replaced first.
        item.Data = ZUtility.GetPilotDataInBar(item.Data!.DesignID);
        ShowBond();
    }

    private void SelectNeighbour(int step)
    {
        // ElementAtOrDefault gives null for index -1 and for one past the end, so the selection
        // stops at both ends and doesn't wrap round.
        if (_selectedPilotTesselItem is { } item && _pilotAdapter.Data.ElementAtOrDefault(item.Index + step) is { } next)
            Select(next);
    }

    private void Select(ZPilotGridItemData item)
    {
        // The old mark is cleared before the new one is set, so selecting the same item again
        // leaves it marked.
        if (_selectedPilotTesselItem != null)
            _selectedPilotTesselItem.IsSelected = false;
        _selectedPilotTesselItem = item;
        item.IsSelected = true;
        _pilotAdapter.SmoothScroll(item.Index, ScrollSeconds);
        _pilotAdapter.RefreshItems();
        Arrows.Show(_btnSelectPreviousArrow, _btnSelectNextArrow, item.Index, _pilotAdapter.Data.Count);
        ZPilotData pilot = item.Data!;
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilot.DesignID);
        _textPilotName.Text = content.Name;
        _textPilotCallSign.TextID = content.CallSignID;
        ZUtility.SetUnitTypeSprite(_imagePilotType, (int)pilot.Design.Label);
        _tooltipShowerType.SetString(ZUtility.GetAircraftOrPilotType(pilot.Design.Label));
        _imagePilotPortrait.OverrideSprite = _imagePilotShape.OverrideSprite = null; // the old picture must not be shown with the new name
        ZUtility.SetCachedSprite(_imagePilotPortrait, content.FullPortraitImageAddr, false).Forget();
        ZUtility.SetCachedSprite(_imagePilotShape, content.FullPortraitImageAddr, false).Forget();
        ZLegendaryWingmanContent legend = ZContentManager.Assets.GetLegendaryWingman(pilot.DesignID);
        // Each image is cleared first, so with three images and two addresses the third stays
        // without the previous pilot's picture.
        for (int i = 0; i < _backgrounds.Length; i++)
        {
            _backgrounds[i].OverrideSprite = null;
            if (i < legend.BackgroundSpriteAddrs.Length)
                ZUtility.SetCachedSprite(_backgrounds[i], legend.BackgroundSpriteAddrs[i], false).Forget();
        }

        ZUtility.SetImageAsync(_ImageBadge, legend.BadgeID).Forget();
        _TooltipShowerBadge.SetWindow(legend.BadgeID, 0);
        ShowBond();
        LookForBadges(item).Forget();
        _timelineController.Play("PilotPortraitFadeIn").Forget();
        _timelineController.Play("PilotInfoFadeIn").Forget();
    }

    /// <summary>
    /// Draws the bond from the selected pilot's data, so a pilot must be selected. Without an
    /// Entity the pilot counts as star 0 with no badges and is shown at level 1.
    /// </summary>
    private void ShowBond()
    {
        ZPilotData pilot = _selectedPilot!;
        int star = pilot.Entity?.Star ?? 0, have = pilot.Entity?.SExp ?? 0;
        // The last StarInfo entry is taken as the top star. Without entries the top is 0, which
        // every star reaches, so the button shows the maximum text and looks disabled.
        long need = pilot.NextStarNeeds, most = pilot.Design.StarInfo.Count > 0 ? pilot.Design.StarInfo[^1].SLV : 0;
        _textPilotLevel.Text = ZUtility.LevelText(pilot.Entity?.Lv ?? 1);
        _uiPilotRarity.Object.SetActive(star > 0);
        _uiPilotRarity.Rarity = star;
        _textHowToGetBadges.Object.SetActive(star < 1);
        _btnPilotStarPreview.Object.SetActive(star >= 1 && star < most);
        // 30 of 40 badges give 0.75. A surplus is capped at 1, and when nothing more is needed the
        // bar is full, which also avoids dividing by zero.
        float share = need > 0 ? Math.Min((float)have / need, 1) : 1;
        Tween.KillAll(_imageBondExpBar); // it may fill for another pilot
        _goLevelBarEffect.SetActive(false);
        _imageBondExpBar.FillAmount = share;
        // A pilot who hasn't joined becomes clearer with each badge: at a share of 0.75 the
        // portrait has an alpha of 0.75.
        _imagePilotPortrait.Alpha = star > 0 ? 1 : share;
        ZUtility.ShowCost(_TextCurrentBadge, have, have >= need);
        _TextCurrentBadge.Colour = _enough;
        _TextRequiredBadge.Text = need > 0 && star < most ? $"/{NumberTexts.Grouped[need]}" : "";
        _TextButtonUnlock.TextID = star < 1 ? ZDefine.LOCALIZATION_BAR_LEGENDARY_UNLOCK
            : star < most ? ZDefine.LOCALIZATION_BAR_LEGENDARY_LEVEL_UP
            : ZDefine.LOCALIZATION_BAR_LEGENDARY_LEVEL_MAX;
        // Changes only the look. Upgrade checks the conditions again on a click and tells the
        // player when badges are missing.
        _ButtonUnlock.LooksDisabled = have < need || star >= most;
        // When no badges are needed up to the last star, the collection button disappears and the
        // shop shortcut gets 0 instead of the pilot's package.
        bool needsBadges = pilot.ToLastStar > 0;
        _ButtonMedalCollection.Object.SetActive(needsBadges);
        _uiBarShopPackageShortcut.SetDefaultShopSettingID(needsBadges
            ? ZContentManager.Assets.GetLegendaryWingman(pilot.DesignID).PackageID : 0);
    }

    private async Task Upgrade()
    {
        ZPilotData pilot = _selectedPilot!;
        // Kept from before the request, because the message at the end names the badges this step
        // took.
        long need = pilot.NextStarNeeds;
        if (pilot.Entity is not { } entity || entity.SExp < need || entity.Star >= pilot.Design.StarInfo[^1].SLV)
        {
            // At the top star the click ends without a message. A pilot without an Entity has no
            // badges yet and gets the message, too.
            if (pilot.Entity is not { } known || known.Star < pilot.Design.StarInfo[^1].SLV)
                ZUtility.ShowFloatingWindow(LocalizationManager.Get(NotEnoughBadges), true);
            return;
        }

        // Must be read before the request raises the star; it decides between the joining window
        // and the plain message.
        bool isNew = entity.Star < 1;
        // A failed request, or a window that is gone by now, ends here before sound and animation.
        if (!(await ZClient.Instance!.WingmanStarUpgrade(entity.SerialNumber)).Succeed() || !this.Exists())
            return;
        AudioManager.PlaySound("levelup");
        // The bar fills from empty to full, whatever share it showed before. The tween belongs to
        // the bar image, so KillAll in ShowBond can end it when another pilot is selected.
        await Tween.Count(0d, 1, RollSeconds, share =>
        {
            _imageBondExpBar.FillAmount = (float)share;
            _imageBondExpBar.ShowTip(_goLevelBarEffect);
        }, _imageBondExpBar).Unscaled().Task;
        if (!this.Exists())
            return;
        // Another pilot may have been selected during the roll, and ShowBond would draw that one.
        // The IDs are compared because OnFocus may have put other data into the item.
        if (_selectedPilot?.DesignID == pilot.DesignID)
        {
            _UIEffectPlayer.Play();
            ShowBond();
        }

        // The joining window opens even when another pilot is selected by now. The message is for
        // later stars, and also stands in when the window doesn't open.
        if (isNew && await UIWindowManager.Instance!.OpenWindow<UIPilotJoinedWindow>(window => window.Assign(pilot.DesignID)) is { } joined)
            joined.PlayTimelineEffect();
        else
            ZUtility.ShowFloatingWindow(LocalizationManager.Format(ZDefine.LOCALIZATION_BAR_LEGENDARY_BOND_GAINED, need), true);
    }

    /// <summary>
    /// Finds the open event for the pilot's badges. It first sets everything as if there were none,
    /// so that the button can't lead to the previous pilot's event while the list loads.
    /// </summary>
    private async Task LookForBadges(ZPilotGridItemData item)
    {
        long mission = ZContentManager.Assets.GetLegendaryWingman(item.Data!.DesignID).MissionID;
        _activity = null;
        _ButtonMedalCollection.LooksDisabled = true;
        _textHowToGetBadges.Text = WhyNotNow(mission);
        // Without an event or with events still locked, the list isn't requested and the text from
        // WhyNotNow stays.
        if (mission == 0 || !ZUtility.IsSystemUnlocked(ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY))
            return;
        ZActivityData? found = (await ZUtility.GetActivities()).Find(activity => activity.DesignID == mission);
        if (!this.Exists() || item != _selectedPilotTesselItem)
            return; // another pilot was selected meanwhile
        _activity = found;
        // Find gives null when the event isn't in the list; the explanation set above then stays.
        _ButtonMedalCollection.LooksDisabled = found == null;
        if (found != null)
            _textHowToGetBadges.TextID = HowToGetBadges;
    }

    /// <summary>Text that tells how to unlock the events, or when this one opens again.</summary>
    private static string WhyNotNow(long mission)
    {
        if (!ZUtility.IsSystemUnlocked(ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY))
            return LocalizationManager.Format(EventsBringBadges, ZUtility.GetSystemUnlockHint(ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY));
        AllDataSheet sheets = ZentorDocument.Instance!;
        // An empty day list must be ruled out here, because First below throws when no day
        // matches.
        if (!sheets.Activity.TryGetValue(mission, out Activity? design) || design.DaySetting.Count == 0)
            return LocalizationManager.Get(HowToGetBadges);
        long now = ZClient.Instance!.ServerTime, today = sheets.DayOf(now);
        // Searches from tomorrow to the same weekday next week. In a seven-day week, on weekday 3,
        // a setting of 5 is found after 2 days and a setting of 3 after 7. The remainder lets a
        // setting of 7 match weekday 0.
        long next = Enumerable.Range(1, GameDays.WeekDays).Select(later => today + later)
            .First(day => design.DaySetting.Any(open => open % GameDays.WeekDays == (int)sheets.WeekDayOf(day)));
        return LocalizationManager.Format(BadgesComeAgain, ZContentManager.Assets.GetActivity(mission).Name,
            ZUtility.GetTimeSpanString(TimeSpan.FromSeconds(sheets.BeginOf(next) - now)));
    }

    private void GoWhereBadgesAre()
    {
        // The button takes clicks even when it looks disabled, and then repeats the explanation as
        // a floating message.
        if (_activity == null)
        {
            ZUtility.ShowFloatingWindow(_textHowToGetBadges.Text, true);
            return;
        }

        // Stored before the jump, because the shortcut call takes no argument that names the
        // event.
        GameData.SetData(ZDefine.KEY_SHORTCUT_ACTIVITY_DETAIL_ID, _activity);
        UIShortcut.GoMissionActivity();
    }
}
