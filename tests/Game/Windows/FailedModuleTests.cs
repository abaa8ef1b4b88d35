/*
 * Makes a started game fail by loading a module named "Nowhere", then tries again from the notice
 * and expects the start screen.
 */
using Zentor.Game.App;

namespace Zentor.Game.Tests.Windows;

public sealed class FailedModuleTests
{
    [Fact]
    public void After_a_module_that_fails_the_game_finds_its_servers_again()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Do(() => ModuleManager.Instance!.LoadModule("Nowhere"));
        game.WaitFor(() => Scenes.FindComponent<StartNotice>() != null);
        game.Do(() => Scenes.FindComponent<StartNotice>()!.TryAgain());
        // Either text ends the wait, so unreachable servers fail at the assert below.
        game.WaitFor(() => HeadlessGame.FindText("Press to start") != null || HeadlessGame.FindText("can't be reached") != null);
        Assert.NotNull(HeadlessGame.FindText("Press to start"));
    }
}
