/*
 * Plays the tryout battle whose row has RewardID 0, removes the player's aircraft from the world
 * and checks that another one takes over without errors. The assets have to be preloaded before
 * the battle is created from the same configuration.
 */
using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class MiniBattleTests
{
    [Fact]
    public void Whoever_is_shot_down_beside_a_download_flies_again()
    {
        using var game = new HeadlessGame();
        ZWorldBehaviour scene = Assets.Find<Template>("scene/MiniBattle")!.Instantiate().GetBelow<ZWorldBehaviour>()!;
        ZWorldConfig config = ZGameModule.GetTryoutConfig(
            ZentorDocument.Instance!.StageTryout.Single(row => row.Value.RewardID == 0).Key, false, false);
        game.Run(() => scene.PreloadAsync(config, ZWorldFlags.MiniGame));
        Assert.Empty(scene.Assets.QTEAssets); // the small battle can't be won, so it needs no film
        game.Do(() => scene.CreateAsMiniGame(config));
        game.Wait(6);
        Assert.Equal(ZWorldBehaviourState.Playing, scene.State);
        ZEntity lost = scene.MainEntity!;
        game.Do(() => scene.World!.DisposeEntity(lost, ignoreEvent: false));
        game.Wait(4);
        // The scene must have let go of the lost entity, and the new one must still be alive.
        Assert.True(scene.MainEntity is { Disposed: false } next && next != lost);
        Assert.Empty(game.Errors);
    }
}
