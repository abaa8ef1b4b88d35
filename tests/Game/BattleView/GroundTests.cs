/*
 * Lays the ground of each map of the first two tiers tile by tile, clearing behind as a flight
 * does, and checks that each of the map's landmarks is laid exactly once.
 */
using Zentor.Design;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class GroundTests
{
    [Fact]
    public void No_landmark_comes_twice_in_a_flight_of_the_first_chapters()
    {
        using var game = new HeadlessGame();
        IEnumerable<string> maps = ZentorDocument.Instance!.Stages.Values
            .Where(stage => stage.SubType is StageSubType.Tier1 or StageSubType.Tier2).SelectMany(stage => stage.Maps).Distinct();
        Assert.All(maps, map =>
        {
            ZTileMapBehaviour ground = game.Start(() => Assets.Find<Template>($"zentor/map/{map}")!.Instantiate<ZTileMapBehaviour>());
            var laid = new List<SceneObject>();
            game.Do(() =>
            {
                for (int i = 0; i < 14; i++)
                {
                    SceneObject[] before = [.. All().Where(piece => piece.ActiveSelf)];
                    ground.Lay(i * ground.TileLength);
                    laid.AddRange(All().Where(piece => piece.ActiveSelf).Except(before));
                    // A piece that has been cleared can be laid again and is then counted anew,
                    // which is how a repetition would show.
                    ground.Clear(i * ground.TileLength + ZTileMapBehaviour.Behind);
                }
            });
            Assert.Equal(14, laid.Count);
            // Quiet pieces make up the rest of the fourteen, and they may repeat.
            Assert.All(ground.Pieces, piece => Assert.Single(laid, piece));

            IEnumerable<SceneObject> All() => ground.Pieces.Concat(ground.QuietPieces);
        });
    }
}
