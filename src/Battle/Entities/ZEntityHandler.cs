using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Runs a step for each of its entities in every frame.</summary>
public class ZEntityHandler : IDisposable
{
    /// <summary>In order of joining.</summary>
    public List<ZEntity> Targets = PoolFactory.RentList<ZEntity>(ZWorld.UsualEntities);

    public void Add(ZEntity entity) => Targets.Add(entity);

    public void CleanupDisposed() => ZUtil.CleanupDisposed(Targets);

    public virtual void Dispose()
    {
        PoolFactory.Return(Targets);
        Targets = null!;
    }
}
