using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

/// <summary>Plays one of the battle's films to whoever makes it.</summary>
public sealed class QTECinemaSimulator : ICommand
{
    private const double Step = 1 / 60.0, Between = 0.3;
    private const int Pictures = 24;

    public string Name => "cinema";

    public string Usage =>
        "NAME OUT.png [--stage N] [--from SECONDS] [--tap SECONDS]: plays a film of templates/zentor/qte in the middle of a battle, \"Victory\" or \"Password\", "
        + "with a tap so long after its beginning or with none, says whether that was in time, and keeps it as a strip of pictures";

    public int Run(Arguments arguments)
    {
        string name = arguments.Next("the film's NAME"), file = arguments.Next("OUT.png");
        int stage = arguments.Number("stage", 20000105);
        double from = arguments.Number("from", 12.0), tap = arguments.Number("tap", double.PositiveInfinity);
        Design.AllDataSheet document = BattleData.Load(arguments);
        arguments.Done();
        BattleData.Prepare(document, stage);
        using var flight = new Flight(document, stage, 450, 800, hidden: true, new BattleLog { Pilot = new Autopilot() }, seed: 1, begins: true);
        flight.Window.Draws = false;
        for (double time = 0; time < from; time += Step)
            flight.Step(Step);
        Template asset = Assets.Find<Template>("zentor/qte/" + name) ?? throw new CommandException($"there is no film '{name}'");

        var strip = new FilmStrip(Pictures);
        Task film = OnTestQTE(flight.Scene, asset);
        double next = 0;
        for (double time = 0; !film.IsCompleted; time += Step)
        {
            if (time >= tap)
            {
                Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Space));
                tap = double.PositiveInfinity;
            }

            flight.Window.Draws = time >= next && next < Pictures * Between;
            flight.Step(Step);
            if (!flight.Window.Draws)
                continue;
            strip.Add(flight.Window.Graphics.Capture());
            next += Between;
        }

        film.GetAwaiter().GetResult(); // done: throws what went wrong
        PngWriter.Write(strip.Picture, file);
        return 0;
    }

    /// <summary>The player's aircraft plays itself, and the largest enemy in sight the opponent.</summary>
    private static async Task OnTestQTE(ZWorldBehaviour scene, Template asset)
    {
        var links = new List<QTELink>();
        if (scene.MainEntity?.Behaviour is ZEntityBehaviour { VisualNode: { } player })
            links.Add(new QTELink(player, QTELinkType.Player));
        if (scene.World!.Entities.Where(entity => entity.Tags.Any(ZTags.UNIT)).Select(entity => entity.Behaviour as ZEntityBehaviour)
            .Where(visual => visual is { IsAlive: true, VisualNode: not null }).MaxBy(visual => visual!.Reach.LengthSquared()) is { } enemy)
            links.Add(new QTELink(enemy.VisualNode!, QTELinkType.Opponent));

        scene.Freeze(false);
        scene.BattleUIBehaviour!.ShowUI(false);
        QTECinema cinema = asset.Instantiate<QTECinema>(scene.Object);
        var context = new QTECinemaContext(scene.MainCamera, scene.BattleUIBehaviour.m_QTERoot, [.. links]);
        if (cinema.Asks)
            Console.WriteLine((await cinema.Play(context, answer: null, default)).isActivated ? "QTE is activated" : "QTE is non-activated");
        else
            await cinema.PlayWithoutAction(context, default);
        cinema.Object.Destroy();
    }
}
