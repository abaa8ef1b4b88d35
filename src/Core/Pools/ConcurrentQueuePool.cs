using System.Collections.Concurrent;

namespace Zentor.Core;

/// <summary>Queues are not emptied when they come back: the renter does that first.</summary>
public static class ConcurrentQueuePool<T>
{
    private static readonly ObjectPool<ConcurrentQueue<T>> _Pool = new(() => new ConcurrentQueue<T>());

    public static ConcurrentQueue<T> Rent() => _Pool.Rent();

    public static void Return(ConcurrentQueue<T>? listToCollect) => _Pool.Return(listToCollect);
}
