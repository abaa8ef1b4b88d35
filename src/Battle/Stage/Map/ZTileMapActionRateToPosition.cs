/*
 * Queues a move that reaches the speed ToRate at ToPosition; Scroll takes it in a later frame,
 * since actions run after scrolling.
 */
namespace Zentor.Battle;

public sealed class ZTileMapActionRateToPosition : ZTileMapAction
{
    public Fixed ToPosition;
    public Fixed ToRate;

    public static ZTileMapActionRateToPosition Create(Design.MapRateToPosition to) => new() { ToPosition = to.Position, ToRate = to.Rate };

    public override void Execute(ZWorld world) => world.TileMap!.SetCustomSpeedToPosition(ToPosition, ToRate);
}
