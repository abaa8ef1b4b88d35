using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Gives a new player the first aircraft, pilots, items and money.</summary>
public sealed class NewAccount(
    Players players, Names names, Items items, Levels levels, Deeds deeds, Fleets fleets,
    SystemUnlocks systems, Mailbox mails, AllDataSheet design, ServerSettings settings, GameClock clock)
{
    private const int Coins = 2_000;
    private const int Stones = 100;
    private const int FirstHelmets = 3;

    // Some of each item that players can use. More of them comes with the first letters.
    private static readonly (long Item, int Count)[] _supplies =
    [
        (ZDefine.ITEM_BAR_FREE_SHOT, 3), (ZDefine.ITEM_ENERGY_CANISTER, 2),
        (ZDefine.ITEM_GOLD_GACHA_TICKET, 2), (ZDefine.ITEM_SILVER_GACHA_TICKET, 3),
        (ZDefine.ITEM_COPPER_GACHA_TICKET, 5), (ZDefine.ITEM_RDRES_COMMON, 20), (ZDefine.ITEM_RDRES_RARE, 5), (ZDefine.ITEM_RDRES_EPIC, 2),
        (50300001, 5), (50910001, 5), (50920001, 10), (50920003, 5),
    ];

    /// <param name="language">Language of the first name, as the client sends it.</param>
    public Player Create(string? language)
    {
        Player player = players.Create(Secrets.NewShowID());
        Account account = player.Account;
        account.Level = 1;
        account.Coin = Coins;
        account.Stone = Stones;
        account.CreateDate = account.ActionPointRefreshDate = (int)clock.Now;
        account.MaximumActionPoint = account.ActionPoint = levels.MaximumEnergy(1);
        account.Tutorial_Steps = settings.FirstTutorialStep;
        account.Prefs = "{}";
        names.GiveFirst(player, language);

        deeds.AddMedals(player);
        AddTeam(player);
        AddRank(player);
        account.TechnologyCenter = 1;
        levels.OpenTechnology(player);
        foreach ((long item, int count) in _supplies.Where(supply => design.Items.ContainsKey(supply.Item)))
            items.Give(player, item, count);
        fleets.AddFirst(player);
        if (account.Tutorial_Steps >= ZDefine.GUIDE_FINISHED_STEP)
            EndTutorial(player);
        mails.Welcome(player.Id);
        return player;
    }

    /// <summary>Adds to an older account what the game has got since: medals, technology, skins.</summary>
    public void Complete(Player player)
    {
        deeds.AddMedals(player);
        levels.OpenTechnology(player);
        foreach (AirplaneEntity aircraft in player.All<AirplaneEntity>(player.Account.AirplaneBackpack))
            items.AddFirstSkin(player, aircraft.Template);
    }

    /// <summary>Gives a player who skips the tutorial, or a part of it, all that it would have handed out and opened.</summary>
    public void EndTutorial(Player player)
    {
        if (player.Records[Record.TutorialPilot] == 0
            && design.GameConfigs?.TutorialWingman.FirstOrDefault(design.Wingmen.ContainsKey) is > 0 and var pilot)
        {
            items.AddPilot(player, player.Records[Record.TutorialPilot] = pilot);
        }

        OpenSystems(player);
    }

    /// <summary>Adds the aircraft and pilots of the design data's own team, for which the first stage is made.</summary>
    private void AddTeam(Player player)
    {
        BattleConfig config = design.BattleConfigs ?? new BattleConfig();
        AircraftInfo[] team = [.. config.Wingmans.Prepend(config.Leader ?? new AircraftInfo())];
        foreach (AircraftInfo member in team.Where(member => design.Airplanes.ContainsKey(member.AircraftID)))
            items.AddAircraft(player, member.AircraftID);
        foreach (long pilot in team.Select(member => member.WingManID).Where(design.Wingmen.ContainsKey).Distinct())
            items.AddPilot(player, pilot);
    }

    private void AddRank(Player player)
    {
        Account account = player.Account;
        if (design.Commissions.Values.MinBy(rank => rank.Index) is { } first)
        {
            account.Commission = first.Index;
            foreach (long skill in first.SkillID)
                items.AddSkill(player, skill);
        }

        long[] helmets = [.. design.Items.Where(item => item.Value.Type == ItemType.Helmet)
            .Select(item => item.Key).Order().Take(FirstHelmets)];
        account.HelmetsJData = JsonSerializer.Serialize(helmets);
        account.ImageIndex = helmets.FirstOrDefault();
    }

    /// <summary>All that the player has reached, without a window for each.</summary>
    private void OpenSystems(Player player)
    {
        JsonObject prefs = JsonNode.Parse(player.Account.Prefs)!.AsObject();
        foreach (long id in systems.Due(player).ToArray())
        {
            systems.Add(player, id);
            Design.SystemUnlock row = design.SystemUnlock[id];
            const long Both = ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW | ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM;
            _ = long.TryParse((string?)prefs[row.PlayedKey], out long played);
            prefs[row.PlayedKey] = $"{played | row.PlayedBits(Both)}";
        }

        player.Account.Prefs = prefs.ToJsonString();
    }
}
