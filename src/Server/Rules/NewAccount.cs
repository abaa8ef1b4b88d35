/*
 * Builds the account of a new player: Create sets the starting numbers, AddTeam adds the aircraft
 * and pilots named in the design data, and AddEquipment starts an empty set of boosters. Missing
 * design rows lead to fallback values or a smaller team, not to an error.
 */
using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>What a player begins with.</summary>
public sealed class NewAccount(Players players, AllDataSheet design, ServerSettings settings, GameClock clock)
{
    private const int Coins = 20_000;
    private const int Stones = 500;
    private const int Places = 4;

    public Player Create()
    {
        Player player = players.Create(Secrets.NewShowID());
        Account account = player.Account;
        account.Level = 1;
        account.Coin = Coins;
        account.Stone = Stones;
        account.CreateDate = (int)clock.Now;
        account.Tutorial_Steps = settings.FirstTutorialStep;
        // Starts at the lowest Index in the sheet. An empty sheet yields a pair whose Value is
        // null, and then 1 is used.
        account.Commission = design.Commissions.OrderBy(row => row.Value.Index).FirstOrDefault().Value?.Index ?? 1;
        account.TechnologyCenter = 1;
        account.Prefs = "{}";
        // Energy starts full. Only a row for exactly level 1 counts; without one both numbers are
        // 0.
        account.MaximumActionPoint = account.ActionPoint = (int)(design.GameConfigs?.Level2ActionPointMax.FirstOrDefault(row => row.Level == 1)?.MaximumActionPoint ?? 0);
        // Settlement counts recovered energy from this moment.
        account.ActionPointRefreshDate = (int)clock.Now;
        AddTeam(player);
        AddEquipment(player);
        return player;
    }

    private static Design.BattleConfig Empty { get; } = new();

    private void AddTeam(Player player)
    {
        BattleConfig config = design.BattleConfigs ?? Empty;
        // The leader comes first. Entries whose aircraft isn't in the design data drop out, and so
        // do their pilots, since the list of pilots is made from this team.
        AircraftInfo[] team = [.. config.Wingmans.Prepend(config.Leader ?? new AircraftInfo()).Where(info => design.Airplanes.ContainsKey(info.AircraftID))];
        player.Account.AirplaneBackpack = [.. team.Select(info => AddAircraft(player, info.AircraftID).ID)];
        IEnumerable<long> pilots = team.Select(info => info.WingManID).Concat(design.GameConfigs?.TutorialWingman ?? []);
        // A pilot may be named both by the team and by the tutorial, so Distinct keeps him from
        // joining twice. Aircraft aren't filtered like that: two entries of one kind give two
        // aircraft.
        player.Account.WingmanBackpack = [.. pilots.Where(design.Wingmen.ContainsKey).Distinct().Select(pilot => AddPilot(player, pilot).ID)];
    }

    /// <summary>
    /// Only makes the entity; AddTeam collects the ids and fills the backpack in one go. No deed is
    /// counted, unlike in Items.AddAircraft.
    /// </summary>
    private static AirplaneEntity AddAircraft(Player player, long id)
    {
        var aircraft = player.Add<AirplaneEntity>();
        aircraft.Template = id;
        aircraft.EngineLv = aircraft.ArmorLv = aircraft.FireControlLv = aircraft.GunLv = aircraft.RocketLv = aircraft.MissileLv = 1;
        aircraft.EngineUpCD = aircraft.ArmorUpCD = aircraft.FireControlUpCD = aircraft.GunUpCD = aircraft.RocketUpCD = aircraft.MissileUpCD = -1;
        return aircraft;
    }

    private static WingmanEntity AddPilot(Player player, long id)
    {
        var pilot = player.Add<WingmanEntity>();
        pilot.Template = id;
        pilot.Lv = 1;
        pilot.Star = 1;
        return pilot;
    }

    private void AddEquipment(Player player)
    {
        Account account = player.Account;
        _ = Places;
        account.BattleItems = JsonSerializer.Serialize(new Dictionary<string, int>());
    }
}
