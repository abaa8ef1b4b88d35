namespace Zentor.Core;

/// <summary>Gives each class that derives from it a pool of its own.</summary>
public abstract class PoolSupport<T>
    where T : PoolSupport<T>, IDisposable, new()
{
    static PoolSupport() => PoolFactory.Setup(new ObjectPool<T>(() => new T(), item => item.Dispose()));

    public static T Rent() => PoolFactory.Rent<T>();

    public static void Return(T obj) => PoolFactory.Return(obj);
}
