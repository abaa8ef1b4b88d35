namespace Zentor.Core;

/// <summary>The one pool that the process has for items of type <typeparamref name="T"/>.</summary>
internal static class PartialPool<T> where T : class
{
    private static ObjectPool<T>? _Pool;

    /// <summary>Items rented from the pool that was here before come back to the new one.</summary>
    public static void SetInstance(ObjectPool<T> pool) => Interlocked.Exchange(ref _Pool, pool);

    public static T Rent() => Installed.Rent();

    public static void Return(T? itemToRecycle) => Installed.Return(itemToRecycle);

    private static ObjectPool<T> Installed => Volatile.Read(ref _Pool)
        ?? throw new InvalidOperationException(
            $"{typeof(T)} has no pool: call {nameof(PoolFactory)}.{nameof(PoolFactory.Setup)} before its first rent");
}
