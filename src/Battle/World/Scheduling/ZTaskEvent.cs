/*
 * Passes one world event to the picture when due; without a picture nothing happens.
 */
namespace Zentor.Battle;

public sealed class ZTaskEvent : ZTask
{
    public ZWorldEvents Event;

    public override void Execute(ZWorld world) => world.Behaviour?.OnEvent(Event);
}
