using Zentor.Battle;
using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Services;
using Zentor.Play;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

/// <summary>An aircraft in its own little sky, as the hangar's details show it.</summary>
public sealed class ZWorldBehaviourSimulatorExample : ICommand
{
    private const double Step = 1 / 60.0;

    public string Name => "preview";

    public string Usage =>
        "OUT.png [--wingman] [--size 400x300] [--after SECONDS] " + BattleData.Options + ": shows the leader, or the first wingman, as the hangar's details do, in a picture of that size";

    public int Run(Arguments arguments)
    {
        string file = arguments.Next("OUT.png");
        bool wingman = arguments.Has("wingman");
        (int width, int height) = ShotCommand.Size(arguments.Text("size") ?? "900x800");
        double after = arguments.Number("after", 2.0);
        Design.AllDataSheet document = BattleData.Load(arguments);
        arguments.Done();
        using var loop = new GameLoop();
        using var window = new RaylibWindow("Zentor", 900, 1600, hidden: true, still: true);
        using var content = new LocalContent();
        ZentorDocument.Instance = document;
        AssetBundleLoader.SimulateLoader = new PackedAssets(Assets.Source!);
        try
        {
            SceneObject.Create("Services").Add<UpdateManager>();
            ZWorldBehaviourSimulator simulator = Assets.Find<Template>("scenes/machines-preview")!.Instantiate<ZWorldBehaviourSimulator>();
            simulator.SetTextureSize(width, height);
            UIRawImage picture = SceneObject.CreateUi("Picture").Add<UIRawImage>();
            picture.Rect.Size = new(width, height);
            picture.Texture = simulator.Texture;
            ZTeamInfo team = ZWorldConfig.FromDesign(document.BattleConfigs, 0).Team;
            simulator.Load(wingman ? team.Wingmans[0] : team.Leader);
            for (double time = 0; time < after; time += Step)
                window.Step(loop, Step);
            PngWriter.Write(window.Graphics.Capture(), file);
            return 0;
        }
        finally
        {
            AssetBundleLoader.SimulateLoader = null;
        }
    }
}
