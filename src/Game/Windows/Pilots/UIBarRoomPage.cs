/*
 * Holds the selected pilot and derives from it what the page displays and permits. OnCreated
 * connects buttons and game events once; each OnEnabled hides the menus, fades in the list and
 * starts ReloadPilot, which fills the list and selects its first pilot through PilotItemOnClick.
 * Each selection runs UpdatePilotInfo, which also sets the flags that the handlers for drinks and
 * presents rely on. SitDown leads from the list to the actions, and the Leave methods lead back
 * one step at a time. Much of the work is started without waiting, so methods check again after an
 * await whether the page still exists.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The bar's second page, with today's pilots. The player selects one and gives drinks and presents until the pilot joins. One menu is
/// shown at a time: pilots, actions, presents.
/// </summary>
public sealed partial class UIBarRoomPage : Component
{
    private const float ScrollSeconds = 0.3f;
    /// <summary>
    /// Number of the text for a player without free drinks; it is formatted with the ticket count
    /// and the price in coins.
    /// </summary>
    private const long OrForCoins = 810070088;

    [FromTemplate] private readonly TimelineController _timelineCtrl = null!;
    [FromTemplate] private readonly CanvasGroup _cgPilotInfo = null!;
    [FromTemplate] private readonly CanvasGroup _cgPilotPortrait = null!;
    /// <summary>
    /// Interactable of this group and the two below also serves as the record of which menu is
    /// open: GoBack reads all three, and Celebrate reads this one.
    /// </summary>
    [FromTemplate] private readonly CanvasGroup _cgSelectMenu = null!;
    [FromTemplate] private readonly CanvasGroup _cgOptionMenu = null!;
    [FromTemplate] private readonly CanvasGroup _cgGiftMenu = null!;

    [FromTemplate] private readonly UIPilotTesselGridAdapter _pilotAdapter = null!;
    [FromTemplate] private readonly UIButton _btnSelectCancel = null!;
    [FromTemplate] private readonly UIButton _btnSelectConfirm = null!;
    [FromTemplate] private readonly UIButton _btnSelectPreviousArrow = null!;
    [FromTemplate] private readonly UIButton _btnSelectNextArrow = null!;

    [FromTemplate] private readonly UIImage _imagePilotPortrait = null!;
    [FromTemplate] private readonly UIButton _btnPilotPortrait = null!;
    [FromTemplate] private readonly UIText _textPilotName = null!;
    [FromTemplate] private readonly UIText _textPilotCallSign = null!;
    [FromTemplate] private readonly UIText _textPilotLine = null!;
    [FromTemplate] private readonly UIImage _imagePilotType = null!;
    [FromTemplate] private readonly UIText _textPilotType = null!;
    [FromTemplate] private readonly UIRarity _uiRarityPilot = null!;
    [FromTemplate] private readonly SceneObject _goPilotBondLevelNotJoinedLower = null!;
    [FromTemplate] private readonly UIText _textDrinksToJoin = null!;
    [FromTemplate] private readonly UIButton _btnPilotStarPreview = null!;
    [FromTemplate] private readonly UIButton _btnPilotInfo = null!;
    [FromTemplate] private readonly UIBarShopPackageShortcut _uiBarShopPackageShortcut = null!;

    [FromTemplate] private readonly UIText _textOwnedTicket = null!;
    [FromTemplate] private readonly UIButton _btnOptionDrink = null!;
    [FromTemplate] private readonly UIText _textPilotShotCount = null!;
    [FromTemplate] private readonly UIButton _btnOptionGift = null!;
    [FromTemplate] private readonly UIText _textPilotGiftCount = null!;
    [FromTemplate] private readonly SceneObject _goHasPilotFavoriteGiftRoot = null!;
    [FromTemplate] private readonly UIButton _btnOptionCancel = null!;

    private UIBarWindow _uiBarWindow = null!;
    /// <summary>
    /// Null while the list is empty. _selectedPilot reads through it, so giving this item new Data
    /// also changes the selected pilot.
    /// </summary>
    private ZPilotGridItemData? _selectedPilotTesselItem;
    /// <summary>
    /// This flag and the two below are set by UpdatePilotInfo for the selected pilot and are out of
    /// date until it runs after a change.
    /// </summary>
    private bool _canSendShotToPilot;
    private bool _canEnterGiftMenu;
    private bool _hasAllStars;

    private static GameConfig Config => ZentorDocument.Instance!.GameConfigs;

    private ZPilotData? _selectedPilot => _selectedPilotTesselItem?.Data;

    /// <summary>Goes back one menu. Called for Escape.</summary>
    public async Task GoBack()
    {
        // Asks from the innermost menu outwards. When none of them is interactable, nothing
        // happens.
        if (_cgGiftMenu.Interactable)
            await LeaveGiftMenu();
        else if (_cgOptionMenu.Interactable)
            await LeaveOptionMenu();
        else if (_cgSelectMenu.Interactable)
        {
            _uiBarWindow.MoveToPage(UIBarWindow.PageType.Counter, true);
            await UIGenericWindow.Stepped;
        }
    }

    public void PilotItemOnClick(ZPilotGridItemData? item)
    {
        // Unmarked first, so that selecting the same item again leaves it marked.
        if (_selectedPilotTesselItem != null)
            _selectedPilotTesselItem.IsSelected = false;
        _selectedPilotTesselItem = item;
        if (item != null)
        {
            item.IsSelected = true;
            _pilotAdapter.SmoothScroll(item.Index, ScrollSeconds);
            // Needs the new selection to be stored already, because it reads _selectedPilot.
            UpdatePilotInfo();
            Greet(item.Data!);
            _timelineCtrl.Play("PilotPortraitFadeIn").Forget();
            _timelineCtrl.Play("PilotInfoFadeIn").Forget();
        }

        _pilotAdapter.RefreshItems();
        // Also runs without an item: the arrows then get index 0, and the event reports pilot 0.
        Arrows.Show(_btnSelectPreviousArrow, _btnSelectNextArrow, item?.Index ?? 0, _pilotAdapter.Data.Count);
        new ZentorEventBarPilotSelectedArgs(item?.Data?.DesignID ?? 0).SendEvent();
    }

    public void PilotItemOnLongPress(ZPilotGridItemData item) => ShowPilot(item.Data);

    /// <summary>Updates picture, type and bond of the pilot, and what can still be given today.</summary>
    public void UpdatePilotInfo()
    {
        // Without a selection everything stays as it was, the flags included.
        if (_selectedPilot is not { } pilot)
            return;
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilot.DesignID);
        WingmanEntity? entity = pilot.Entity;
        // A pilot without an entity counts as having 0 stars, 0 points and nothing taken today.
        int star = entity?.Star ?? 0;
        // What is left for today: with a WineNumber of 10 and a ShotCount of 4, 6 drinks. The
        // value may drop below 0 if the count exceeds the limit; the checks ask for more than 0,
        // and LeftOf shows 0.
        long drinks = Config.WineNumber - (entity?.ShotCount ?? 0), gifts = Config.GiftNumber - (entity?.GiftCount ?? 0);
        bool normal = _uiBarWindow.IsBarTutorialFinished, wantsMore = star < ZUtility.GetMaxPilotStarLevel();

        _imagePilotPortrait.OverrideSprite = null; // the old picture must not be shown with the new name
        // Not awaited, so name, bond and buttons change at once while the picture may follow
        // later.
        ZUtility.SetCachedSprite(_imagePilotPortrait, content.FullPortraitImageAddr, false).Forget();
        _textPilotName.Text = content.Name;
        _textPilotCallSign.TextID = content.CallSignID;
        ZUtility.SetUnitTypeSprite(_imagePilotType, (int)pilot.Design.Label);
        _textPilotType.Text = ZUtility.GetAircraftOrPilotType(pilot.Design.Label);
        // While this pilot's order is being sent, the bond from before it is shown. Celebrate
        // later rolls the bar from there to the new value.
        if (pilot.DesignID == _served.Pilot)
            ShowBond(_served.Star, _served.Exp);
        else
            ShowBond(star, entity?.SExp ?? 0);
        // Offered from the first star until one below the highest: with a maximum of 6, for 1 to 5
        // stars.
        _btnPilotStarPreview.Object.SetActive(star >= 1 && wantsMore);

        // Explain uses this to choose its text. It matters when the last star is gained while the
        // option menu is open, since the player can still click there.
        _hasAllStars = !wantsMore;
        _canSendShotToPilot = drinks > 0 && wantsMore;
        // LooksDisabled instead of Interactable, as the click must still reach the handler that
        // explains the refusal.
        _btnOptionDrink.LooksDisabled = !_canSendShotToPilot;
        _textPilotShotCount.Object.SetActive(normal && wantsMore);
        _textPilotShotCount.Text = LeftOf(drinks, Config.WineNumber);

        List<ZItemData> held = ZUtility.GetOwnedItemByType(ItemType.Gift).FindAll(gift => gift.Count > 0);
        // Presents also require a finished tutorial, which drinks don't: before that, the drink
        // button leads to the choice of the first pilot.
        _canEnterGiftMenu = normal && gifts > 0 && wantsMore;
        _btnOptionGift.LooksDisabled = !_canEnterGiftMenu || held.Count == 0;
        // Does not depend on the presents left today, so the hint remains after the daily limit is
        // reached.
        _goHasPilotFavoriteGiftRoot.SetActive(wantsMore && held.Exists(gift => gift.DesignID == pilot.Design.FavoriteGift));
        _textPilotGiftCount.Object.SetActive(normal && wantsMore);
        _textPilotGiftCount.Text = LeftOf(gifts, Config.GiftNumber);
        // Really disabled, unlike the two option buttons: a pilot with all stars can't be chosen
        // for a treat.
        _btnSelectConfirm.Interactable = wantsMore;
        string tickets = $"{NumberTexts.Grouped[ZClient.Account!.BarFreeShot]} / {Config.MaxWineTicket}";
        // Three cases: the free first round during the tutorial, the ticket count while there are
        // tickets, and at 0 tickets the count together with the price in coins.
        _textOwnedTicket.Text = !normal ? LocalizationManager.Get(OnTheHouse)
            : ZClient.Account.BarFreeShot > 0 ? tickets
            : LocalizationManager.Format(OrForCoins, tickets, NumberTexts.Grouped[Config.WineCoin]);

        static string LeftOf(long left, long most) =>
            $"{LocalizationManager.Get(ZDefine.LOCALIZATION_BAR_PILOT_DRINK_COUNT)} : {Math.Max(left, 0)} / {most}";
    }

    protected override void OnCreated()
    {
        // Needed by nearly everything below, since the page asks its window whether the tutorial
        // is finished and which pilots are offered.
        _uiBarWindow = Object.GetInParents<UIBarWindow>()!;
        _btnSelectCancel.Click.Add(GoBack);
        _btnSelectConfirm.Click.Add(SitDown);
        _btnSelectPreviousArrow.Click.Add(() => SelectNeighbour(-1));
        _btnSelectNextArrow.Click.Add(() => SelectNeighbour(1));
        _btnPilotRefreshing.Click.Add(ButtonPilotRefreshingOnClick);
        _btnPilotStarPreview.Click.Add(() => ZUtility.Open<UIPilotStarPreviewWindow>(window => window.Assign(_selectedPilot!)));
        _btnPilotInfo.Click.Add(() => ShowPilot(_selectedPilot));
        _btnPilotPortrait.Click.Add(Nudge);
        _btnOptionDrink.Click.AddOnce(ButtonOptionDrinkOnClick);
        _btnOptionGift.Click.AddOnce(ButtonOptionGiftOnClick);
        _btnOptionCancel.Click.AddOnce(LeaveOptionMenu);
        _btnGiftCancel.Click.AddOnce(LeaveGiftMenu);
        _btnGiftConfirm.Click.AddOnce(() => SendDrinkOrGift(CostType.Gift));
        this.Listen(EGameEvent.RESOURCE_CHANGED, WhileSeen(UpdatePilotRefreshingInfo));
        // Can also run between the requests of one order, which is why UpdatePilotInfo has to
        // respect _served. ReloadGift then drops presents that are used up and keeps the selection
        // if possible.
        this.Listen(EGameEvent.ITEM_ENTITY_CHANGED, WhileSeen(() =>
        {
            UpdatePilotInfo();
            ReloadGift().Forget();
        }));
        // Not wrapped in WhileSeen, because BeginDay checks by itself whether the page is visible.
        this.Listen(EGameEvent.DAY_CHANGED, BeginDay);
    }

    protected override void OnEnabled()
    {
        // Both belong to a single visit. A leftover _isRecruited would keep Celebrate from
        // bringing a menu back.
        _isRecruited = _isSeated = false;
        _btnSelectCancel.Object.SetActive(_uiBarWindow.IsBarTutorialFinished);
        // A menu left open on the last visit would otherwise still count as open for GoBack and
        // show behind the list.
        foreach (CanvasGroup menu in (CanvasGroup[])[_cgPilotInfo, _cgPilotPortrait, _cgSelectMenu, _cgOptionMenu, _cgGiftMenu])
            HideCanvasGroup(menu);
        _timelineCtrl.Play("SelectMenuFadeIn").Forget();
        UpdateCountDown();
        ReloadPilot().Forget();
        new ZentorEventUIBarRoomEnteredArgs().SendEvent();
    }

    private static void HideCanvasGroup(CanvasGroup group)
    {
        // Alpha alone would make the group invisible, yet it would still catch touches and pass as
        // the open menu.
        group.Alpha = 0;
        group.Interactable = false;
        group.BlocksTouches = false;
    }

    /// <summary>A random text; the last one again only when there are no others.</summary>
    private static long OneOf(long[] texts, long last)
    {
        // With texts 7 and 8 and 7 as the last, 8 is certain. With 7 alone it is repeated, and an
        // empty array gives 0.
        long[] others = [.. texts.Where(text => text != last)];
        if (others.Length == 0)
            others = texts;
        return others.Length > 0 ? others[Random.Shared.Next(others.Length)] : 0;
    }

    /// <summary>Opens the pilot's details.</summary>
    private static void ShowPilot(ZPilotData? pilot)
    {
        if (pilot != null)
            ZUtility.Open<UIPilotTrainItem>(ZDefine.WINDOW_PILOT_TRAIN_ITEM_WINDOW, window => window.Assign(pilot, true, true));
    }

    private Action WhileSeen(Action call) => () =>
    {
        // Checked when the event comes, not when the listener is added. Events missed while hidden
        // are not made up for; OnEnabled and SitDown load the lists again.
        if (Object.ActiveInHierarchy)
            call();
    };

    /// <summary>Everybody can be treated again, and the price for new pilots is the first one.</summary>
    private async Task BeginDay()
    {
        // The order matters: a hidden page sends no request, and after the answer the page may no
        // longer exist.
        if (!Object.ActiveInHierarchy || !(await ZClient.Instance!.GetPlayerUpdate()).Succeed() || !Object.Exists())
            return;
        UpdatePilotInfo();
        UpdatePilotRefreshingInfo();
    }

    /// <summary>Lists today's pilots, or those from whom the player chooses the first one.</summary>
    private async Task ReloadPilot()
    {
        // OnEnabled starts this without waiting, so the grid may not be ready yet.
        await Wait.Until(() => _pilotAdapter.IsInitialized, Disabled);
        List<ZPilotData> offered = _uiBarWindow.IsBarTutorialFinished
            ? [.. _uiBarWindow.PilotList.Select(ZUtility.GetPilotDataInBar)]
            : [.. Config.TutorialWingman.Select(ZUtility.GetPilotDataInBar)];
        // Keeps the page usable when neither source names a pilot: three random ones are offered.
        if (offered.Count == 0)
            offered = ZUtility.GetRandomPilotData(3);
        HashSet<long> away = ZUtility.GetUnitsOnErrands();
        // Index equals the position in the list, on which SelectNeighbour, the arrows and the
        // scrolling depend.
        _pilotAdapter.SetNewData([.. offered.Select((pilot, index) => new ZPilotGridItemData
        {
            Index = index,
            Data = pilot,
            NotJoined = pilot.Entity is not { Star: > 0 },
            IsAway = away.Contains(pilot.Entity?.SerialNumber ?? 0),
            OnClick = PilotItemOnClick,
            OnLongPress = PilotItemOnLongPress,
        })]);
        _pilotAdapter.ResetItems();
        // The items are new objects, so the selection has to be made again. An empty list passes
        // null and clears it.
        PilotItemOnClick(_pilotAdapter.Data.FirstOrDefault());
    }

    private void SelectNeighbour(int step)
    {
        // At either end ElementAtOrDefault gives null and the selection stays: from index 0, a
        // step of -1 asks for element -1.
        if (_selectedPilotTesselItem is { } item && _pilotAdapter.Data.ElementAtOrDefault(item.Index + step) is { } next)
            PilotItemOnClick(next);
    }

    /// <summary>Shows what can be done for the selected pilot, instead of the list.</summary>
    [BoundInTemplate]
    public void OnPilotConfirm()
    {
        _timelineCtrl.Play("SelectMenuFadeOut").Forget();
        _timelineCtrl.Play("OptionMenuFadeIn").Forget();
    }

    private async Task SitDown()
    {
        // Stays true through the actions and presents, until LeaveOptionMenu returns to the list.
        _isSeated = true;
        _timelineCtrl.Play("SelectMenuFadeOut").Forget();
        _uiBarShopPackageShortcut.Assign();
        // Started already here, so that the presents can be ready by the time the player opens
        // their menu.
        ReloadGift().Forget();
        await ShowOptionMenu();
    }

    private async Task ShowOptionMenu()
    {
        await _timelineCtrl.Play("OptionMenuFadeIn");
        // Sent after the fade, so listeners find the menu fully shown. It is sent on each return
        // to the actions too, from the presents or after a treat.
        new ZentorEventUIBarRoomOptionMenuEnteredArgs().SendEvent();
    }

    private async Task LeaveOptionMenu()
    {
        await _timelineCtrl.Play("OptionMenuFadeOut");
        // Cleared before RefreshWhenDue, and that is awaited before the list fades in, so a
        // refresh takes place while neither menu is shown.
        _isSeated = false;
        await RefreshWhenDue();
        await _timelineCtrl.Play("SelectMenuFadeIn");
    }

    private async Task LeaveGiftMenu()
    {
        await _timelineCtrl.Play("GiftMenuFadeOut");
        // Leads to the actions and not to the list, so the pilot stays selected and _isSeated
        // stays true.
        await ShowOptionMenu();
    }
}
