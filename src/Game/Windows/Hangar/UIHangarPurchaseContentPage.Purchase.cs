/*
 * Takes a purchase from the button to the new aircraft. Purchase and ButtonSynthesisOnClick check
 * what the player has and open a confirm window, whose action sends the request to the server.
 * After a success PlayerNewAircraftAcquired updates the page and shows the aircraft. The actions
 * keep the aircraft or blueprint found at the click, so a later selection doesn't change the
 * order.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Buys the aircraft for which the window was opened, even if another one is selected by then.
public sealed partial class UIHangarPurchaseContentPage
{
    private void Purchase(long currency)
    {
        if (Aircraft is not { } aircraft || ZClient.Account is not { } account)
            return;
        bool isCoin = currency == ZDefine.ITEM_COIN;
        (long price, long owned) = isCoin ? (aircraft.Design.Coin, account.Coin) : (aircraft.Design.Stone, account.Stone);
        // An equal amount is enough. With 100 owned and a price of 120 the mall window opens and
        // nothing is bought; with 120 owned the question follows.
        if (owned < price)
        {
            ZUtility.ShowMallGeneralContentWindow(currency, isRequiredItemEnough: false, needed: price);
            return;
        }

        ZUtility.Open<UIHangarPurchaseConfirmWindow>(window =>
        {
            window.Assign(currency, price, owned, aircraft);
            window.SetConfirmAction(() => ServerAirplaneBuy(aircraft.DesignID, isCoin ? 1 : 2).Forget());
        });
    }

    private void ButtonSynthesisOnClick()
    {
        // The request needs the serial number of one item, not its design ID, so the last matching
        // blueprint in the backpack is taken. Without one the click does nothing.
        if (Aircraft is not { } aircraft
            || ZClient.Account?.ItemBackpack?.Select(id => ItemEntity.Resolve(id.ID))
                .LastOrDefault(item => item?.Template == _bluePrintDesignID) is not { } blueprint)
        {
            return;
        }

        ZUtility.Open<UIHangarPurchaseConfirmWindow>(window =>
        {
            window.Assign(_bluePrintDesignID, _requiredBluePrintAmount, _ownedBluePrintAmount, aircraft);
            window.SetConfirmAction(() => ServerSynthesis(blueprint.SerialNumber).Forget());
        });
    }

    /// <summary>
    /// Holds the full-screen lock through the request and the awaited windows, so that another
    /// effect using the same key waits its turn.
    /// </summary>
    private async Task ServerAirplaneBuy(long aircraft, int costItemType)
    {
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        NetAirplaneBuyAck ack = await ZClient.Instance!.AirplaneBuy(aircraft, costItemType);
        if (ack.Succeed() && ZUtility.GetAircraftData(ack.AirplaneEntityID) is { } bought)
            await PlayerNewAircraftAcquired(bought.DesignID);
    }

    private async Task ServerSynthesis(long itemEntityID)
    {
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        NetSynthesisAck ack = await ZClient.Instance!.Synthesis(itemEntityID);
        if (!ack.Succeed())
            return;
        long built = ack.Reward.FirstOrDefault().cid.ID;
        // Checked first, because PlayerNewAircraftAcquired reads the table at this ID.
        if (ZentorDocument.Instance!.Airplanes.ContainsKey(built))
            await PlayerNewAircraftAcquired(built);
        else
            Log.Error($"Invalid aircraft gained ... design ID = {built}");
    }

    private async Task PlayerNewAircraftAcquired(long aircraft)
    {
        if (_aircraftAdapter.IsInitialized)
        {
            // The grid's items are updated in place, so the counts must be new before the redraw.
            CountOwned(_aircraftAdapter.Data);
            _aircraftAdapter.RefreshItems();
        }

        RefreshPrices();
        await UIAircraftAcquiredWindow.Show(window =>
            window.Assign(aircraft, ZentorDocument.Instance!.Airplanes[aircraft].Star, UIAircraftAcquiredWindow.IsNew(aircraft)));
        await UIAppStoreConfirmWindow.OfferAfter(aircraft);
    }
}
