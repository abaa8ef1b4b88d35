/*
 * Simulates weeks of play against real local servers and prints a table of the player's progress.
 * The servers and the player share one ForwardClock: Run sets it to the beginning of each visit,
 * and the player moves it on through Pass. Lists that the player fills during visits are printed
 * and cleared here day by day. At the end the servers stop first, and then a temporary folder is
 * deleted, while one given with --keep stays.
 */
using System.CommandLine;
using Zentor.Design;
using Zentor.Play;
using Zentor.Server;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Month;

namespace Zentor.Workbench.Commands;

public sealed class MonthCommand : BenchCommand
{
    /// <summary>
    /// Seconds after the beginning of a day, at four in the morning, at which its last visit begins: eight in the evening.
    /// </summary>
    private const int Evening = 16 * 3_600;

    private readonly Option<int> _days = Number("--days", 28, "How long it plays");
    private readonly Option<int> _visits = Number("--visits", 1, "Visits a day");
    private readonly Option<int> _minutes = Number("--minutes", 60, "Minutes of each visit");
    private readonly Option<int> _luck = Number("--luck", 0, "Another number, other battles");
    private readonly Option<bool> _diary =
        new("--diary") { Description = "Tells of every day, and how each new flight of the campaign went" };
    private readonly Option<string?> _keep = new("--keep")
    {
        Description = "A folder for the account, which ./play --data DIR then goes on with, as its player would on the morning after",
    };

    private readonly Option<string?> _hand =
        new("--hand") { Description = "How much of the time the player minds shots: half, third or never; an ordinary one when left out" };
    private readonly Option<string?> _fleets =
        new("--fleets") { Description = "A file for the fleets with which flights of the campaign were new, for the command campaign" };

    public MonthCommand() : base("month",
        "Has a player made of rules play for some weeks, on real servers whose clock is set forward, and tells after each day of the first week and then after each week how far that led: "
        + "flights of the campaign won on each difficulty, all flights, those lost, the arena's rank and the places in its races on that day") =>
        Add(_days, _visits, _minutes, _luck, _diary, _keep, _hand, _fleets);

