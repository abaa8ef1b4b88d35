/*
 * Plays a single film in the middle of a simulated battle and saves pictures of it side by side.
 * Run first flies the stage with the autopilot for the given time, then starts OnTestQTE, which
 * gathers the actors and plays the film. That method is asynchronous, and Run's loop steps the
 * flight until its task is done, posting the tap and capturing pictures on the way.
 */
using System.CommandLine;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

/// <summary>Shows one of the battle's films without flying to it, for work on the film.</summary>
public sealed class QTECinemaSimulator : BenchCommand
{
    private const double Step = 1 / 60.0, Between = 0.3;
    private const int Pictures = 24;

    private readonly Argument<string> _name = new("NAME") { Description = "A film of templates/zentor/qte: \"Victory\" or \"Password\"" };
    private readonly Argument<string> _picture = new("OUT.png");
    private readonly Option<int> _stage = Number("--stage", 20000105, "Where it interrupts the battle");
    private readonly Option<double> _from = Number("--from", 12.0, "Seconds of battle before it");
    private readonly Option<double> _tap = Number("--tap", double.PositiveInfinity,
        "Seconds after its beginning at which the player taps; without it nobody does");
    private readonly BattleOptions _battle = new();

    public QTECinemaSimulator()
        : base("cinema", "Plays a film in the middle of a battle, says whether the tap was in time, and keeps it as a strip of pictures")
    {
        Add(_name, _picture, _stage, _from, _tap);
        _battle.AddTo(this);
    }

    protected override int Run(ParseResult given)
    {
        string name = given.GetValue(_name)!, file = given.GetValue(_picture)!;
        int stage = given.GetValue(_stage);
        double from = given.GetValue(_from), tap = given.GetValue(_tap);
        Design.AllDataSheet document = _battle.Load(given);
        BattleData.Prepare(document, stage);
        // With the seed fixed, the same stage and options lead to the same kind of moment for the
        // film each time.
        using var flight = new Flight(document, stage, 450, 800, hidden: true,
            new BattleLog { Pilot = new Autopilot() }, seed: 1, begins: true);
        // The battle before the film is only simulated, as none of its pictures are kept.
        flight.Window.Draws = false;
        for (double time = 0; time < from; time += Step)
            flight.Step(Step);
        Template asset = Assets.Find<Template>("zentor/qte/" + name) ?? throw new CommandException($"there is no film '{name}'");

        var strip = new FilmStrip(Pictures);
        // Runs up to its first unfinished await and then returns, so the rest of the film depends
        // on the steps in the loop below.
        Task film = OnTestQTE(flight.Scene, asset);
        double next = 0;
        for (double time = 0; !film.IsCompleted; time += Step)
        {
            // The tap is posted before the step, so that this step can already see it, and only
            // once, because infinity is never reached. That is also the option's default, with
            // which nobody taps.
            if (time >= tap)
            {
                Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Space));
                tap = double.PositiveInfinity;
            }

            // Draws only those steps whose picture is kept, one every 0.3 seconds. After 24
            // pictures, about 7.2 seconds, a longer film plays on undrawn until it ends.
            flight.Window.Draws = time >= next && next < Pictures * Between;
            flight.Step(Step);
            if (!flight.Window.Draws)
                continue;
            strip.Add(flight.Window.Graphics.Capture());
            next += Between;
        }

        film.GetAwaiter().GetResult(); // completed: only throws its exception
        PngFile.Write(strip.Picture, file);
        return 0;
    }

    /// <summary>Plays the film with the player's aircraft and the largest enemy in sight.</summary>
    private static async Task OnTestQTE(ZWorldBehaviour scene, Template asset)
    {
        // Either actor may be missing; the film then gets a shorter list, even an empty one.
        var links = new List<QTELink>();
        if (scene.MainEntity?.Behaviour is ZEntityBehaviour { VisualNode: { } player })
            links.Add(new QTELink(player, QTELinkType.Player));
        // The largest is the living unit with the greatest Reach; squared lengths give the same
        // order without a root. With no candidate MaxBy returns null, and the pattern leaves the
        // opponent out.
        if (scene.World!.Entities.Where(entity => entity.Tags.Any(ZTags.UNIT)).Select(entity => entity.Behaviour as ZEntityBehaviour)
            .Where(visual => visual is { IsAlive: true, VisualNode: not null }).MaxBy(visual => visual!.Reach.LengthSquared()) is { } enemy)
        {
            links.Add(new QTELink(enemy.VisualNode!, QTELinkType.Opponent));
        }

        scene.Freeze(false);
        scene.BattleUIBehaviour!.ShowUI(false);
        QTECinema cinema = asset.Instantiate<QTECinema>(scene.Object);
        var context = new QTECinemaContext(scene.MainCamera, scene.BattleUIBehaviour.m_QTERoot, [.. links]);
        // Only a film that asks reports whether it was activated; with any other, nothing is
        // printed.
        if (cinema.Asks)
            Console.WriteLine(
                (await cinema.Play(context, answer: null, default)).isActivated ? "QTE is activated" : "QTE is non-activated");
        else
            await cinema.PlayWithoutAction(context, default);
        cinema.Object.Destroy();
    }
}
