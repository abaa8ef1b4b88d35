/*
 * Queues a return to the stage's speed, which OnResume ignores unless a custom move is under way.
 */
namespace Zentor.Battle;

public sealed class ZTileMapActionRateResume : ZTileMapAction
{
    public override void Execute(ZWorld world) => world.TileMap!.ResumeSpeed();
}