    protected override int Run(ParseResult given)
    {
        int days = given.GetValue(_days), visits = given.GetValue(_visits),
            minutes = given.GetValue(_minutes), luck = given.GetValue(_luck);
        bool diary = given.GetValue(_diary);
        string? keep = given.GetValue(_keep);
        // An existing folder is accepted only when empty, so that a new account never mixes with
        // other files; a missing one is created below.
        if (keep != null && Directory.Exists(keep) && Directory.EnumerateFileSystemEntries(keep).Any())
            throw new CommandException($"{keep} isn't empty");
        string folder = keep == null
            ? Directory.CreateTempSubdirectory("zentor-month-").FullName
            : Directory.CreateDirectory(keep).FullName;
        AllDataSheet design = ZentorDocument.Instance = ReadDesign(keep != null);
        // Without --keep the calendar is fixed, so a run doesn't depend on the day on which it is
        // started. With --keep it counts back from today: for 28 days, day 1 is 28 days ago and
        // day 28 is yesterday.
        long first = keep == null
            ? design.DayOf(new DateTimeOffset(2026, 7, 6, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds())
            : design.DayOf(DateTimeOffset.UtcNow.ToUnixTimeSeconds()) - days;
        var clock = new ForwardClock(BeginOf(day: 1, visit: 0));
        // With their own design data, since the flights change the other.
        LocalServers servers = LocalServers.Start(new ServerSettings
        {
            Folder = Path.Combine(folder, "servers"), Design = ReadDesign(keep != null), Clock = clock, Built = default,
        });
        try
        {
            var flights = new FlownFlights(design, SlowHand.Find(given.GetValue(_hand)));
            // Declared inside the try, so the connection is closed before the finally block stops
            // the servers.
            using var line = new ServerLine(servers.LoginAddress);
            var player = new MonthPlayer(line, design, flights, clock.Pass, luck);
            // The column widths in the row below follow this heading, so change both together.
            Console.WriteLine(
                "day level rank pass parts aircraft normal hard expert flights lost arena, places    coins duskstone  bought, wanted");
            for (int day = 1; day <= days; day++)
            {
                for (int visit = 0; visit < visits; visit++)
                {
                    // Visits are spread evenly up to the evening: with two a day they begin 28,800
                    // and 57,600 seconds after the day does, at noon and at eight. When the visit
                    // before has run past that moment, the clock stays where it is and this one
                    // begins late.
                    clock.Reach(BeginOf(day, visit));
                    player.Visit(minutes * 60);
                }

                if (diary)
                    player.Diary.ForEach(Console.WriteLine);
                player.Diary.Clear();
                // Copied before the list is cleared, and cleared even on days without a row, so a
                // row shows the places of its own day only. Bought is cleared only after printing,
                // so a weekly row names everything bought since the row before.
                int[] places = [.. player.RacePlaces];
                player.RacePlaces.Clear();
                // With 30 days, rows appear for days 1 to 7, 14, 21, 28 and 30; the diary brings
                // one for every day.
                if (day > 7 && day % 7 != 0 && day != days && !diary)
                    continue;
                // Repeated purchases are folded: a, b, a becomes "a x 2, b".
                string bought = string.Join(", ",
                    player.Bought.GroupBy(what => what).Select(what => what.Count() > 1 ? $"{what.Key} x {what.Count()}" : what.Key));
                Console.WriteLine($"{day,3} {line.Account.Level,5} {line.Account.Commission,4} {player.PassLevel,4} {player.Parts,5:0.0} {player.Aircraft.Count,8} {player.Won(1),6} {player.Won(2),4} {player.Won(3),6} {player.Flights,7} {player.Lost,4} {player.ArenaRank,5}  {string.Join(' ', places),-9} {line.Account.Coin,7} {line.Account.Stone,9}  {bought}; {player.Wish()}");
                player.Bought.Clear();
            }

            if (given.GetValue(_fleets) is { } fleets)
                File.WriteAllLines(fleets, player.Tried.Select(fleet => $"{fleet}"));
            // Has to happen inside the try, while the servers still run and the line to them is
            // open.
            if (keep != null)
                new Memories(line, design, clock.GetUtcNow().ToUnixTimeSeconds()).Leave(folder, player.LastStage);
            return 0;
        }
        finally
        {
            // Waits for the asynchronous shutdown, since the servers' own folder lies within the
            // one deleted next. This also runs when a visit throws.
            servers.DisposeAsync().AsTask().GetAwaiter().GetResult();
            if (keep == null)
                Directory.Delete(folder, recursive: true);
        }

        // All visits lie between two nights, so that the last one ends yesterday evening.
        DateTimeOffset BeginOf(int day, int visit) =>
            DateTimeOffset.FromUnixTimeSeconds(design.BeginOf(first + day - 1) + Evening * (visit + 1) / visits);
    }

    /// <param name="here">With the days of a game that is played on this machine.</param>
    private static AllDataSheet ReadDesign(bool here)
    {
        AllDataSheet design = DocumentBuilder.Build(DocumentBuilder.FindSources());
        // Only a kept account gets this time zone, and the design for the player and the one for
        // the servers must both have it, or they would disagree on where a day begins.
        if (here && design.GameConfigs != null)
            design.GameConfigs.TimeZone = SessionSettings.Night;
        return design;
    }

    /// <summary>A clock that moves only when it is told to.</summary>
    private sealed class ForwardClock(DateTimeOffset begin) : TimeProvider
    {
        private DateTimeOffset _now = begin;

        public override DateTimeOffset GetUtcNow() => _now;

        public void Pass(TimeSpan time) => _now += time;

        /// <summary>
        /// A moment already past is ignored, so this never turns the clock back.
        /// </summary>
        public void Reach(DateTimeOffset moment) => _now = moment > _now ? moment : _now;
    }
}
