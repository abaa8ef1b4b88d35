using System.CommandLine;
using System.Globalization;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.Rules;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class FlyCommand : BenchCommand
{
    private const double Step = 1.0 / 60;

    private readonly Option<int> _stage = new("--stage") { Required = true };
    private readonly Option<int> _seed =
        new("--seed") { Description = "The same number, the same battle", DefaultValueFactory = _ => Environment.TickCount };
    private readonly Option<bool> _pilot = new("--pilot") { Description = "Lets the autopilot steer" };
    private readonly Option<bool> _menu = new("--menu") { Description = "From the aircraft's entrance on" };
    private readonly Option<bool> _tune = new("--tune") { Description = "With sliders for the aircraft's feel" };
    private readonly Option<bool> _rush =
        new("--rush") { Description = "At boosted speed all the time, with the blur that a graphics card draws" };
    private readonly Option<string?> _keep = new("--keep") { Description = "A file for the flight, as \"record\" reads it" };
    private readonly Option<string?> _size = new("--size") { Description = "450x800" };
    private readonly Option<string?> _quality = new("--quality") { Description = "Low, Medium or High" };
    private readonly Option<string?> _shots =
        new("--shots") { Description = "A folder for pictures: the flight then goes as fast as it can" };
    private readonly Option<bool> _bosses = new("--bosses") { Description = "Pictures of bosses alone" };
    private readonly Option<double> _every = Number("--every", 5.0, "Seconds between two pictures");
    private readonly Option<double?> _from = new("--from") { Description = "Seconds until the first picture" };
    private readonly Option<double> _until = Number("--until", 3600.0, "Seconds until the last picture");
    private readonly Option<double> _after = Number("--after", 0.0, "Seconds after the end, for what comes then");
    private readonly Option<string?> _taps = new("--taps") { Description = "Touches at times and places: \"12 832 1528, 15 450 800\"" };
    private readonly Option<string?> _sound =
        new("--sound") { Description = "A WAV file of what is heard meanwhile; tells how loud it is" };
    private readonly Option<string?> _only = new("--only") { Description = "BGM or SE: only that is heard" };
    private readonly Option<bool> _measure =
        new("--measure") { Description = "Tells what pictures cost and names the methods that were compiled for them" };
    private readonly BattleOptions _battle = new();

    public FlyCommand() : base("fly", "Opens a stage with its picture, without account and lobby")
    {
        Add(_stage, _seed, _pilot, _menu, _tune, _rush, _keep, _size, _quality, _shots,
            _bosses, _every, _from, _until, _after, _taps, _sound, _only, _measure);
        _battle.AddTo(this);
    }

    protected override int Run(ParseResult given)
    {
        int stage = given.GetValue(_stage), seed = given.GetValue(_seed);
        bool tune = given.GetValue(_tune), pilot = given.GetValue(_pilot), measure = given.GetValue(_measure), menu = given.GetValue(_menu);
        string? keep = given.GetValue(_keep), shots = given.GetValue(_shots),
            quality = given.GetValue(_quality), sound = given.GetValue(_sound), only = given.GetValue(_only);
        (int width, int height) = given.GetValue(_size) is { } size ? ShotCommand.Size(size) : (0, 0);
        double every = given.GetValue(_bosses) ? double.PositiveInfinity : given.GetValue(_every),
            from = given.GetValue(_from) ?? every, until = given.GetValue(_until), after = given.GetValue(_after);
        var taps = Taps(given.GetValue(_taps));
        if (given.GetValue(_rush))
            quality ??= nameof(Quality.High); // lower ones draw no blur
        AllDataSheet document = _battle.Load(given);
        if (sound != null && shots == null)
            throw new CommandException("--sound listens while pictures are taken: it needs --shots");

        BattleData.Prepare(document, stage);
        try
        {
            var log = new BattleLog { Pilot = pilot ? new Autopilot() : null };
            using var flight = new Flight(document, stage, width, height, hidden: shots != null, log, seed, begins: !menu);
            if (quality != null)
            {
                Graphics.Quality = Enum.Parse<Quality>(quality);
                // Decorations go by the player's choice.
                ZOptionSetting.Instance.PictureQuality = (ZOptionSetting.QUALITY)(Quality.High - Graphics.Quality);
            }

            if (tune)
                flight.Tune();
            if (given.GetValue(_rush))
                flight.Rush();
            if (measure)
                Measure(flight, from, until);
            else if (shots != null)
                Picture(flight, shots, sound == null ? null : new SoundTrack(sound, only), every, from, until, after, taps);
            else
                flight.Run();
            if (!flight.World.Flags.Any(ZWorldFlags.Reacting))
                BattleRunner.Conclude(flight.World, flight.Outcome);
            if (keep != null)
                File.WriteAllText(keep,
                    BattleRecording.Of(flight.Log, stage, seed, document, tune ? flight.World.UserControl.SmoothTime : null).Write());
            BattleReport.Print(flight.World, flight.Outcome, flight.Hash);
            return 0;
        }
        catch (Exception error) when (error is WindowException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            throw new CommandException(error.Message);
        }
    }

    /// <summary>
    /// Draws only the frames of which pictures are kept. Without "--every" that is one of each boss after its entrance.
    /// </summary>
    private static void Picture(Flight flight, string folder, SoundTrack? track, double every,
        double from, double until, double after, Queue<(double Time, InputEvent What)> taps)
    {
        Directory.CreateDirectory(folder);
        const double Entrance = 6;
        double next = from, left = after;
        bool hadBoss = false;
        for (double time = Step; left >= 0 && time <= until && !flight.IsLeft; time += Step)
        {
            left = flight.Outcome == BattleOutcome.Playing ? after : left - Step;
            while (taps.TryPeek(out (double Time, InputEvent What) tap) && tap.Time <= time)
                Input.Post(taps.Dequeue().What);
            bool hasBoss = flight.World.Entities.Exists(entity => entity.Tags.Any(ZTags.BOSS));
            if (hasBoss && !hadBoss && double.IsInfinity(every))
                next = time + Entrance;
            hadBoss = hasBoss;

            flight.Window.Draws = time >= next;
            flight.Step(Step);
            track?.Listen(Step);
            if (!flight.Window.Draws)
                continue;
            PngFile.Write(flight.Window.Graphics.Capture(),
                Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{time:000.00}.png")));
            next += every; // never again, when that is for ever
        }

        track?.Save();
    }

    /// <summary>
    /// "TIME X Y" for each, between commas; "TIME X Y X Y" drags and stays there for two seconds.
    /// In units of the screen from its lower left.
    /// </summary>
    private static Queue<(double Time, InputEvent What)> Taps(string? text)
    {
        var taps = new Queue<(double, InputEvent)>();
        foreach (string tap in text?.Split(',') ?? [])
        {
            float[] numbers = [.. tap.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part =>
                float.TryParse(part, CultureInfo.InvariantCulture, out float number)
                    ? number
                    : throw new CommandException($"--taps: '{part}' is not a number"))];
            if (numbers.Length is not (3 or 5))
                throw new CommandException("--taps takes a time and a place for each tap: \"12 832 1528, 15 450 800\"");
            System.Numerics.Vector2 at = new(numbers[1], numbers[2]), to = new(numbers[^2], numbers[^1]);
            taps.Enqueue((numbers[0], new InputEvent(InputKind.PointerMove, 0, at)));
            taps.Enqueue((numbers[0], new InputEvent(InputKind.PointerDown, 0, at)));
            for (int i = 1; i <= 20 && to != at; i++)
                taps.Enqueue((numbers[0] + i * 0.02,
                    new InputEvent(InputKind.PointerMove, 0, System.Numerics.Vector2.Lerp(at, to, i / 20f))));
            taps.Enqueue((numbers[0] + (to == at ? 0.1 : 2), new InputEvent(InputKind.PointerUp, 0, to)));
        }

        return taps;
    }

    /// <summary>Most pictures are only made ready and timed; some are drawn, too.</summary>
    private static void Measure(Flight flight, double from, double until)
    {
        const int DrawnOutOf = 20;
        flight.Window.Draws = false;
        double time = Step;
        for (; flight.Outcome == BattleOutcome.Playing && time < from; time += Step)
            flight.Step(Step);

        flight.Window.Draws = true;
        var first = new FrameCosts(limit: 0);
        first.Begin();
        flight.Step(Step);
        first.End(time);
        first.Print("first picture");

        using var compiled = new CompiledMethods();
        CompiledMethods.CatchUp();
        FrameCosts own = new(limit: 4, compiled), drawn = new(limit: 50, compiled);
        for (int i = 1; flight.Outcome == BattleOutcome.Playing && time < until; i++, time += Step)
        {
            flight.Window.Draws = i % DrawnOutOf == 0;
            FrameCosts costs = flight.Window.Draws ? drawn : own;
            costs.Begin();
            flight.Step(Step);
            costs.End(time);
        }

        if (drawn.Count == 0)
            throw new CommandException("the battle was over before there was anything to measure");
        CompiledMethods.CatchUp();
        own.Print("own work");
        drawn.Print("with drawing");
    }
}
