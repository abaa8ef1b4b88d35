using Zentor.Core;

namespace Zentor.Battle;

/// <summary>A pooled list of the entities that touch an entity.</summary>
public sealed class Collision : IDisposable
{
    public readonly List<ZEntity> Targets = new(16);

    static Collision() => PoolFactory.Setup(new ObjectPool<Collision>(() => new Collision(), collision => collision.Targets.Clear()));

    public static Collision Rent() => PoolFactory.Rent<Collision>();

    public void Dispose() => PoolFactory.Return(this);
}
