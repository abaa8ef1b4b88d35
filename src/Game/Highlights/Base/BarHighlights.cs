/*
 * Puts badges on the bar for a free drink to collect, for new guests, and for a drink or present
 * that the selected guest would take. Each class ties its nodes to a check in OnRegister and then
 * names the events that call Notify for them. The first two checks return the moment from which
 * the badge counts, the third returns yes or no. The third also depends on the guest named by the
 * last BAR_PILOT_SELECTED event, which its two nodes share.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

// Badges of the bar.

/// <summary>A free drink can be collected.</summary>
public sealed class ZHighlight_Base_Bar_Ticket_Receivable : ZHighlight
{
    private const string Node = "Base.Bar.Ticket";

    protected override Task OnRegister()
    {
        Group("Base", "Base.Bar");
        // A player who has the maximum number can't collect another one.
        CountFrom(Node, "Base.Bar", () => ZClient.Account is { } account
            && account.BarFreeShot < ZentorDocument.Instance!.GameConfigs.MaxWineTicket
            && account.AffectionLeft(ZentorDocument.Instance) > 0
            ? account.BarFreeShotRefreshDate : long.MaxValue);
        // Collecting or using a free drink moves the number across the maximum, which switches the
        // check between a date and long.MaxValue.
        ListenToAccount(nameof(Account.BarFreeShot), () => Notify(Node));
        NotifyAt(EGameEvent.BAR_FREE_TICKET_RECEIVED, Node);
        NotifyAt(EGameEvent.BAR_STU_GAVE, Node);
        return Task.CompletedTask;
    }
}

/// <summary>New guests sit at the tables, and the player still has something to give them.</summary>
public sealed class ZHighlight_Base_Bar_Wingman_Refresh : ZHighlight
{
    private const string Node = "Base.Bar.List.Refresh";

    protected override Task OnRegister()
    {
        Group("Base", "Base.Bar");
        // long.MaxValue is a moment that doesn't come, so there is no badge without an account or
        // once no affection is left to give.
        CountFrom(Node, "Base.Bar", () => ZClient.Account is { } account && account.AffectionLeft(ZentorDocument.Instance!) > 0
            ? account.BarWingmanRefreshDate : long.MaxValue);
        NotifyAt(EGameEvent.BAR_PILOT_UPDATED, Node);
        NotifyAt(EGameEvent.BAR_STU_GAVE, Node);
        return Task.CompletedTask;
    }
}

/// <summary>The pilot who is selected would take a drink or present that the player has.</summary>
public sealed class ZHighlight_Base_Bar_Bond_Upgradable : ZHighlight
{
    private const string Guest = "Base.Bar.List.Select", Drink = "Base.Bar.BuyDrink", Gift = "Base.Bar.GiveGift";

    /// <summary>
    /// Stays 0 until a guest is selected, and TakesMore answers false for 0.
    /// </summary>
    private long _selectedPilotDesignID;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_BAR;

    private static GameConfig Config => ZentorDocument.Instance!.GameConfigs;

    protected override Task OnRegister()
    {
        Group(Guest);
        Count(Drink, Guest, CheckCanSendWineToPilot);
        Count(Gift, Guest, CheckCanSendGiftToPilot);
        Listen<ZentorEventBarPilotSelectedArgs>(EGameEvent.BAR_PILOT_SELECTED, args =>
        {
            _selectedPilotDesignID = args.PilotDesignID;
            Notify(Drink);
            Notify(Gift);
        });
        NotifyAt(EGameEvent.BAR_STU_GAVE, Drink, Gift);
        NotifyAt(EGameEvent.ITEM_ENTITY_CHANGED, Drink, Gift);
        return Task.CompletedTask;
    }

    private bool CheckCanSendWineToPilot() =>
        TakesMore(pilot => pilot.ShotCount, Config.WineNumber) && ZClient.Account is { } account
        && (account.BarFreeShot > 0 || account.Coin > Config.WineCoin);

    private bool CheckCanSendGiftToPilot() =>
        TakesMore(pilot => pilot.GiftCount, Config.GiftNumber) && ZUtility.GetOwnedItemByType(ItemType.Gift).Exists(gift => gift.Count > 0);

    /// <summary>
    /// Shared by both checks: had picks the number already given, most is its limit. With a limit
    /// of 3, a guest who had 2 passes and one who had 3 doesn't.
    /// </summary>
    private bool TakesMore(Func<WingmanEntity, int> had, long most)
    {
        if (_selectedPilotDesignID == 0)
            return false;
        WingmanEntity? pilot = ZUtility.GetPilotDataInBar(_selectedPilotDesignID).Entity;
        // A guest without an entity counts as one with 0 stars who has been given nothing. A guest
        // at the highest star level takes nothing more, whatever the numbers are.
        return (pilot?.Star ?? 0) < ZUtility.GetMaxPilotStarLevel() && (pilot == null ? 0 : had(pilot)) < most;
    }
}
