using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

/// <summary>A battle with its display, in the game without a window. The player's aircraft flies already.</summary>
public sealed class BattleScene : IDisposable
{
    public const long Training = 20000000, First = 20000101;

    /// <param name="before">Sets values that the lobby would have set.</param>
    /// <param name="settled">Runs the first four seconds; otherwise the first frame is still to come.</param>
    /// <param name="waits">Waits for the player's first touch.</param>
    public BattleScene(long stage, bool freeContinue = false, int seed = 1, bool settled = true, Action? before = null, bool waits = false)
    {
        before?.Invoke();
        ZWorldConfig config = ZGameModule.GetWorldConfig(false, stage);
        config.FreeContinue = freeContinue;
        SceneObject battle = Assets.Find<Template>("battle/Battle")!.Instantiate();
        Scene = battle.GetBelow<ZWorldBehaviour>()!;
        Scene.Seed = seed;
        SceneObject screen = SceneObject.CreateUi("Screen");
        screen.Rect.Fill();
        Scene.EnvironmentDeployer.Locate2D(screen);
        Game.Run(() => Scene.PreloadAsync(config, 0));
        Game.Do(() =>
        {
            Scene.Create(config);
            if (!waits)
                Scene.StartPlayGame();
        });
        if (settled)
            Game.Wait(4);
    }

    public HeadlessGame Game { get; } = new();

    public ZWorldBehaviour Scene { get; }

    public ZWorld World => Scene.World!;

    public ZBattleUIBehaviour Display => Scene.BattleUIBehaviour!;

    /// <summary>All of the player's aircraft are shot down.</summary>
    public void Lose()
    {
        World.Flags = World.Flags.Set(ZWorldFlags.TeamDefeated);
        Game.Wait(0.1);
    }

    public bool Sees(string name) => Display.Object.AllBelow<Component>().Exists(component => component.Object.Name == name);

    public void Dispose() => Game.Dispose();
}
