/*
 * Puts the debug menu into a training battle and into the lobby, and checks that its buttons show
 * and hide the sliders and that its exit leads back to a lobby.
 */
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Tests.Windows;
using Zentor.Game.Windows;

namespace Zentor.Game.Tests.BattleView;

public sealed class TuningTests
{
    [Fact]
    public void The_sliders_come_and_go_by_their_own_buttons()
    {
        using var battle = new BattleScene(BattleScene.Training);
        ZDebugMenuBehaviour menu = Put(battle.Scene.MoveBehaviour!.Object.Parent!);
        battle.Game.Do(() => menu.Initialize(battle.Scene.MoveBehaviour!, battle.Scene.MenuBehaviour!));
        List<bool> seen = [Sliders(menu)];
        foreach (string button in new[] { "Tune", "Hide" })
        {
            battle.Game.Tap(button);
            // The tap needs time to take effect before the sliders are counted.
            battle.Game.Wait(0.5);
            seen.Add(Sliders(menu));
        }

        Assert.Equal([false, true, false], seen);
    }

    [Fact]
    public void The_way_out_leads_to_the_lobby()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        // Exit leads from one lobby module to another, so the type alone would end the wait at
        // once. Comparing with the old instance makes it wait for the new one.
        Module before = ModuleManager.Module!;
        game.Do(() => Put(ZLobbyModule.Instance!.Pages).Exit());
        game.WaitFor(() => ModuleManager.Module is ZLobbyModule now && now != before);
        game.WaitForLobby();
        Assert.Empty(game.Errors);
    }

    private static ZDebugMenuBehaviour Put(SceneObject parent) =>
        Assets.Find<Template>("battle/DebugMenu")!.Instantiate(parent).Get<ZDebugMenuBehaviour>()!;

    /// <summary>
    /// Counts active sliders only, so a panel that exists but is switched off reads as hidden.
    /// </summary>
    private static bool Sliders(ZDebugMenuBehaviour menu) => menu.Object.AllBelow<UISlider>(includeInactive: false).Count > 0;
}
