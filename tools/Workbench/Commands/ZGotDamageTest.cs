using Zentor.Battle;
using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Game.BattleView;
using Zentor.Play;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

/// <summary>Shows how the damage of a hit comes and goes.</summary>
public sealed class ZGotDamageTest : ICommand
{
    private const double Step = 1 / 60.0;
    private const int Pictures = 24;

    public string Name => "damage";

    public string Usage => "OUT.png [--critical]: shows a random number as battles show their hits, from its first digit until it is gone, every second picture of it";

    public int Run(Arguments arguments)
    {
        string file = arguments.Next("OUT.png");
        bool critical = arguments.Has("critical");
        arguments.Done();
        using var loop = new GameLoop();
        using var window = new RaylibWindow("Zentor", 400, 300, hidden: true, still: true);
        using var content = new LocalContent();
        ZWorldBehaviour battle = Assets.Find<Template>("battle/Battle")!.InstantiateAsleep().GetBelow<ZWorldBehaviour>(includeInactive: true)!;
        SceneObject screen = SceneObject.CreateUi("Screen");
        screen.Rect.Fill();

        var strip = new FilmStrip(Pictures);
        ZGotDamageBehaviour number = Show((critical ? battle.GotDamageCritPrefab : battle.GotDamagePrefab)!, screen);
        number.Transform.LocalScale = new(6); // the window is small
        for (int i = 0; i < Pictures && number.Exists(); i++)
        {
            window.Step(loop, Step);
            strip.Add(window.Graphics.Capture());
            window.Step(loop, Step);
        }

        PngWriter.Write(strip.Picture, file);
        return 0;
    }

    private static ZGotDamageBehaviour Show(ZGotDamageBehaviour prefab, SceneObject parent)
    {
        ZGotDamageBehaviour number = prefab.Copy(parent);
        number.Object.SetActive(true);
        number.Assign(new ZDamage(Random.Shared.Next(1_000_000), DamageModifiers.None), pool: null);
        return number;
    }
}
