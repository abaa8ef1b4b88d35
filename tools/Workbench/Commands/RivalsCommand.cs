using System.CommandLine;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

/// <summary>The arena's invented rivals fly as the autopilot once did.</summary>
public sealed class RivalsCommand : BenchCommand
{
    private const int Tried = 3;

    /// <summary>Levels of the parts, and whether supports fly with them: beginners have none.</summary>
    private static readonly (int Parts, bool Supports)[] _teams =
        [(1, false), (2, false), (1, true), (2, true), (3, true), (4, true), (5, true), (6, true)];

    // Frames of the longest race.
    private const int Longest = 5 * 60 * FixedTime.FramesPerSecond;

    private static string Folder => Path.Combine(DocumentBuilder.FindSources(), "../../src/Server/Lobby/Arena/Traces");

    private readonly Option<int> _flights = Number("--flights", 7, "Flights of each team on each course");
    private readonly Option<bool> _look = new("--look") { Description = "Only prints the places, with the flights that are there" };
    private readonly BattleOptions _battle = new();

    public RivalsCommand() : base("rivals",
        "Flies the arena's courses with teams of every strength and keeps the flights, from which the servers choose rivals (after a change to courses or aircraft, "
        + "and then build the servers); prints the places that other flights reach against seven of them, - for a team without supports")
    {
        Add(_flights, _look);
        _battle.AddTo(this, parts: false);
    }

    protected override int Run(ParseResult given)
    {
        int flights = given.GetValue(_flights);
        bool onlyLooks = given.GetValue(_look);
        AllDataSheet document = _battle.Load(given);
        BattleConfig team = document.BattleConfigs;
        Directory.CreateDirectory(Folder);

        Console.WriteLine("course   parts   might  places");
        foreach (long course in Courses(document))
        {
            string file = FileOf(course);
            if (!onlyLooks)
                File.WriteAllLines(file,
                    _teams.SelectMany(crew => Enumerable.Range(1, flights).Select(seed => Record(document, team, crew, course, seed))));
            string[] field = Field(File.ReadAllLines(file));
            foreach ((int Parts, bool Supports) crew in _teams)
            {
                long might = Equip(document, team, crew);
                IEnumerable<int> places = Enumerable.Range(1, Tried).Select(seed => Fly(course, seed, field).Place);
                Console.WriteLine($"{course,-8} {crew.Parts,5}{(crew.Supports ? "  " : " -")}{might,5}  {string.Join(' ', places)}");
            }
        }

        return 0;
    }

    /// <summary>
    /// Whether all rivals would still fly as they did. Each is tried on one of the courses, in turns:
    /// all flights would take four times as long.
    /// </summary>
    internal static bool AreCurrent(AllDataSheet document)
    {
        BattleConfig team = document.BattleConfigs;
        long[] courses = Courses(document);
        return courses.Index().All(course =>
        {
            if (!File.Exists(FileOf(course.Item)))
                return false; // nobody has flown a new course yet
            string[] lines = File.ReadAllLines(FileOf(course.Item));
            int flights = lines.Length / _teams.Length;
            return lines.Index().All(line => line.Index % courses.Length != course.Index
                || line.Item == Record(document, team, _teams[line.Index / flights], course.Item, line.Index % flights + 1));
        });
    }

    private static long[] Courses(AllDataSheet document) =>
        [.. document.PVPRankSetting.Values.SelectMany(rank => rank.StageID).Distinct().Order()];

    private static string FileOf(long course) => Path.Combine(Folder, $"{course}.txt");

    /// <returns>A line with the team's might and its flight.</returns>
    private static string Record(AllDataSheet document, BattleConfig team, (int Parts, bool Supports) crew, long course, int seed) =>
        $"{Equip(document, team, crew, seed)} {Fly(course, Tried + seed, []).Trace}";

    /// <summary>
    /// Sends the design's own team, or each time another one: rivals with different engines change places under way. As players have it,
    /// the supports' parts are a level older, and pilots and leader have skills.
    /// </summary>
    private static long Equip(AllDataSheet document, BattleConfig team, (int Parts, bool Supports) crew, int turn = 0)
    {
        const int Older = 1, Skill = 61000001;
        document.BattleConfigs = team.Clone();
        long[] aircraft = [.. document.Airplanes.Where(row => row.Value.Tier != Tier.NonTier).Select(row => row.Key).Order()];
        Design.AircraftInfo[] supports = [.. document.BattleConfigs.Supports];
        Design.AircraftInfo[] places = [document.BattleConfigs.Leader, .. document.BattleConfigs.Wingmans, .. supports];
        for (int i = 0; turn > 0 && i < places.Length; i++)
            places[i].AircraftID = aircraft[(i + turn) % aircraft.Length];
        BattleData.GiveParts(document, Math.Max(crew.Parts - Older, 1));
        document.BattleConfigs.Supports.Clear();
        BattleData.GiveParts(document, crew.Parts);
        if (crew.Supports)
            document.BattleConfigs.Supports.AddRange(supports);
        BattleData.LetPilotsFly(document, 1);
        BattleData.GiveSkill(document, Skill);
        return (long)(BattleData.Crew * BattleData.Might(document)); // about as the lobby shows it
    }

    /// <summary>One flight of each strength but the lowest.</summary>
    private static string[] Field(string[] lines) =>
        [.. lines.Select(line => line.Split(' ')).Chunk(lines.Length / _teams.Length).Skip(1).Select(same => same[0][1])];

    private static (string Trace, int Place) Fly(long course, int seed, string[] rivals)
    {
        int greed = seed * 43 % 101; // among equally strong rivals, some go for every tin and some take what comes their way
        using var runner = new BattleRunner(course, seed, pilot: new PilotInWind(new Autopilot(greed: greed, turn: seed)));
        foreach (string rival in rivals)
            runner.World.Replays!.Add(new ZReplayPlayer(ZReplay.FromBase64String(rival)));
        runner.Run(Longest);
        return (runner.World.Recorder!.Replay.ToBase64String(), runner.World.CalcuateScore!.PVPRank);
    }
}
