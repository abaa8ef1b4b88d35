/*
 * Brings a player's state up to the present moment, so that the request that follows works on
 * settled values. Settle first puts right times that lie ahead of the clock, because later steps
 * calculate from them; energy, tryouts, the new day, the season and event news follow. BeginDay
 * relies on the marks kept by LastDays, so that a day that comes round again isn't rewarded twice.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Applies the changes that time makes to a player: new days, seasons, events, ended waits. Runs before each request.
/// </summary>
public sealed class Settlement(
    AllDataSheet design, Deeds deeds, Tryouts tryouts, Activities activities, Seasons seasons, WrongClock wrongClock, GameClock clock)
{
    public void Settle(Player player)
    {
        if (!clock.IsLost)
        {
            // Served is the time of the last settlement, so an earlier present means that the
            // clock has gone back.
            if (clock.Now < player.Served)
                wrongClock.Heal(player);
            player.Served = clock.Now;
        }

        Energy(player.Account);
        tryouts.Settle(player);
        if (player.Records[Record.Day] != clock.Day)
            BeginDay(player);
        seasons.Of(player); // creates the season's missions, so that deeds count for them before the window is opened
        Events(player);
    }

    private void Events(Player player)
    {
        HashSet<long> open = [.. activities.Open().Select(activity => activity.Id)];
        foreach (long id in design.Activity.Keys)
        {
            if (open.Contains(id) && player.Records[Record.EventTold, id] == 0)
                Notices.Raise(player, News.Events);
            // Back to 0 once the event is closed, so that its news is raised again if it reopens.
            player.Records[Record.EventTold, id] = open.Contains(id) ? 1 : 0;
        }
    }

    private void Energy(Account account)
    {
        int unit = (int)(design.GameConfigs?.ActionPointRecoverUnit ?? 0);
        long refreshed = (uint)account.ActionPointRefreshDate, passed = clock.Now - refreshed; // read without a sign it lasts until 2106
        if (unit <= 0 || passed < unit)
            return;
        if (account.ActionPoint < account.MaximumActionPoint)
            account.ActionPoint = (int)Math.Min(account.MaximumActionPoint, account.ActionPoint + passed / unit);
        // Keeps the unfinished part of a unit: with a unit of 300 and 750 seconds passed, 2 points
        // are added and the date moves by 600, leaving 150. It moves at full energy too, so time
        // spent full gives no points later.
        account.ActionPointRefreshDate = (int)(refreshed + passed / unit * unit);
    }

    private void BeginDay(Player player)
    {
        Account account = player.Account;
        // Read before Record.Day is replaced, as the marks below belong to the day that ends.
        long left = player.Records[Record.Day];
        if (account.LoginRewardReceived)
            LastDays.Add(player, Record.CalendarDay, left);
        if (account.LoginRewardReceived_newbie)
            LastDays.Add(player, Record.NewbieDay, left);
        LastDays.Add(player, Record.PlayedDay, left);
        player.Records[Record.Day] = clock.Day;
        account.LoginRewardReceived = LastDays.Has(player, Record.CalendarDay, clock.Day);
        account.LoginRewardReceived_newbie = LastDays.Has(player, Record.NewbieDay, clock.Day);
        if (!account.LoginRewardReceived && account.LoginRewardCount >= design.GameConfigs?.LoginRewardRepeatCount)
            account.LoginRewardCount = 0; // the calendar begins again
        account.ADRewardCount_AP = account.ADRewardCount_Battle = 0;
        account.CostGrowing = "";
        foreach (WingmanEntity pilot in player.All<WingmanEntity>(account.WingmanBackpack))
            pilot.GiftCount = pilot.ShotCount = 0;
        foreach ((long group, _) in player.Records.Of(Record.GroupRewards).ToArray())
            player.Records[Record.GroupRewards, group] = 0;
        GachaStates.BeginDay(player);
        if (!LastDays.Has(player, Record.PlayedDay, clock.Day))
            deeds.Add(player, UnlockType.CatOneofCase.LoginDay, 1);
    }
}
