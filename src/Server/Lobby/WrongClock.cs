/*
 * Pulls back the times of a player that lie further ahead than the present clock allows, and
 * leaves the others as they are. Settlement calls Heal when the clock shows less than the time
 * last served, before it calculates anything from these values. Starting times are capped at now,
 * ending times at now plus the full wait from the design.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Repairs a player's times after the computer's clock was ahead and has been set right: times in the future are moved to now,
/// and waits are cut to their full length.
/// </summary>
public sealed class WrongClock(AllDataSheet design, Parts parts, GameClock clock)
{
    public void Heal(Player player)
    {
        Account account = player.Account;
        GameConfig config = design.GameConfigs ?? new GameConfig();
        long now = clock.Now;
        if ((uint)account.ActionPointRefreshDate > now)
            account.ActionPointRefreshDate = (int)now;
        if (account.TryoutStartTs > now)
            account.TryoutStartTs = now;
        // This is the end of a wait, so it may lie ahead, but by no more than one full wait: at
        // 1000 with a wait of 600, 5000 becomes 1600.
        if (account.BarFreeShotRefreshDate > now + config.WineTicketResetTime)
            account.BarFreeShotRefreshDate = now + config.WineTicketResetTime;
        if (account.BarWingmanRefreshDate > now + config.BarRefreshTime)
            account.BarWingmanRefreshDate = now + config.BarRefreshTime;

        // Leave out aircraft that only a later version knows.
        foreach (AirplaneEntity aircraft in player.All<AirplaneEntity>(account.AirplaneBackpack)
            .Where(aircraft => design.Airplanes.ContainsKey(aircraft.Template)))
        {
            foreach (EAirplaneEquipmentType part in Enumerable.Range(0, AirplaneParts.Kinds).Cast<EAirplaneEquipmentType>())
                if (parts.RowOf(aircraft).TrackOf(part).ElementAtOrDefault(aircraft.LevelOf(part) - 1)?.CDU is { } upgrade
                    && aircraft.EndOf(part) > now + upgrade.Time)
                {
                    aircraft.SetEnd(part, (int)(now + upgrade.Time));
                }
        }

        foreach (DispatchEntity mission in player.All<DispatchEntity>(account.DispatchBackpack))
            if (design.Dispatch.GetValueOrDefault(mission.Template) is { } errand && mission.Finish_TS > now + errand.Time)
                mission.Finish_TS = now + errand.Time;
        foreach (GachaEntity state in player.Records.Of(Record.Gacha)
            .Select(entry => player.Find<GachaEntity>(entry.Value)).OfType<GachaEntity>())
        {
            // One cooldown that reaches beyond tomorrow's start clears all three.
            if (Math.Max(state.FreeCD, Math.Max(state.NFreeCD, state.ADFreeCD)) > clock.Tomorrow)
                state.FreeCD = state.NFreeCD = state.ADFreeCD = 0;
        }

        // Copied to an array first, because the loop writes to the records that it reads.
        foreach ((long shop, _) in player.Records.Of(Record.ShopOpened).Where(entry => entry.Value > now).ToArray())
            player.Records[Record.ShopOpened, shop] = now;
        // A beginning on the next day is still accepted; a later one is pulled back to it and its
        // term cleared.
        if (player.Records[Record.SeasonBegan] > clock.Day + 1)
        {
            player.Records[Record.SeasonBegan] = clock.Day + 1;
            player.Records[Record.SeasonTerm] = 0;
        }

        if (player.Find<Season>(account.SeasonID) is { } season && season.DayRefresh > clock.Tomorrow)
            season.DayRefresh = clock.Now;
    }
}
