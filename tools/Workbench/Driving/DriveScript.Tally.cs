using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Networking;
using Zentor.Server.Lobby;

namespace Zentor.Workbench.Driving;

// Compares the player's money and items in three places: the bar on the screen, the client, and the servers.
public sealed partial class DriveScript
{
    private static readonly string[] _columns =
    [
        "moment", "coins", "duskstone", "vouchers", "aircraft", "levels of their parts", "components in them", "paints",
        "pilots", "their levels", "stars", "skills", "talents", "workshop", "its equipment", "season's level", "its score",
    ];

    private bool _hasTallied;

    /// <summary>Prints a line of the table. The script fails when the three places differ.</summary>
    private void Tally(string moment)
    {
        string[] told = [], booked = [];
        try
        {
            Until(() => (told = Count(ZClient.Account!, CoreObjectManager.Instance))
                .SequenceEqual(booked = Servers.Patron.Look(PlayerNumber, player => Count(player.Account, player.Store))), "they differ");
        }
        catch (CommandException)
        {
            throw new CommandException($"the client has {string.Join(", ", told)}, the servers have {string.Join(", ", booked)}");
        }

        Until(() => Shows("textOwnedCoin", told[0]) && Shows("textOwnedStone", told[1]),
            $"the bar shows something else than {told[0]} and {told[1]}");
        if (!_hasTallied)
            Console.WriteLine($"| {string.Join(" | ", _columns)} |\n|{string.Concat(Enumerable.Repeat("---|", _columns.Length))}");
        _hasTallied = true;
        Console.WriteLine($"| {moment} | {string.Join(" | ", told)} |");
    }

    private static bool Shows(string field, string number) => Sight.Find(field)?.Get<UIText>()?.Text == NumberTexts.Group(number);

    private static string[] Count(Account account, CoreObjectManager store)
    {
        AirplaneEntity[] aircraft = [.. All<AirplaneEntity>(account.AirplaneBackpack)];
        WingmanEntity[] pilots = [.. All<WingmanEntity>(account.WingmanBackpack)];
        int[] counts =
        [
            account.Coin, account.Stone, account.BarFreeShot,
            aircraft.Length,
            aircraft.Sum(one => one.EngineLv + one.ArmorLv + one.FireControlLv + one.GunLv + one.RocketLv + one.MissileLv),
            aircraft.Sum(one => Parts.AllInstalled(one).Count()),
            account.SkinBackpack?.Count ?? 0,
            pilots.Count(one => one.Star > 0), pilots.Sum(one => one.Lv),
            pilots.Sum(one => one.Star), pilots.Sum(one => one.SLv1 + one.SLv2),
            account.Property1 + account.Property2 + account.Property3,
            (int)account.TechnologyCenter,
            All<SpecialEquipmentEntity>(account.SpEquipBackpack).Sum(one => one.Lv),
            (int)account.SeasonLV, (int)account.SeasonScore,
        ];
        return [.. counts.Select(count => count.ToString(CultureInfo.InvariantCulture))];

        IEnumerable<T> All<T>(IReadOnlyList<CoreID>? ids) where T : CoreObject =>
            (ids ?? []).Select(id => store.findCoreObject(id)).OfType<T>();
    }
}
