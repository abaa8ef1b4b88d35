/*
 * Shows the hangar's aircraft preview in a hidden window and saves a picture of it after some
 * seconds of flight. Run loads the design data with the battle options, publishes it and a loader
 * through static properties, and only then creates the preview and gives it the leader or a
 * wingman. Size parsing is borrowed from ShotCommand.
 */
using System.CommandLine;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.Services;
using Zentor.Game.Windows;
using Zentor.Play;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

/// <summary>An aircraft in its own little sky, as the hangar's details show it.</summary>
public sealed class ZWorldBehaviourSimulatorExample : BenchCommand
{
    private const double Step = 1 / 60.0;

    private readonly Argument<string> _picture = new("OUT.png");
    private readonly Option<bool> _wingman = new("--wingman") { Description = "The first wingman in place of the leader" };
    private readonly Option<string> _size =
        new("--size") { Description = "Of the aircraft's picture", DefaultValueFactory = _ => "900x800" };
    private readonly Option<double> _after = Number("--after", 2.0, "Seconds until the picture is taken");
    private readonly BattleOptions _battle = new();

    public ZWorldBehaviourSimulatorExample() : base("preview", "Shows an aircraft as the hangar's details do, in flight and firing")
    {
        Add(_picture, _wingman, _size, _after);
        _battle.AddTo(this);
    }

    protected override int Run(ParseResult given)
    {
        (int width, int height) = ShotCommand.Size(given.GetValue(_size)!);
        double after = given.GetValue(_after);
        Design.AllDataSheet document = _battle.Load(given);
        using var loop = new GameLoop();
        // The window keeps its size; --size changes only the preview within it.
        using var window = new DesktopWindow("Zentor", 900, 1600, hidden: true, still: true);
        using var content = new LocalContent();
        ZentorDocument.Instance = document;
        // Static, so it outlives this method unless the finally block sets it back to null, also
        // after a failure.
        AssetBundleLoader.SimulateLoader = new PackedAssets(Assets.Source!);
        try
        {
            SceneObject.Create("Services").Add<UpdateManager>();
            UIAircraftPreview preview = Assets.Find<Template>("hangar/AircraftPreview")!.Instantiate<UIAircraftPreview>();
            preview.SetSize(width, height);
            ZTeamInfo team = ZWorldConfig.FromDesign(document.BattleConfigs, 0).Team;
            preview.Load(given.GetValue(_wingman) ? team.Wingmans[0] : team.Leader);
            // The preview moves only by these steps: the default of 2 seconds makes about 120 of
            // them, and 0 takes the picture without any.
            for (double time = 0; time < after; time += Step)
                window.Step(loop, Step);
            PngFile.Write(window.Graphics.Capture(), given.GetValue(_picture)!);
            return 0;
        }
        finally
        {
            AssetBundleLoader.SimulateLoader = null;
        }
    }
}
