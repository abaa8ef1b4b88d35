namespace Zentor.Battle;

/// <summary>Something to do at a logical time.</summary>
public abstract class ZTask : SharedObject<ZTask>
{
    /// <summary>0 or less: at the scheduler's next step.</summary>
    public Fixed AtTime;

    public abstract void Execute(ZWorld world);
}
