/*
 * Switches the mileage on or off when due: Enabled false pauses it.
 */
namespace Zentor.Battle;

public sealed class ZTaskMileageEnable : ZTask
{
    public bool Enabled;

    public override void Execute(ZWorld world) => world.Mileage.Pause(!Enabled);
}
