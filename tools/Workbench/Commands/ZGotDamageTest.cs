/*
 * Draws one damage number over time into a single strip of pictures. Run takes the normal or the
 * critical prefab from the battle template, Show puts a copy on an enlarged screen, and the loop
 * steps the window and captures it until the number is gone or the strip is full.
 */
using System.CommandLine;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.BattleView;
using Zentor.Play;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

/// <summary>Shows how the damage of a hit comes and goes.</summary>
public sealed class ZGotDamageTest : BenchCommand
{
    private const double Step = 1 / 60.0;
    private const int Pictures = 24;

    private readonly Argument<string> _picture = new("OUT.png");
    private readonly Option<bool> _critical = new("--critical") { Description = "As a critical hit" };

    public ZGotDamageTest() : base("damage",
        "Shows a random number as battles show their hits, from its first digit until it is gone: every second picture of it") =>
        Add(_picture, _critical);

    protected override int Run(ParseResult given)
    {
        using var loop = new GameLoop();
        using var window = new DesktopWindow("Zentor", 450, 450, hidden: true, still: true);
        using var content = new LocalContent();
        // The battle stays asleep, as it is needed only for its two prefabs; hence the search must
        // include inactive objects.
        ZWorldBehaviour battle = Assets.Find<Template>("battle/Battle")!
            .InstantiateAsleep().GetBelow<ZWorldBehaviour>(includeInactive: true)!;
        SceneObject screen = SceneObject.CreateUi("Screen");
        screen.Rect.Fill();
        screen.Transform.LocalScale = new(5);

        var strip = new FilmStrip(Pictures);
        ZGotDamageBehaviour number = Show((given.GetValue(_critical) ? battle.GotDamageCritPrefab : battle.GotDamagePrefab)!, screen);
        // Two steps of 1/60 second for each picture, so 24 pictures cover at most 0.8 seconds.
        for (int i = 0; i < Pictures && number.Exists(); i++)
        {
            window.Step(loop, Step);
            strip.Add(window.Graphics.Capture());
            window.Step(loop, Step);
        }

        PngFile.Write(strip.Picture, given.GetValue(_picture)!);
        return 0;
    }

    private static ZGotDamageBehaviour Show(ZGotDamageBehaviour prefab, SceneObject parent)
    {
        ZGotDamageBehaviour number = prefab.Copy(parent);
        number.Object.SetActive(true);
        // The value lies between 0 and 999,999, so the number of digits can differ from one call
        // to the next.
        number.Assign(new ZDamage(Random.Shared.Next(1_000_000), DamageModifiers.None), pool: null);
        return number;
    }
}
