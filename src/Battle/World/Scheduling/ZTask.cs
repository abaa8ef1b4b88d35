namespace Zentor.Battle;

/// <summary>A task for a given time of the battle.</summary>
public abstract class ZTask : SharedObject<ZTask>
{
    /// <summary>0 or less: at the scheduler's next step.</summary>
    public Fixed AtTime;

    public abstract void Execute(ZWorld world);
}
