/*
 * Runs the orders at the bar, from the click on a drink or present to the pilot's answer. The
 * option buttons check flags that UpdatePilotInfo has set. SendDrinkOrGift then opens a window for
 * the number, whose confirm action starts ServerSendMultiDrinkOrGift to send the requests and sum
 * up the rewards. The first pilot is gained through SendGetTutorialPilot instead, with a question
 * and one request. Success on either path leads to Celebrate, which reads the pilot anew and shows
 * the change. While requests run, _served keeps the old bond on screen, so it must be cleared
 * before Celebrate.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Gives drinks and presents to pilots, and lets the player choose the first pilot.
public sealed partial class UIBarRoomPage
{
    /// <summary>
    /// SendDrinkOrGift casts these values by number to UIBarConfirmWindow.ConfirmType, so the order
    /// here must agree with that enum.
    /// </summary>
    public enum CostType
    {
        Ticket,
        Coin,
        Gift,
    }

    /// <summary>
    /// Numbers of localized texts. JoinsForIt is formatted with the pilot's name; OnTheHouse is
    /// also shown by UpdatePilotInfo in place of the ticket count.
    /// </summary>
    private const long OnTheHouse = 810070077, JoinsForIt = 810070090, NothingMissing = 810070092;

    [FromTemplate] private readonly UIItemTesselGridAdapter _itemAdapter = null!;
    [FromTemplate] private readonly UIItemInfo _itemInfo = null!;
    [FromTemplate] private readonly UIText _textReceivableTacit = null!;
    [FromTemplate] private readonly UIButton _btnGiftConfirm = null!;
    [FromTemplate] private readonly UIButton _btnGiftCancel = null!;

    /// <summary>
    /// Outlives a reload of the list: its Pilot and Data tell ReloadGift whose present was selected
    /// last, and which one.
    /// </summary>
    private ZItemGridItemData? _selectedItem;

    /// <summary>The pilot whose drinks are being ordered, with the bond of before: it grows once, when all are there.</summary>
    private (long Pilot, int Star, int Exp) _served;

    /// <summary>The last answer to a drink or present.</summary>
    private long _thanks;

    /// <summary>True when the first pilot was chosen but the bar hasn't been updated yet.</summary>
    private bool _isRecruited;

    /// <summary>Lists the presents, with the pilot's favourite one first.</summary>
    private async Task ReloadGift()
    {
        await Wait.Until(() => _itemAdapter.IsInitialized, Disabled);
        // Read after the wait, because the selection may have changed or gone meanwhile.
        if (_selectedPilot is not { } pilot)
            return;
        _itemAdapter.SetNewData([.. ZUtility.GetOwnedItemByType(ItemType.Gift)
            .Where(gift => gift.Count > 0).Select((gift, index) => new ZItemGridItemData
            {
                Index = index,
                Data = gift,
                Pilot = pilot,
                IsFavorite = gift.DesignID == pilot.Design.FavoriteGift,
                OnClick = ItemItemOnClick,
            })]);
        _itemAdapter.SortByFavorite(pilot.Design.FavoriteGift, false);
        _itemAdapter.ResetItems();
        // For the same pilot the scroll position stays, so several presents can be given in a row
        // without searching again.
        if (_selectedItem?.Pilot?.DesignID != pilot.DesignID)
            _itemAdapter.Offset = 0; // another pilot's may have been scrolled
        // The reload made new item objects, so the former selection is found by its number, and
        // for the same pilot only. If its last piece was given it is no longer listed, and the
        // choice falls to the favourite, then to a present that is nobody's favourite, then to the
        // first. An empty list gives null, which disables the confirm button.
        ItemItemOnClick(
            _itemAdapter.Data.Find(item =>
                _selectedItem?.Pilot?.DesignID == pilot.DesignID && item.Data!.DesignID == _selectedItem.Data!.DesignID)
            ?? _itemAdapter.Data.Find(item => item.IsFavorite)
            ?? _itemAdapter.Data.Find(item => !IsSomebodysFavorite(item.Data!.DesignID))
            ?? _itemAdapter.Data.FirstOrDefault());
    }

    /// <summary>True for a present that is another pilot's favourite.</summary>
    private static bool IsSomebodysFavorite(long gift) => ZentorDocument.Instance!.Wingmen.Values.Any(pilot => pilot.FavoriteGift == gift);

    private void ItemItemOnClick(ZItemGridItemData? item)
    {
        // The old mark is removed before the new one is set, so a second click on the same item
        // leaves it selected.
        if (_selectedItem != null)
            _selectedItem.IsSelectedBarVer = false;
        _selectedItem = item;
        if (item != null)
            item.IsSelectedBarVer = true;
        _itemAdapter.RefreshItems();
        _itemInfo.Assign(item?.Data!.DesignID ?? 0);
        _textReceivableTacit.Text = $"+{(item == null ? 0 : ZUtility.GetReceivableTacit(item.Data!.DesignID, _selectedPilot!.DesignID))}";
        _btnGiftConfirm.Interactable = item != null;
    }

    private async Task ButtonOptionDrinkOnClick()
    {
        // The button merely looks disabled when no drink is possible, so the click still arrives
        // here and can be explained. Free drinks go first: with BarFreeShot at 1 a ticket is used,
        // at 0 coins.
        if (!_canSendShotToPilot)
            Explain(ZDefine.LOCALIZATION_BAR_CAN_NOT_SEND_SHOT_HINT);
        else if (!_uiBarWindow.IsBarTutorialFinished)
            await SendGetTutorialPilot();
        else
            await SendDrinkOrGift(ZClient.Account!.BarFreeShot < 1 ? CostType.Coin : CostType.Ticket);
    }

    private async Task ButtonOptionGiftOnClick()
    {
        // The fades are awaited in turn, so the option menu is gone before the presents appear.
        if (_canEnterGiftMenu)
        {
            await _timelineCtrl.Play("OptionMenuFadeOut");
            await _timelineCtrl.Play("GiftMenuFadeIn");
        }
        else
        {
            Explain(_uiBarWindow.IsBarTutorialFinished
                ? ZDefine.LOCALIZATION_BAR_CAN_NOT_SEND_GIFT_HINT
                : ZDefine.LOCALIZATION_BAR_CAN_NOT_SEND_GIFT_HINT_T);
        }
    }

    /// <summary>Tells why the pilot takes nothing more. One with all stars doesn't tomorrow either.</summary>
    private void Explain(long notToday) =>
        ZUtility.ShowFloatingWindow(LocalizationManager.Get(_hasAllStars ? NothingMissing : notToday), true);

    /// <summary>Asks for the number and gives the drinks or presents.</summary>
    private async Task SendDrinkOrGift(CostType cost)
    {
        // A present needs a selected item as well, since its number and entity id are read from it
        // below.
        if (_selectedPilot is not { } pilot || (cost == CostType.Gift && _selectedItem == null))
            return;
        (long item, long amount, CoreID used) = cost switch
        {
            CostType.Ticket => (ZDefine.ITEM_BAR_FREE_SHOT, 1, new CoreID("Item", ZDefine.ITEM_BAR_FREE_SHOT)),
            CostType.Coin => (ZDefine.ITEM_COIN, Config.WineCoin, new CoreID("Item", ZDefine.ITEM_COIN)),
            _ => (_selectedItem!.Data!.DesignID, 1L, _selectedItem.Data.Entity!.ID),
        };
        // Further drinks would be refused.
        long most = Math.Min(Config.WineNumber - (pilot.Entity?.ShotCount ?? 0), DrinksFor(pilot.ToLastStar));
        // Tickets are a third limit. With a WineNumber of 10, 4 drinks taken today and 8 needed to
        // the last star, the result is 6; with 2 tickets it is 2.
        if (cost == CostType.Ticket)
            most = Math.Min(most, ZClient.Account!.BarFreeShot);
        await UIWindowManager.Instance!.OpenWindow<UIBarSliderConfirmWindow>(window =>
        {
            // Assign must come before the two calls below, because it resets the maximum and the
            // offer to join and sets the type that setItemMax checks.
            window.Assign((UIBarConfirmWindow.ConfirmType)cost, item, amount,
                cost == CostType.Gift ? ZUtility.GetReceivableTacit(item, pilot.DesignID) : Config.WineTacit);
            window.setItemMax((int)most);
            // 0 means no offer: for presents, and for a pilot who has a star already. Otherwise
            // the points still missing count: if the first star needs 100 and SExp is 40,
            // DrinksFor gets 60.
            window.OfferToJoin(
                cost == CostType.Gift || pilot.Entity?.Star > 0 ? 0 : DrinksFor(pilot.GetNextStarNeeds(0) - (pilot.Entity?.SExp ?? 0)));
            // Pilot, item and price are those from the opening of the window, even if the
            // selection changes before the player confirms.
            window.SetConfirmAction(count => ServerSendMultiDrinkOrGift(pilot, used, item, amount, cost, count).Forget());
        });
    }

    /// <summary>Gives them with one request after the other. Only those that were paid are shown, wherever it ends.</summary>
    private async Task ServerSendMultiDrinkOrGift(ZPilotData pilot, CoreID used, long item, long amount, CostType cost, long count)
    {
        // The id is kept for all drinks, although a new pilot gets another one with the first.
        CoreID target = pilot.Entity?.ID ?? new CoreID("Wingman", pilot.DesignID);
        // Taken before the first request, as Celebrate needs the old values to animate from and to
        // see whether the pilot joins.
        int star = pilot.Entity?.Star ?? 0, exp = pilot.Entity?.SExp ?? 0;
        var rewards = new OrderedDictionary<CoreID, int>();
        int done = 0;
        _served = (pilot.DesignID, star, exp);
        try
        {
            using var waiting = new NetworkConnecting.Waiting();
            for (; count > 0; count--)
            {
                // Checked before each request against the price of a single one, as the stock
                // shrinks while the loop runs.
                if (ZItemManager.Instance.GetOwnedItemCount(item) < amount)
                {
                    await MessageBox.Instance!.Show(
                        ZDefine.LOCALIZATION_MESSAGE_WINDOW_DEFAULT_TITLE, ZDefine.LOCALIZATION_COIN_NOT_ENOUGH,
                        MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.None);
                    // Leaves the loop but not the method: what was given so far is still
                    // celebrated.
                    break;
                }

                NetBarGiveSTUAck ack = await ZClient.Instance!.BarGiveSTU(target, used);
                if (!ack.Succeed())
                    continue;
                // Counts successful answers only. Rewards with the same id are added up, so
                // answers with 2 and 3 of one id become a single entry of 5.
                done++;
                foreach (RewardItem reward in ack.FeedbackRewards)
                    rewards[reward.cid] = rewards.GetValueOrDefault(reward.cid) + reward.num;
            }
        }
        finally
        {
            // In a finally block, because after an exception UpdatePilotInfo would otherwise go on
            // showing the old bond.
            _served = default;
        }

        // The page may have been destroyed during the requests. A present passes its number and a
        // drink passes 0, by which Celebrate tells them apart.
        if (done > 0 && Object.Exists())
            await Celebrate(pilot.DesignID, star, exp, cost == CostType.Gift ? item : 0,
                [.. rewards.Select(reward => new RewardItem(reward.Key, reward.Value))]);
    }

    private async Task SendGetTutorialPilot()
    {
        ZPilotData pilot = _selectedPilot!;
        string question = LocalizationManager.Format(JoinsForIt, ZContentManager.Assets.GetWingman(pilot.DesignID).Name);
        MessageBox.UserSelection answer = await MessageBox.Instance!.Show(
            LocalizationManager.Get(OnTheHouse), question, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning);
        if (answer != MessageBox.UserSelection.Yes)
            return;
        // Kept from before the request, for the same comparison in Celebrate as with drinks.
        int star = pilot.Entity?.Star ?? 0, exp = pilot.Entity?.SExp ?? 0;
        if ((await ZClient.Instance!.GetTutorialWingman(pilot.DesignID)).Succeed())
        {
            // Must be set before Celebrate, which then opens no menu at its end; OnEnabled clears
            // it.
            _isRecruited = true;
            new ZentorEventTutorialPilotGainedArgs().SendEvent();
            await Celebrate(pilot.DesignID, star, exp, 0, []);
        }
        else if (!ZUtility.HasTutorialPilot()) // unless somebody else was chosen on another computer meanwhile: then the evening goes on
        {
            return;
        }

        // Reached after a success, and also after a refusal when the player turns out to have a
        // first pilot already.
        ZLobbyModule.Instance?.ActivateMailPanel(true);
        if (Object.Exists() && Object.ActiveInHierarchy)
            await _uiBarWindow.BeginEvening(); // so that the free drinks can be used without leaving the bar
    }

    /// <summary>Animates the bond, shows the pilot's answer, and tells when the pilot joins or gives a present.</summary>
    /// <param name="gift">Number of the present; 0 for a drink.</param>
    private async Task Celebrate(long designID, int oldStar, int oldExp, long gift, RewardItem[] rewards)
    {
        ZPilotData pilot = ZUtility.GetPilotDataInBar(designID);
        // The card gets the new data before UpdatePilotInfo is called, because _selectedPilot is
        // read through the selected card.
        if (_pilotAdapter.Data.Find(item => item.Data?.DesignID == designID) is { } card)
        {
            card.Data = pilot;
            card.NotJoined = pilot.Entity is not { Star: > 0 };
            _pilotAdapter.RefreshItems();
        }

        int star = pilot.Entity?.Star ?? 0;
        // Going from 0 stars to 1 is joining; from 1 to 2 is not.
        bool joins = oldStar == 0 && star > 0;
        if (joins)
            _joinedTonight.Add(designID);
        // Skipped when another pilot was selected or the page was hidden meanwhile; the windows
        // for joining and rewards below still open.
        if (_selectedPilot?.DesignID == designID && Object.ActiveInHierarchy)
        {
            UpdatePilotInfo();
            BondExpBarRolling(pilot, oldStar, oldExp, star, pilot.Entity?.SExp ?? 0);
            _timelineCtrl.Play(gift != 0 ? "GiftMenuFadeOut" : "OptionMenuFadeOut").Forget();
            ZWingmanContent content = ZContentManager.Assets.GetWingman(designID);
            if (!joins)
                Greet(pilot);
            long[] thanks = gift == 0 ? content.BarDrinkChatIDs
                : gift == pilot.Design.FavoriteGift ? content.BarFavouriteChatIDs
                : content.BarGiftChatIDs;
            // The chosen text is stored in _thanks, so that OneOf avoids it next time. A pilot who
            // joins adds the joining texts after it.
            await DoTalk(content.Name, [_thanks = OneOf(thanks, _thanks), .. joins ? content.BarJoinChatIDs : []]);
        }

        if (joins)
            await showPilotJoinedWindow(designID);

        if (rewards.Length > 0)
            await ZUtility.ShowRewardWindow(null, rewards,
                ZDefine.LOCALIZATION_BAR_TRAINIG_REWARD_TITLE, ZDefine.LOCALIZATION_BAR_TRAINIG_REWARD_CONTENT);
        // No menu returns when the evening is about to begin, the page is gone or hidden, or the
        // player is already back at the list of pilots.
        if (_isRecruited || !Object.Exists() || !Object.ActiveInHierarchy || _cgSelectMenu.Interactable)
            return;
        // UpdatePilotInfo has recalculated the flag: after the last present of the day it is
        // false, and the actions are shown instead.
        if (gift != 0 && _canEnterGiftMenu)
            await _timelineCtrl.Play("GiftMenuFadeIn");
        else
            await ShowOptionMenu();
    }

    private static async Task showPilotJoinedWindow(long designID)
    {
        UIPilotJoinedWindow? window = await UIWindowManager.Instance!.OpenWindow<UIPilotJoinedWindow>(opened =>
        {
            opened.SetOnClickAction(null);
            opened.Assign(designID);
        });
        // Without a window there is nothing to wait for, and Celebrate goes on with the rewards.
        if (window == null)
            return;
        window.PlayTimelineEffect();
        await window.WaitFinish();
    }
}
