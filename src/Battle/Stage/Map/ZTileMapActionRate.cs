/*
 * Sets only a target: the mileage controller's _Modifier2 moves towards it frame by frame.
 */
namespace Zentor.Battle;

public sealed class ZTileMapActionRate : ZTileMapAction
{
    public Fixed Value;

    public static ZTileMapActionRate Create(Fixed value) => new() { Value = value };

    public override void Execute(ZWorld world) => world.Mileage._Modifier2.TarValue = Value;
}
