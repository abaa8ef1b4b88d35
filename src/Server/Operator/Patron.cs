using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Lobby;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// Changes and reads players' accounts directly, for tests and tools. The clients get the changes with their next answer.
/// </summary>
public sealed partial class Patron(Gate gate, Players players, PlayerRequests requests, Items items,
    Levels levels, Flights flights, NewAccount accounts, Mailbox mails, AllDataSheet design)
{
    private const int Rich = 2_400_000;

    /// <summary>Titles of letters are ten apart, and not all numbers are taken.</summary>
    private const long FirstLetter = 840000011, LastLetter = 840000991;

    /// <param name="account">The account's number.</param>
    /// <param name="id">Design id of an item, an aircraft, a skin or a pilot.</param>
    /// <param name="count">Number of items or aircraft.</param>
    /// <returns>False when no row has that id.</returns>
    public bool Give(long account, long id, int count) => Change(account, player =>
    {
        if (design.AirplaneSkins.ContainsKey(id))
            items.AddSkin(player, id);
        else if (CategoryOf(id) is { } category)
            items.Give(player, new CoreID(category, id), count);
        else
            return false;
        return true;
    });

    /// <summary>Experience of the player's own.</summary>
    public void Teach(long account, int experience) => Change(account, player =>
    {
        levels.AddPlayerExp(player, experience);
        return true;
    });

    /// <summary>Ends the tutorial and gives all that it hands out. Does nothing if it is over.</summary>
    public void SkipTutorial(long account) => Change(account, player =>
    {
        if (player.Account.Tutorial_Steps >= ZDefine.GUIDE_FINISHED_STEP)
            return false;
        player.Account.Tutorial_Steps = ZDefine.GUIDE_FINISHED_STEP;
        accounts.EndTutorial(player);
        return true;
    });

    /// <summary>Raises the player to a level at which all parts of the game are open, and ends the tutorial.</summary>
    public void Practise(long account) => Change(account, player =>
    {
        levels.AddPlayerExp(player, 5_000);
        accounts.EndTutorial(player);
        return true;
    });

    /// <summary>
    /// Makes a rich player who has played for long and won every other stage, so that all lists and windows have content.
    /// </summary>
    public void Endow(long account) => Change(account, player =>
    {
        foreach ((long id, Stage stage) in design.Stages.OrderBy(stage => stage.Key))
            if (stage.GameMode == GameMode.Main && flights.IsOpen(player, id))
                flights.Win(player, id, null, null, reputation: 4000,
                    id % 2 == 0 ? [0, 0, 0] : [1, 2, 1], kills: 120, mileage: 900, new Flights.Report());
        levels.AddPlayerExp(player, 60_000);
        levels.AddTechnologyExp(player, 5_000);
        foreach ((long id, Item item) in design.Items)
            items.Give(player, id, item.Type is ItemType.Coin ? Rich : item.Type is ItemType.Stone ? Rich / 100 : 12 + (int)(id * 7 % 88));
        AddAircraft(player);
        AddPilots(player);
        foreach (long skill in design.PlayerSkills.Keys)
            items.AddSkill(player, skill);
        accounts.EndTutorial(player); // systems that are open from the present level on
        for (long title = FirstLetter; title <= LastLetter; title += 10)
            if (design.StringTable.ContainsKey(title))
                mails.Send(account, EMailType.EMT_GMTOOL, $"{title}", $"{title + 1}",
                    new Mailbox.Attachment(Items.Category, ZDefine.ITEM_STONE, 50),
                    new Mailbox.Attachment(Items.Category, ZDefine.ITEM_COIN, 12_000));
        return true;
    });

    /// <summary>
    /// Changes the design data so that each ten draws contain an aircraft, for tests and tools that need one at once.
    /// </summary>
    public void Promise(long gacha) => gate.Alone(() =>
    {
        Give ten = design.Give[design.Gacha[gacha].NGeneralSetting.GeneralDraw];
        GiveType drawn = ten.GiveType[0];
        IDNumber[] aircraft = [.. drawn.ST.CS.ID.Where(scope => design.GiveScopePro[scope.ID].Table == nameof(AllDataSheet.Airplanes))];
        foreach (IDNumber scope in aircraft)
            drawn.ST.CS.ID.Remove(scope);
        drawn.KT.NM.Value--;
        ten.GiveType.Add(new GiveType { ST = new ScopeType { CS = new IDNumberArray { ID = { aircraft } } } });
        return true;
    });

    /// <summary>Reads the player's data.</summary>
    public T Look<T>(long account, Func<Player, T> read) =>
        gate.Alone(() => read(players.Find(account) ?? throw new ArgumentException($"there is no account {account}")));

    /// <summary>Whether the client has got all changes. A thousand aircraft take several answers.</summary>
    public bool HasHeardAll(long account) => Look(account, player => player.Outbox.IsEmpty);

    private T Change<T>(long account, Func<Player, T> change) => gate.Alone(() =>
    {
        T result = default!;
        requests.Settle(players.Find(account) ?? throw new ArgumentException($"there is no account {account}"),
            player => result = change(player));
        return result;
    });

    private string? CategoryOf(long id) =>
        design.Airplanes.ContainsKey(id) ? ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE
        : design.Wingmen.ContainsKey(id) ? ZDefine.CORE_OBJECT_CATEGORY_WINGMAN
        : design.Items.ContainsKey(id) ? Items.Category : null;

    /// <summary>Three of each, from new to fully upgraded.</summary>
    private void AddAircraft(Player player)
    {
        foreach ((long id, Airplane row) in design.Airplanes)
            for (int copy = 0; copy < 3; copy++)
            {
                AirplaneEntity aircraft = items.AddAircraft(player, id);
                foreach (EAirplaneEquipmentType part in Enumerable.Range(0, AirplaneParts.Kinds)
                    .Select(part => (EAirplaneEquipmentType)part))
                {
                    aircraft.SetLevel(part, Math.Max(1, row.TrackOf(part).Count * copy / 2));
                }
            }
    }

    private void AddPilots(Player player)
    {
        int star = 0;
        foreach (long id in design.Wingmen.Keys)
        {
            WingmanEntity pilot = items.AddPilot(player, id);
            pilot.Star = Math.Max(pilot.Star, 1 + star++ % 5);
            levels.AddPilotExp(pilot, 3000 * pilot.Star * pilot.Star);
        }
    }
}
